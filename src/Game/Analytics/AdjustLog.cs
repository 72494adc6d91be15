namespace Tumbletray.Game;

/// <summary>
/// Records milestones for the statistics, such as the player's seventh day or ten minutes of play. Each is recorded once, and its token is
/// saved with the player's data.
/// </summary>
public static class AdjustLog
{
    static readonly Dictionary<int, string> dayTokens = new()
    {
        [1] = "t4hkv6", [2] = "z9pm2c", [3] = "e3gtx8", [4] = "w6qfa9", [5] = "y2jsk5", [6] = "c9hue3", [7] = "v5ramx", [15] = "g7zek2", [30] = "h4yxw8",
    };

    /// <summary>Milestones in minutes, for a single session and for all sessions together.</summary>
    static readonly (int Minutes, string Token)[]
        sessionMilestones = [(10, "q8tdz6"), (20, "r2kvp7"), (30, "x6wgu3")],
        totalMilestones = [(210, "f9yqn4"), (420, "j3mzr8"), (800, "s7xdk2")];

    static PlayerHistory History => PlayerHistory.Instance;

    /// <summary>Called when the player plays on a new day.</summary>
    internal static void RecordDay()
    {
        if (dayTokens.TryGetValue(History.DaysPlayed, out string? token)) RecordOnce(token, $"day {History.DaysPlayed}");
    }

    /// <summary>Called when the game ends and when a new day begins, before the time played is reset.</summary>
    internal static void RecordPlayTime()
    {
        float secondsPlayed = GameController.Instance.onlinetime;
        History.TotalOnlineTime += (int)secondsPlayed;
        foreach (var (minutes, token) in sessionMilestones)
            if (secondsPlayed / 60 > minutes) RecordOnce(token, $"{minutes} minutes");
        foreach (var (minutes, token) in totalMilestones)
            if (History.TotalOnlineTime / 60f > minutes) RecordOnce(token, $"{minutes} minutes in all");
    }

    static void RecordOnce(string token, string milestone)
    {
        // The first call with a token returns false and saves the token.
        bool isRecorded = History.TryFindCommodelDataByKey(token);
        if (!isRecorded) StatisticsLog.Instance.Send("milestone", ("what", milestone));
    }
}
