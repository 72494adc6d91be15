namespace Tumbletray.Game;

public sealed partial class HallRankModel
{
    const int Week = 7 * 86400, HighestLevel = 5;

    /// <summary>As the service has told since the game began; 0 it hasn't.</summary>
    int curTeamLv;

    bool IsOfThisWeek => Data.BeforeDown >= 1 && GameTime.Seconds - Data.BeforeDown is >= 0 and < Week;

    bool IsTeamLvKnown => IsOfThisWeek && Data.TeamLv is >= 1 and <= HighestLevel;

    /// <summary>The level of the player's team, 1 to 5.</summary>
    /// <returns>False while it isn't known for this week; then the service is asked.</returns>
    public bool GetRankSeverLv(out int level)
    {
        if (!IsOfThisWeek) curTeamLv = 0;
        bool isKnown = IsTeamLvKnown;
        level = isKnown ? Data.TeamLv : 1;
        if (!isKnown) GetCurTeamLv();
        return isKnown;
    }

    /// <summary>Asks the service, unless it has answered already.</summary>
    public void GetCurTeamLv()
    {
        if (curTeamLv >= 1 || !QZGuildAgentMgr.Instance.IsInit || PlayerCard.Team is not { Id: not "" } team) return;
        QZTeamLvMgr.Instance.GetTeamLv(GameTime.Seconds, team.Id, level =>
        {
            curTeamLv = Data.TeamLv = Math.Min(level, HighestLevel);
            Data.BeforeDown = GetMondayMidnight(GameTime.Seconds);
            SaveData();
            // Whoever has waited for it goes on.
            if (IsTeamLvKnown) EventGlobal.DispatchEvent(EventEnum.TeamProfileChange);
        });
    }

    /// <summary>The player has another team.</summary>
    public void ChangeTeamAndInitData()
    {
        Data.BeforeDown = 1;
        SaveData();
        GetRankSeverLv(out _);
    }

    /// <summary>The first second of a week.</summary>
    public static long GetMondayMidnight(long time)
    {
        var date = VanteoSdkManager.NumToTime(time);
        return new DateTimeOffset(date.Date.AddDays(-((int)date.DayOfWeek + 6) % 7), TimeSpan.Zero).ToUnixTimeSeconds() + 1;
    }
}
