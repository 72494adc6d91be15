namespace Tumbletray.Sdk;

/// <summary>
/// Numbers that both the game and the online services need. Those that depend on a stage, a cup or a level are in the game's tables instead,
/// which the services read, too.
/// </summary>
public static class SharedRules
{
    // Races and leaderboards

    /// <summary>The number of levels to win in the sky race.</summary>
    public const int SkyRaceGoal = 10;

    /// <summary>The number of players in a room of the weekly cup and of the treasure hunt.</summary>
    public const int WeeklyCupSeats = 100, TreasureHuntSeats = 50;

    /// <summary>The number of players on a leaderboard.</summary>
    public const int LeaderboardRows = 1000;

    // Teams

    /// <summary>The player's level at which teams unlock. The text ID987 names it, too.</summary>
    public const int TeamUnlockLevel = 31;

    public const int MaxTeamMembers = 50;

    /// <summary>The number of members that a team needs for a team battle. The text ID999 names it, too.</summary>
    public const int MinBattleMembers = 10;

    /// <summary>The points for a hard level and for an extremely hard one in team events. Other levels bring one point.</summary>
    public const int HardLevelPoints = 3, HardestLevelPoints = 5;

    /// <summary>The number of seconds after the end of a team event in which scores still count.</summary>
    public const int ScoreGracePeriod = 60;

    /// <summary>The number of lives that a player asks the team for.</summary>
    public const int LivesPerRequest = 5;

    /// <summary>The number that messages about lives have as <see cref="QZHelpMessage.HelpType"/>.</summary>
    public const int LivesHelpType = 2;

    // The league of teams

    /// <summary>The number of seconds before the end of a week at which its result is known.</summary>
    public const int LeagueResultLeadSeconds = 12;

    /// <summary>The length of a testers' week, in seconds.</summary>
    public const int TestLeagueWeek = 600;
}
