namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class FishSample
{
    public const int Baits = 23, BaitsPerCast = 5;

    /// <summary>What the judge thinks of the last cast, in the calm and in the fight.</summary>
    public const string Calm = "4", Amazed = "9";

    /// <summary>How far the fish still is, and how near the rod is to breaking.</summary>
    public const float Metres = 18, Strain = 0.78f;

    /// <summary>Kilograms: caught in the present water, and needed for the next.</summary>
    public const float Caught = 12.4f, Goal = 18;

    public static readonly (string Face, float Kilograms) First = ("7", 44.2f), Second = ("3", 31.6f);
}
