namespace Tumbletray.Game;

/// <summary>
/// The other balloons. They belong to players of a room of the ranking service. When a race begins it is drawn whether the player shall
/// win it, more likely the more he has lost; rivals that would spoil that go on by themselves from then on, at the player's own pace.
/// </summary>
public sealed partial class BalloonFestivalModel
{
    const int MostSteps = 30;

    /// <summary>By stage: what each of the last races weighs in the draw, the newest first.</summary>
    static readonly int[][] weights = [[10000, 20000, 30000, 40000, 50000], [100, 500, 10000, 20000, 30000], [150, 120, 90, 60, 30]];

    /// <summary>A race with those who are in the room.</summary>
    internal void Start(IReadOnlyList<AcictyInfo> members)
    {
        if (string.IsNullOrEmpty(Data.AdjstID)) Data.AdjstID = QZRankManager.Instance.AdJustId;
        var look = PlayerLook.Own;
        Data.AIListKey = [];
        Data.BalloonFestivalList = new()
        {
            [Data.AdjstID] = new() { UserID = Data.AdjstID, PlayerName = UserModel.Instance.username, Icon = look.Icon, HeadFram = look.Frame, FrontSolt = look.Front, BadgeNum = look.Badge },
        };
        Pace.Start(Data);
        (Data.PassLvCount, _curPassLvCount) = (0, 0);
        (Data.IsStartRace, Data.IsEndAddProcess, Data.IsWin, Data.IsResultStatus) = (true, false, false, CheckGameWinStatue());
        Merge(members);
    }

    bool CheckGameWinStatue()
    {
        var (win, lose) = Pace.Odds(Data.WinList.Select(static result => result > 0), weights[Math.Clamp(Data.LevelStage, 1, Stages) - 1]);
        return Host.Current.Random.Next(win + lose) < win;
    }

    /// <summary>The room's news of those who don't go on by themselves; free places are taken.</summary>
    void Merge(IReadOnlyList<AcictyInfo> members)
    {
        foreach (var member in members)
        {
            if (IsSelf(member.UserId)) continue;
            if (!Data.BalloonFestivalList.TryGetValue(member.UserId, out var racer))
            {
                if (Data.BalloonFestivalList.Count >= Stage.PlayerCount) continue;
                Data.BalloonFestivalList[member.UserId] = racer = new() { UserID = member.UserId, PlayerName = member.UseName };
            }
            (racer.Icon, racer.HeadFram, racer.FrontSolt, racer.BadgeNum, racer.PassVip) = (member.Icon, member.HeadFram, member.Front, member.UserBadge, member.PassVip);
            if (!racer.IsActived) racer.PassLvCount = Math.Clamp(member.AcititySorce, 0, Stage.PassLv);
            AIPlayCheckAndChangeSelf(racer);
        }
        Changed();
    }

    void AIPlayCheckAndChangeSelf(BalloonFestivalItemData racer)
    {
        int target = Stage.PassLv;
        if (racer.IsActived) return;
        if (Data.IsEndAddProcess) racer.PassLvCount = Math.Min(racer.PassLvCount, target - 1);
        else if (Data.IsResultStatus)
        {
            if (racer.PassLvCount < target && racer.PassLvCount < Data.PassLvCount + 3) return;
            racer.PassLvCount = Math.Min(racer.PassLvCount, target - 1);
            Lead(racer, Pace.Ahead);
        }
        else if (racer.PassLvCount >= target) Arrive(racer);
        else if (Data.AIListKey.Count == 0 && racer.PassLvCount < Data.PassLvCount) Lead(racer, Pace.Behind);
    }

    /// <summary>From now on it goes on by itself.</summary>
    void Lead(BalloonFestivalItemData racer, int standing)
    {
        racer.IsActived = true;
        Data.AIListKey.Add(racer.UserID!);
        racer.UpdateStartTime = GameTime.Seconds + (racer.UpdateDataTime = Interval(standing));
    }

    /// <summary>Seconds to its next win.</summary>
    int Interval(int standing) => Tables.GetAIConfigData(Data.LevelStage, Data.IsResultStatus, standing) is { } row ? Pace.Interval(Data, row.FixedRefreshTime, row.RefreshTime) : 600;

    /// <summary>The first at the top ends the stage; all others stay below.</summary>
    void Arrive(BalloonFestivalItemData racer)
    {
        racer.PassLvCount = Stage.PassLv;
        Data.IsEndAddProcess = true;
        Changed();
    }

    /// <summary>Lets rivals win the levels that they have had the time for.</summary>
    public void UpdateData()
    {
        if (Data is not { IsUnlock: true, IsStart: true, IsStartRace: true, IsEndAddProcess: false }) return;
        long now = GameTime.Seconds;
        var due = Data.BalloonFestivalList.Values.Where(racer => racer.IsActived && now > racer.UpdateStartTime && racer.UpdateStartTime <= Data.MaxLocalTime).ToArray();
        if (due.Length == 0) return;
        Host.Current.Random.Shuffle(due);
        foreach (var racer in due) Go(racer, now);
        Changed();
        EventGlobal.DispatchEvent(EventEnum.UpdateBFProcess);
    }

    void Go(BalloonFestivalItemData racer, long now)
    {
        for (int steps = 0; steps < MostSteps && now > racer.UpdateStartTime && racer.UpdateStartTime <= Data.MaxLocalTime; steps++)
        {
            if (racer.PassLvCount + 1 >= Stage.PassLv)
            {
                if (Data.IsEndAddProcess) racer.PassLvCount = Stage.PassLv - 1;
                else Arrive(racer);
                return;
            }
            racer.PassLvCount++;
            racer.UpdateStartTime += racer.UpdateDataTime = Interval(Pace.Standing(racer.PassLvCount, Data.PassLvCount));
        }
    }
}
