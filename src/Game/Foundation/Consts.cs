namespace Tumbletray.Game;

/// <summary>Numbers that several features share.</summary>
public static class Consts
{
    /// <summary>The last level that can be played.</summary>
    public const int LevelMax = 64000;

    /// <summary>Up to this level the next one starts right after a win; from it on a win brings a star.</summary>
    public const int ContinueLevel = 12;

    // Levels from which on something is there; most others stand in the schedule
    public const int SignStartLevel = 1;
    public const int SetNameOpenLevel = 25;

    /// <summary>The player's activity counts over so many days.</summary>
    public const int PlayerAciveDays = 7;

    // Coins
    public const int IsLandGiftRewardCoins = 7000;
    public const int TaskRewardCoins = 200;
    public const int LavaCoinReward = 10000;
    public const int GlacierCoinReward = 20000;
    public const int GlacierCoinRewardSeven = 10000;

    /// <summary>What going on costs after the first, the second and every further failure in a level.</summary>
    public static readonly IReadOnlyList<int> FailResurgence = [1000, 2000, 3000];

    /// <summary>Seconds in which the hall's edges and tab bar move in and out.</summary>
    public const float AniComTime = 0.4f;
}
