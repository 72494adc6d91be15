namespace Tumbletray.Levels;

/// <summary>
/// Estimates how difficult a board is. The formulas were fitted to hundreds of games that the simulated player played on the game's real
/// board. The command <c>sample</c> plays such games, and <c>play</c> shows whether the formulas still fit.
/// </summary>
/// <param name="ObjectCount">The number of all objects on the board, including keys and the contents of boxes.</param>
/// <param name="TargetSets">The number of targets, in sets of three.</param>
/// <param name="LookAlikeSets">The number of other sets that are easily mistaken for a target.</param>
/// <param name="Rise">How steep the board is.</param>
/// <param name="Progress">The player's progress from 0 to 1. The more kinds the player has met, the fewer objects of a heap are alike.</param>
readonly record struct Difficulty(int ObjectCount, int TargetSets, int LookAlikeSets, int KindCount, float Rise, float Progress)
{
    /// <summary>The chance that the tray does not fill up.</summary>
    public float TrayChance => 1 / (1 + MathF.Exp(-(
        6.16f + 0.8f * Progress - 0.027f * ObjectCount - 0.133f * TargetSets
            - 0.047f * LookAlikeSets - 0.042f * KindCount - 0.24f * Rise)));

    /// <summary>The seconds in which the player finishes the level, except with bad luck.</summary>
    public float Seconds => 1.38f * ObjectCount + 2.7f * TargetSets + 0.9f * LookAlikeSets + 0.9f * KindCount + 4.4f * Rise - 35;
}
