namespace Tumbletray.Game;

/// <summary>Boxes that a team opens together.</summary>
public class TeamTreasureData : ITeamRecord
{
    public string? roomId { get; set; }
    public int SelfScore { get; set; }
    /// <summary>Boxes taken.</summary>
    public string? AwardStr { get; set; }
    public bool IsShowStart { get; set; }
    public long ActEndTime { get; set; }
    public string? TeamId { get; set; }
    /// <summary>By which the boxes go, from 1; -1 while unknown.</summary>
    public int AwardId { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }
    public bool isSelfAward { get; set; }
    public int totalNum { get; set; }
    public bool IsLeave { get; set; }
    public int SelfRank { get; set; }
    /// <summary>What the player has seen.</summary>
    public int BeforeScore { get; set; }

    string? ITeamRecord.Room { get => roomId; set => roomId = value; }
    int ITeamRecord.Score { get => SelfScore; set => SelfScore = value; }
    long ITeamRecord.End { get => ActEndTime; set => ActEndTime = value; }
    string? ITeamRecord.Team { get => TeamId; set => TeamId = value; }
    bool ITeamRecord.IsOpen { get => IsUnLock; set => IsUnLock = value; }
    bool ITeamRecord.HasLeft { get => IsLeave; set => IsLeave = value; }
    int ITeamRecord.Place { get => SelfRank; set => SelfRank = value; }
    int ITeamRecord.Total { get => totalNum; set => totalNum = value; }
}

/// <summary>
/// What a whole team wins opens three chests for each who has helped, and the best three play without losing lives for a while. Only one of
/// this and the team battle runs for a player at a time.
/// </summary>
public sealed class TeamTreasureModel : LiveEvent<TeamTreasureModel, TeamTreasureData>, IHallButton, ILevelFollower, ITeamEvent, ITesterCommands
{
    const string Map = "treasuremap";
    const int UnlimitedLives = 1008;

    /// <summary>Seconds for the best three.</summary>
    static readonly int[] lives = [7200, 3600, 1800];

    public TeamTreasureModel()
    {
        Room = new(Node, "guild.team.treasure", leastSeconds: 1, () => Data, SaveData);
        Boxes = new(this);
        Result = new(this);
        Room.Changed += () => Room.NotePlace(Room.PlaceInTeam);
    }

    public override KXCOPSNode Node => KXCOPSNode.ps_teamTreasure;

