namespace Tumbletray.Game;

/// <summary>The saved state of the team treasure.</summary>
public class TeamTreasureData : TeamRecord
{
    /// <summary>The opened boxes, from 0, each followed by a comma: "0,2,".</summary>
    public string? AwardStr { get; set; }
    public bool IsShowStart { get; set; }
    /// <summary>The award level, which selects the boxes, from 1; -1 while unknown.</summary>
    public int AwardId { get; set; }
    public bool isSelfAward { get; set; }
    public int totalNum { get; set; }
    /// <summary>The team's total that the player saw last.</summary>
    public int BeforeScore { get; set; }

    protected override int Total { get => totalNum; set => totalNum = value; }
}

/// <summary>
/// An event in which a team's points open three chests for each member who has scored. The best three members also win unlimited lives for
/// a while. A player never has the team treasure and the team battle at the same time.
/// </summary>
public sealed class TeamTreasureModel : TeamEvent<TeamTreasureModel, TeamTreasureData>, IHallButton, ILevelFollower, ITesterCommands
{
    const string Map = "treasuremap";

    /// <summary>The seconds of unlimited lives for the best three members.</summary>
    static readonly int[] lives = [7200, 3600, 1800];

    public TeamTreasureModel() : base("guild.team.treasure", leastSeconds: 1)
    {
        Boxes = new(this);
        Result = new(this);
        Room.Changed += () => Room.NotePlace(Room.PlaceInTeam);
    }

    public override KXCOPSNode Node => KXCOPSNode.ps_teamTreasure;

    protected override KXCOPSNode? Rival => KXCOPSNode.ps_teamBattle;

    protected override RedDotType? Dot => RedDotType.TeamTreasureGreen;

    protected override int Waiting => Data.IsUnLock ? Boxes.Waiting : 0;

    public TreasureBoxes Boxes { get; }

    internal TreasureResult Result { get; }

    public override bool IsShowIcon()
    {
        bool hasResult = Room.IsInRoom && !Data.isSelfAward && Room.IsPast;
        return Data.IsUnLock && !IsShutOut && (hasResult || VanteoSdkManager.Instance.IsExsitGet(Node));
    }

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.TeamTreasureRed, () => IsShowIcon() && SecondsLeft > 0 && !Room.IsInRoom);
    }

    public static IReadOnlyList<PropsClass> GetRankAward(int place) =>
        place >= 1 && place <= lives.Length ? [new(Prop.UnlimitedLives, lives[place - 1])] : [];

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        if (IsShutOut || !Room.Counts) return [];
        int points = TeamRoom.PointsOf(LevelModel.Instance.GetDiffGrade());
        Room.Add(points);
        Bring(Map, points, PosType.teamTreasure);
        return [new(Map, $"+{points}")];
    }

    // The team

    public override HallButton? TeamButton => ((IHallButton)this).HallButton;

    public override void LeaveTeamChange(bool isLeave)
    {
        if (!Room.Leave(isLeave) && !IsShutOut) Boxes.TakePart();
    }

    // The hall

    HallButton IHallButton.HallButton => new(HallSide.Right, 61, Map, () => Open())
    {
        Opens = "teamtreasure",
        IsShown = IsShowIcon,
        SecondsLeft = () => RoundLeft,
        Call = () => Room.IsInRoom || Room.HasLeft || SecondsLeft < 1 ? null : I18N.GetText("ID32"),
        Progress = () => Boxes.Progress,
        IsReady = () => Result.IsOwed,
        Dot = Dot,
        Lands = [PosType.teamTreasure],
    };

    void Open(Action? next = null)
    {
        if (Room.IsInRoom) UITeamTreasureView.OnShow(next, Room.IsPast);
        else UITeamTreasureStart.OnShow(next);
    }

    /// <summary>Starts a new round, in which the player isn't in a room yet.</summary>
    public void UnLockAndStart()
    {
        (Data.AwardId, Data.AwardStr, Data.BeforeScore, Data.isSelfAward) = (-1, "", 0, false);
        Room.Start();
    }

    protected override void Introduce(Action next)
    {
        this.Meet();
        UnLockAndStart();
        VanteoEventMark.TeamTreasureStart();
        UITeamTreasureStart.OnShow(next);
    }

    /// <summary>Joins the team's room. If the player is already in it, exchanges the latest points with the service.</summary>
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

    /// <summary>The team's chests. Their contents depend on the award level that the service gives the team.</summary>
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
            long end = Data.End > 0 ? Data.End : GameTime.Seconds + treasure.SecondsLeft;
            if (treasure.SecondsLeft < 1 && Data.End < 1) told(-1);
            else QZGuildAgentMgr.Instance.CallTeamActivityAwardId(end, Room.Activity, Data.Team ?? "", told);
        }
    }

    /// <summary>The result of the treasure, with unlimited lives for the best three members.</summary>
    internal sealed class TreasureResult(TeamTreasureModel treasure) : MembersResult(treasure.Room, treasure.Boxes)
    {
        public override bool IsOwed => treasure.IsOwed;

        protected override long EndTime => treasure.Data.ActEndTime;

        protected override ResChangeType Reason => ResChangeType.TeamTreasure;

        protected override IReadOnlyList<PropsClass> Close()
        {
            int place = Place;
            treasure.Close(place - 1, treasure.Data.SelfScore);
            return GetRankAward(place);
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
