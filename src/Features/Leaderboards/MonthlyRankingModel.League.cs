namespace Tumbletray.Game;

/// <summary>
/// The league of the player's team, as scores on leaderboards are sent with it. It is always that of the calendar week. What the player sees
/// is the league in <see cref="TeamLeagueModel"/>, which changes only when the player has seen the result of the last week.
/// </summary>
public sealed partial class HallRankModel // alias MonthlyRankingModel
{
    const long Week = 7 * TimeSpan.SecondsPerDay;

    /// <summary>The league that the service has reported for this week since the game was started; 0 if it hasn't.</summary>
    int knownLeague;

    /// <summary>Whether the service has reported the saved league in this week, which began at <see cref="HallRankData.BeforeDown"/>.</summary>
    bool IsLeagueOfThisWeek => GameTime.Seconds - Data.BeforeDown is >= 0 and < Week;

    bool IsLeagueKnown => IsLeagueOfThisWeek && Data.TeamLv is >= 1 and <= TeamLeagueModel.HighestLeague;

    /// <summary>Gets the league of the player's team, from 1 to 5.</summary>
    /// <returns>False if the league isn't known for this week. It is then given as 1, and the service is asked.</returns>
    public bool TryGetLeague(out int league)
    {
        if (!IsLeagueOfThisWeek) knownLeague = 0;
        bool isKnown = IsLeagueKnown;
        league = isKnown ? Data.TeamLv : 1;
        if (!isKnown) RequestLeague();
        return isKnown;
    }

    /// <summary>Asks the service for the league of the player's team, unless it has already answered.</summary>
    void RequestLeague()
    {
        if (knownLeague >= 1 || !GuildClient.Instance.IsInit || PlayerCard.Team is not { Id: not "" } team) return;
        TeamLeagueClient.Instance.FetchLeague(GameTime.Seconds, team.Id, league =>
        {
            knownLeague = Math.Min(league, TeamLeagueModel.HighestLeague);
            Data.TeamLv = knownLeague;
            Data.BeforeDown = GetMondayMidnight(GameTime.Seconds);
            SaveData();
            // Event scores are sent with the league, so some may have been waiting for it.
            if (IsLeagueKnown) EventGlobal.DispatchEvent(EventEnum.TeamProfileChange);
        });
    }

    /// <summary>Called when the player has joined another team.</summary>
    void OnTeamJoined()
    {
        // Makes the saved league invalid, because it is that of the old team.
        Data.BeforeDown = 1;
        SaveData();
        // Asks the service for the league of the new team.
        TryGetLeague(out _);
    }

    /// <summary>Returns the beginning of the week in which a time lies, as saved games have it: one second past midnight.</summary>
    public static long GetMondayMidnight(long time)
    {
        var date = Schedule.NumToTime(time);
        int daysSinceMonday = ((int)date.DayOfWeek + 6) % 7;
        return new DateTimeOffset(date.Date.AddDays(-daysSinceMonday), TimeSpan.Zero).ToUnixTimeSeconds() + 1;
    }

    [Obsolete("Use RequestLeague")] public void GetCurTeamLv() => RequestLeague();
    [Obsolete("Use OnTeamJoined")] public void ChangeTeamAndInitData() => OnTeamJoined();
    [Obsolete("Use TryGetLeague")] public bool GetRankSeverLv(out int league) => TryGetLeague(out league);
}
