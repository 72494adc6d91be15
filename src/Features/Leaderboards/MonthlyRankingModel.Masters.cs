namespace Tumbletray.Game;

/// <summary>The part of the rankings that is about the masters: the three best players and teams of a past month.</summary>
public sealed partial class HallRankModel // alias MonthlyRankingModel
{
    /// <summary>The last day of a month on which the masters of the previous month are shown.</summary>
    const int LastDayToShowMasters = 5;

    /// <summary>
    /// Whether the best players or teams of last month have to be shown. That happens once, to players who won a level in that month.
    /// </summary>
    public bool AreMastersDue(bool isTeam) =>
        UserModel.Instance.CurLevel >= limitLevel && AreMastersUnseen(isTeam ? Data.BeforeShowTimeGuild : Data.BeforeShowTime);

    /// <summary>Whether the button that leads to last month's masters has a red dot.</summary>
    bool HasMastersDot(bool isTeam) => AreMastersUnseen(isTeam ? Data.BeforeBtnClickGuild : Data.BeforeBtnClick);

    /// <summary>Whether last month's masters are news: early in this month, for a player who won a level in the last one.</summary>
    /// <param name="seenMonth">The value of <see cref="HallRankData.BeforeTimeEnter"/> for which they were seen.</param>
    bool AreMastersUnseen(long seenMonth)
    {
        // Sets BeforeTimeEnter if the month in which the player last won a level is over.
        UpdateMonthToShow();
        return Now.Day <= LastDayToShowMasters && IsInMonth(Data.BeforeTimeEnter, Now.AddMonths(-1)) && seenMonth != Data.BeforeTimeEnter;
    }

    /// <summary>Saves that last month's masters were shown.</summary>
    public void MarkMastersAsShown(bool isTeam)
    {
        if (!AreMastersDue(isTeam)) return;
        if (isTeam) Data.BeforeShowTimeGuild = Data.BeforeTimeEnter;
        else Data.BeforeShowTime = Data.BeforeTimeEnter;
        SaveData();
        UpdateDots();
    }

    /// <summary>Removes the red dot from the button that leads to the best of last month.</summary>
    public void RemoveMastersDot(bool isTeam)
    {
        if (!HasMastersDot(isTeam)) return;
        if (isTeam) Data.BeforeBtnClickGuild = Data.BeforeTimeEnter;
        else Data.BeforeBtnClick = Data.BeforeTimeEnter;
        SaveData();
        UpdateDots();
    }

    static void UpdateDots()
    {
        RedDotType[] dots = [RedDotType.RankMaster, RedDotType.MasterRank, RedDotType.MasterRankGuild, RedDotType.MasterBtn, RedDotType.MasterBtnGuild];
        foreach (var dot in dots) GameController.Instance.RedDots.UpdateDot(dot);
    }

    /// <summary>
    /// Saves the masters of all past months. The newest month decides who wears a medal now, and all months decide which medals the player
    /// owns.
    /// </summary>
    /// <param name="months">The masters of each month, by the time at which it ended.</param>
    internal void SetMasters(bool isTeam, Dictionary<long, List<RankData>> months)
    {
        if (months.Count == 0) return;
        Func<RankData, string> idOf = isTeam ? static row => row.TeamID ?? "" : static row => row.UID ?? "";
        var bestByMonth = months.ToDictionary(static month => month.Key, month => SortedBest(month.Value, idOf));
        var newest = bestByMonth.MaxBy(static month => month.Key).Value;
        // For last month's masters, the score is the place.
        for (int i = 0; i < newest.Count; i++) newest[i].Score = i + 1;
        if (isTeam)
        {
            Data.dicplayMaterGuild = bestByMonth;
            Data.resultGuildDataRank = newest.ToDictionary(idOf);
            SaveData();
            return;
        }
        // A new month clears resultDataRank.
        bool isFirstAnswerThisMonth = Data.resultDataRank.Count == 0;
        Data.dicplayMater = bestByMonth;
        Data.resultDataRank = newest.ToDictionary(idOf);
        string ownId = PlayerData.Id;
        // Players keep their medals even if the service doesn't list the month any more.
        var older = (Data.SelfMasterRankInfor ?? []).Where(medal => !bestByMonth.ContainsKey(medal.Key));
        Data.SelfMasterRankInfor = MedalsOf(ownId).Concat(older).ToDictionary();
        if (Data.SelfMasterRankInfor.Count > 0) Data.CurMaxMasterTime = Data.SelfMasterRankInfor.Keys.Max();
        Data.GetSelfMasterTime = GameTime.Seconds;
        SaveData();
        // Put the medal on only once a month. Later, the player may have taken it off.
        if (isFirstAnswerThisMonth) SetBadge(GetPlaceLastMonth(ownId, isTeam: false));
        GameController.Instance.RedDots.UpdateDot(RedDotType.ProfileMaster);
    }

