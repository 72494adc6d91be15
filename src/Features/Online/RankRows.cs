namespace Tumbletray.Game;

/// <summary>The feature with the pages to which rows of players and teams lead. <see cref="RankRows"/> opens them.</summary>
public interface IRankPages
{
    void Open(RankData row, bool ignoresOwnRow);

    void OpenMasters();

    void OpenBestTeams();
}

/// <summary>What taps on rows of players and teams do.</summary>
public static class RankRows
{
    static IRankPages? Pages => Participants.Find<IRankPages>();

    /// <summary>Opens the profile of the player or the details of the team.</summary>
    /// <param name="ignoresOwnRow">Whether to do nothing for the player's own row. Otherwise it leads to the player's page in the hall, away
    /// from an event's page.</param>
    public static void Open(this RankData row, bool ignoresOwnRow = false) => Pages?.Open(row, ignoresOwnRow);

    /// <summary>Opens the leaderboards with the masters of past months.</summary>
    public static void OpenMasters() => Pages?.OpenMasters();

    /// <summary>Opens the hall's page with the best teams of the world.</summary>
    public static void OpenBestTeams() => Pages?.OpenBestTeams();
}
