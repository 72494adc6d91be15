namespace Tumbletray.Levels;

/// <summary>
/// How hard a board is, as thousands of boards have shown that the simulated player played. The formulas are
/// straight lines through those results; the simulation tells when they no longer fit.
/// </summary>
/// <param name="Things">All that has to lie there at some time, with keys and what boxes hold.</param>
/// <param name="TargetSets">Targets in sets of three.</param>
/// <param name="LookAlikeSets">Sets of contents that are easily taken for a target.</param>
readonly record struct Difficulty(int Things, int TargetSets, int LookAlikeSets)
{
    float TrayOdds => 7.48f - 0.0277f * Things - 0.152f * TargetSets - 0.065f * LookAlikeSets;

    /// <summary>The chance that the tray does not fill up.</summary>
    public float TrayChance => 1 / (1 + MathF.Exp(-TrayOdds));

    /// <summary>How many more things the tray bears at the given chance.</summary>
    public int RoomFor(float trayChance) => (int)((TrayOdds - MathF.Log(trayChance / (1 - trayChance))) / 0.0277f);

    /// <summary>The seconds in which the player gets done with the given chance.</summary>
    public float SecondsFor(float chance)
    {
        // With few targets luck decides how deep one has to dig.
        float luck = 189 - 9.6f * TargetSets;
        return 2.06f * Things + 5.2f * TargetSets + 1.2f * LookAlikeSets - 160 + luck * (chance - 0.5f);
    }
}
