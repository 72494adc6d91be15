namespace Tumbletray.Game;

/// <summary>Constants that several features share.</summary>
public static class Consts
{
    /// <summary>The last level that can be played.</summary>
    public const int LevelMax = 64000;

    /// <summary>
    /// From this level on, each win brings a star. It is also the last level that starts right after the previous win, without a visit to
    /// the hall.
    /// </summary>
    public const int FirstStarLevel = 12;

    // Levels at which something unlocks. Most such levels are in the schedule instead

    /// <summary>The level from which on there are daily gifts.</summary>
    public const int SignStartLevel = 1;

    /// <summary>The level from which on the tutorial asks the player to choose a name.</summary>
    public const int SetNameOpenLevel = 25;

    // Coins

    /// <summary>The coins in the chest that the player gets after buying all packs of the island treasure.</summary>
    public const int IsLandGiftRewardCoins = 7000;

    /// <summary>The final reward for a day's tasks.</summary>
    public const int TaskRewardCoins = 200;

    /// <summary>The price in coins for continuing after the first, the second and every further failure in a level.</summary>
    public static readonly IReadOnlyList<int> FailResurgence = [1000, 2000, 3000];

    // Durations

    /// <summary>The number of days over which a player's activity is counted.</summary>
    public const int PlayerAciveDays = 7;

    /// <summary>The seconds in which the hall's buttons and tab bar slide in or out.</summary>
    public const float AniComTime = 0.4f;

    [Obsolete("Use FirstStarLevel")] public const int ContinueLevel = FirstStarLevel;
}