    /// <summary>Returns the rows in the order of their places, without duplicates.</summary>
    static List<RankData> SortedBest(IEnumerable<RankData> rows, Func<RankData, string> idOf) =>
        [.. rows.Where(row => idOf(row) != "").OrderByDescending(static row => row.Level).DistinctBy(idOf)];

    /// <summary>Puts on the medal for a place last month. Without a medal, takes off the old one.</summary>
    void SetBadge(int place)
    {
        // Badges count like places: 1 is gold. In the saved medals, 3 is gold.
        int badge = place is >= 1 and <= 3 ? place : 0;
        if (UserModel.Instance.UserBadge == badge) return;
        UserModel.Instance.UserBadge = badge;
        EventGlobal.DispatchEvent(EventEnum.UpdateUserBadge);
        UserService.Instance.UpdateUserExtenInfo();
    }

    /// <summary>Returns the place of a player or a team among last month's masters; -1 for all others.</summary>
    public int GetPlaceLastMonth(string? id, bool isTeam)
    {
        if (string.IsNullOrEmpty(id)) return -1;
        var best = isTeam ? Data.resultGuildDataRank : Data.resultDataRank;
        return best.TryGetValue(id, out var row) ? row.Score : -1;
    }

    /// <summary>Returns a player's medals by the time at which their month ended: 3 is gold, 2 silver, 1 bronze.</summary>
    public Dictionary<long, int> MedalsOf(string? uid)
    {
        Dictionary<long, int> medals = [];
        if (string.IsNullOrEmpty(uid)) return medals;
        foreach (var (end, best) in Data.dicplayMater ?? [])
        {
            int index = best.FindIndex(row => row.UID == uid);
            if (index is >= 0 and < 3) medals[end] = 3 - index;
        }
        return medals;
    }

    /// <summary>Returns the masters of the month that has just ended; null if the service hasn't sent them yet.</summary>
    public KeyValuePair<long, List<RankData>>? LastMonthsMasters(bool isTeam)
    {
        var months = isTeam ? Data.dicplayMaterGuild : Data.dicplayMater;
        // The key is the end of a month, which is the first moment of the next one.
        foreach (var month in months ?? [])
            if (IsThisMonth(month.Key)) return month;
        return null;
    }

    /// <summary>Whether the player's medals have yet to be updated this month.</summary>
    public bool AreMedalsOutdated => Data.SelfMasterRankInfor is null || !IsThisMonth(Data.GetSelfMasterTime);

    /// <summary>Whether there is a medal that the player hasn't seen in the profile yet.</summary>
    bool HasUnseenMedal() => Data.CurMaxMasterTime != Data.LastMaxMastTime && Data.SelfMasterRankInfor is { Count: > 0 };

    /// <summary>Marks all medals in the profile as seen.</summary>
    public void MarkMedalsAsSeen()
    {
        if (Data.LastMaxMastTime == Data.CurMaxMasterTime) return;
        Data.LastMaxMastTime = Data.CurMaxMasterTime;
        SaveData();
        GameController.Instance.RedDots.UpdateDot(RedDotType.ProfileMaster);
    }

    [Obsolete("Use AreMastersDue")] public bool CheckShowMaster() => AreMastersDue(isTeam: false);
    [Obsolete("Use AreMastersDue")] public bool CheckShowMasterGuild() => AreMastersDue(isTeam: true);
    [Obsolete("Use HasMastersDot")] public bool CheckShowMasterBtn(bool isTeam) => HasMastersDot(isTeam);
    [Obsolete("Use AreMedalsOutdated")] public bool CheckNeedGet() => AreMedalsOutdated;
    [Obsolete("Use HasUnseenMedal")] public bool IsSelfMaskRankUpdate() => HasUnseenMedal();
    [Obsolete("Use MarkMedalsAsSeen")] public void SaveMastCurTimeData() => MarkMedalsAsSeen();
    [Obsolete("Use GetPlaceLastMonth")] public int CheckIsMaster(string? id, bool isTeam) => GetPlaceLastMonth(id, isTeam);

    [Obsolete("Use MarkMastersAsShown or RemoveMastersDot")] public void ChangeTime(bool isButton, bool isTeam)
    {
        if (isButton) RemoveMastersDot(isTeam);
        else MarkMastersAsShown(isTeam);
    }
}
