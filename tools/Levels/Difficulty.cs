namespace Tumbletray.Levels;

/// <summary>
/// How hard a board is, as hundreds of games have shown that the simulated player played on the game's own board. The formulas are
/// straight lines through those results; <c>sample</c> plays such games, and <c>play</c> tells when they no longer fit.
/// </summary>
/// <param name="Things">All that has to lie there at some time, with keys and what boxes hold.</param>
/// <param name="TargetSets">Targets in sets of three.</param>
/// <param name="LookAlikeSets">Sets of contents that are easily taken for a target.</param>
/// <param name="Rise">How steep the board is.</param>
/// <param name="Way">How far the player has come, from 0 to 1: the more kinds he has met, the fewer of a heap are alike.</param>
readonly record struct Difficulty(int Things, int TargetSets, int LookAlikeSets, int Kinds, float Rise, float Way)
{
    /// <summary>The chance that the tray does not fill up.</summary>
    public float TrayChance => 1 / (1 + MathF.Exp(-(
        6.16f + 0.8f * Way - 0.027f * Things - 0.133f * TargetSets - 0.047f * LookAlikeSets - 0.042f * Kinds - 0.24f * Rise)));

    /// <summary>The seconds in which the player gets done, unless he is unlucky.</summary>
    public float Seconds => 1.38f * Things + 2.7f * TargetSets + 0.9f * LookAlikeSets + 0.9f * Kinds + 4.4f * Rise - 35;
}
