namespace Tumbletray.Game;

/// <summary>The feature that shows more about the player or the team in a row of a leaderboard.</summary>
public interface IRowDetails
{
    /// <summary>See <see cref="RankRows.Open"/>.</summary>
    void Open(RankData row, bool ignoresOwnRow);
}

/// <summary>What a tap on a row of a leaderboard does.</summary>
public static class RankRows
{
    /// <summary>Opens the profile of the player or the details of the team.</summary>
    /// <param name="ignoresOwnRow">Whether to do nothing for the player's own row. Otherwise it leads to the player's page in the hall, away
    /// from an event's page.</param>
    public static void Open(this RankData row, bool ignoresOwnRow = false) => Participants.Find<IRowDetails>()?.Open(row, ignoresOwnRow);
}