    protected override bool IsMet { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    protected override RedDotType? Dot => RedDotType.TeamTreasureGreen;

    protected override int Waiting => Data.IsUnLock ? Boxes.Waiting : 0;

    public TeamRoom Room { get; }

    public TreasureBoxes Boxes { get; }

    internal TreasureResult Result { get; }

    /// <summary>The battle was there first.</summary>
    static bool IsShutOut => HallEvents.IsKnown(KXCOPSNode.ps_teamBattle);

    public override bool IsShowIcon() => Data.IsUnLock && !IsShutOut && (VanteoSdkManager.Instance.IsExsitGet(Node) || Room.IsInRoom && !Data.isSelfAward && Room.IsPast);

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.TeamTreasureRed, () => IsShowIcon() && SecondsLeft > 0 && !Room.IsInRoom);
    }

    public static PropsClass? GetRankAward(int place) => place >= 1 && place <= lives.Length ? new(UnlimitedLives, lives[place - 1]) : null;

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        if (IsShutOut || !Room.Counts) return [];
        int points = TeamRoom.PointsOf(LevelModel.Instance.GetDiffGrade());
        Room.Add(points);
        Bring(Map, points, PosType.teamTreasure);
        return [new(Map, $"+{points}")];
    }

    // The team

    bool ITeamEvent.IsAtStake => Room.IsAtStake;

    HallButton? ITeamEvent.TeamButton => ((IHallButton)this).HallButton;

    void ITeamEvent.SaveTeamId() => Room.NoteTeam();

    void ITeamEvent.LeaveTeamChange(bool isLeave)
    {
        if (!Room.Leave(isLeave) && !IsShutOut) Boxes.TakePart();
    }

    // The hall

    HallButton IHallButton.HallButton => new(HallSide.Right, 61, Map, () => Open())
    {
        Opens = "teamtreasure",
        IsShown = IsShowIcon,
        SecondsLeft = () => SecondsLeft,
        Call = () => Room.IsInRoom || Room.HasLeft || SecondsLeft < 1 ? null : I18N.GetText("ID32"),
        Progress = () => Boxes.IsKnown ? (Data.totalNum, Boxes.Last) : (0, 1),
        Dot = Dot,
        Lands = [PosType.teamTreasure],
    };

    void Open(Action? next = null)
    {
        if (Room.IsInRoom) UITeamTreasureView.OnShow(next, Result.IsOwed);
        else UITeamTreasureStart.OnShow(next);
    }

    /// <summary>A new round, in which the player is in no room yet.</summary>
    public void UnLockAndStart()
    {
        (Data.AwardId, Data.AwardStr, Data.BeforeScore, Data.isSelfAward) = (-1, "", 0, false);
        Room.Start();
    }

    public override void Opened(AsyncQueue queue)
    {
        if (IsShutOut) return;
        queue.push(next =>
        {
            // Both may have begun since the last visit.
            if (IsShutOut)
            {
                next();
                return;
            }
            this.Meet();
            UnLockAndStart();
            VanteoEventMark.TeamTreasureStart();
            UITeamTreasureStart.OnShow(next);
        });
    }

    /// <summary>What hasn't reached the service goes out once more, and the button tells the team's total.</summary>
    public override void Running(AsyncQueue queue)
    {
        if (!IsShutOut) Boxes.TakePart();
    }

    public override void Ended(AsyncQueue queue)
    {
        if (!Room.HasPlayed) Close(-1, -1);
        else Result.Push(queue, static next => UITeamTreasureView.OnShow(next, isResult: true));
    }

    void Close(int row, int score)
    {
        (Data.IsUnFirst, Data.IsUnLock, Data.isSelfAward) = (false, false, true);
        SaveData();
        VanteoEventMark.TeamTreasureEnd(row, score);
    }

    /// <summary>The team's chests, by the level that the service gives it.</summary>
    public sealed class TreasureBoxes(TeamTreasureModel treasure) : TeamBoxes(treasure.Room, () => treasure.Data, treasure.SaveData)
    {
        static readonly int[] usual = [2500, 5000, 8000];

        protected override int Level { get => treasure.Data.AwardId; set => treasure.Data.AwardId = value; }

        protected override string? Taken { get => treasure.Data.AwardStr; set => treasure.Data.AwardStr = value; }

        public override int OwnShare => 1;

        List<TeamTreasureRewarsDB> Rows => IsKnown ? TeamTreasureContoller.Instance.GetAwardConfig(Level) : [];

        public override IReadOnlyList<int> Limits
        {
            get
            {
                var rows = Rows;
                return [.. usual.Select((least, box) => rows.ElementAtOrDefault(box)?.Score ?? least)];
            }
        }

        public override IReadOnlyList<PropsClass> RewardsOf(int box) => Rows.ElementAtOrDefault(box)?.PropsClass ?? [];

        protected override ResChangeType ReasonOf(int box) => ResChangeType.TeamTreasure;

        protected override void AskLevel(Action<int> told)
        {
            if (treasure.SecondsLeft < 1 && Data.End < 1) told(-1);
            else QZGuildAgentMgr.Instance.CallTeamActivityAwardId(Data.End > 0 ? Data.End : GameTime.Seconds + treasure.SecondsLeft, Room.Activity, Data.Team ?? "", told);
        }
    }

    /// <summary>The best three win lives. Chests that are reached are handed over before.</summary>
    internal sealed class TreasureResult(TeamTreasureModel treasure) : MembersResult(treasure.Room, treasure.Boxes)
    {
        public override bool IsOwed => treasure is { IsMet: true, Room: { IsPast: true, HasPlayed: true } };

        protected override long EndTime => treasure.Data.ActEndTime;

        protected override ResChangeType Reason => ResChangeType.TeamTreasure;

        protected override IReadOnlyList<PropsClass> Close()
        {
            int place = Place;
            treasure.Close(place - 1, treasure.Data.SelfScore);
            return GetRankAward(place) is { } won ? [won] : [];
        }
    }

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Add points", 50, points =>
        {
            Room.Add(points);
            Room.AskMembers(static _ => { });
        }) { Thing = Map },
        new("Begin anew", () =>
        {
            this.Meet();
            UnLockAndStart();
            UITeamTreasureStart.OnShow();
        }),
        new("Look at the chests", () => Open()),
    ];
}
