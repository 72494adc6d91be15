using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The saved state of the team treasure.</summary>
public class TeamTreasureData : TeamRecord
{
    /// <summary>The opened boxes, from 0, each followed by a comma: "0,2,".</summary>
    public string? AwardStr { get; set; }
    /// <summary>Not used, but part of the saved format.</summary>
    public bool IsShowStart { get; set; }
    /// <summary>The team's level, from 1, which decides what the boxes need and contain; -1 while unknown.</summary>
    public int AwardId { get; set; }
    /// <summary>Whether the round has been settled for the player.</summary>
    public bool isSelfAward { get; set; }
    public int totalNum { get; set; }
    /// <summary>The team's total score.</summary>
    [JsonIgnore] public int TeamTotal { get => totalNum; set => totalNum = value; }
    /// <summary>The team's total that the player saw last.</summary>
    public int BeforeScore { get; set; }

    protected override int TeamScore { get => TeamTotal; set => TeamTotal = value; }
}

/// <summary>
/// An event in which a team's points open three boxes for each member who has scored. The best three members also win unlimited lives for
/// a while. A player never has the team treasure and the team battle at the same time.
/// </summary>
public sealed class TeamTreasureModel : TeamEvent<TeamTreasureModel, TeamTreasureData>, IHallButton, ILevelObserver, ITesterCommands
{
    const string MapPicture = "treasuremap";

    /// <summary>The seconds of unlimited lives for the best three members.</summary>
    static readonly int[] lifeSeconds = [7200, 3600, 1800];

    public TeamTreasureModel() : base("guild.team.treasure", minSeconds: 1)
    {
        Boxes = new(this);
        Result = new(this);
        TeamRoom.Changed += () => TeamRoom.SavePlace(TeamRoom.PlaceInTeam);
    }

    public override ScheduleNode Node => ScheduleNode.ps_teamTreasure;

    protected override ScheduleNode? ExclusiveEvent => ScheduleNode.ps_teamBattle;

    protected override RedDotType? RedDot => RedDotType.TeamTreasureGreen;

    protected override int PendingCount => IsTakingPart ? Boxes.OpenableCount : 0;

    public TreasureBoxes Boxes { get; }

    internal TreasureSettlement Result { get; }

    public override bool IsShownInHall()
    {
        bool hasResult = TeamRoom.IsInRoom && !Data.isSelfAward && TeamRoom.IsRoundOver;
        return IsTakingPart && !IsBlocked && (hasResult || IsScheduled);
    }

    public override void InitData()
    {
        base.InitData();
        // The dot for joining. No button shows it at present, because the hall's button says "Start" instead.
        GameController.Instance.RedDots.Register(RedDotType.TeamTreasureRed, () => IsShownInHall() && ScheduledSecondsLeft > 0 && !TeamRoom.IsInRoom);
    }

    /// <summary>Returns the prize for a member's place within the team, from 1.</summary>
    public static IReadOnlyList<ItemAmount> GetRankAward(int place) =>
        place >= 1 && place <= lifeSeconds.Length ? [new(ItemId.UnlimitedLives, lifeSeconds[place - 1])] : [];

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        if (IsBlocked || !TeamRoom.CountsPoints) return [];
        int points = TeamRoom.PointsOf(ReachedLevel.Instance.DifficultyGrade);
        TeamRoom.AddPoints(points);
        AddFlight(MapPicture, points, HallPlace.teamTreasure);
        return [new(MapPicture, $"+{points}")];
    }

    // The team

    public override HallButtonInfo? TeamButton => ((IHallButton)this).HallButton;

    public override void OnTeamChanged(bool hasLeft)
    {
        bool hasLostRound = TeamRoom.OnTeamChanged(hasLeft);
        if (!hasLostRound && !IsBlocked) Boxes.JoinOrRefresh();
    }

    // The hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 61, MapPicture, () => OpenPage())
    {
        SceneryToPreload = "teamtreasure",
        IsShown = IsShownInHall,
        SecondsLeft = () => RoundSecondsLeft,
        CallToAction = () => CanJoin ? I18N.GetText(TextId.Start) : null,
        Progress = () => Boxes.Progress,
        IsGlowing = () => Result.IsResultDue,
        RedDot = RedDot,
        FlightTargets = [HallPlace.teamTreasure],
    };

    void OpenPage(Action? next = null)
    {
        if (TeamRoom.IsInRoom) UITeamTreasureView.OnShow(next, TeamRoom.IsRoundOver);
        else UITeamTreasureStart.OnShow(next);
    }

    /// <summary>Starts a new round, in which the player isn't in a room yet.</summary>
    public void BeginRound()
    {
        this.MarkAsIntroduced();
        Data.AwardId = -1;
        Data.AwardStr = "";
        Data.BeforeScore = 0;
        Data.isSelfAward = false;
        TeamRoom.BeginRound();
    }

    protected override void Introduce(Action next)
    {
        BeginRound();
        Statistics.TeamTreasureStart();
        UITeamTreasureStart.OnShow(next);
    }

    /// <summary>Joins the team's room. If the player is already in it, exchanges the latest points with the service.</summary>
    public override void QueueStanding(AsyncQueue queue)
    {
        if (!IsBlocked) Boxes.JoinOrRefresh();
    }

    public override void QueueResult(AsyncQueue queue)
    {
        if (!TeamRoom.HasScored) EndRound(rowIndex: -1, score: -1);
        else Result.QueueResult(queue, static next => UITeamTreasureView.OnShow(next, isRoundOver: true));
    }

    /// <summary>Ends the round for the player and reports it to analytics.</summary>
    /// <param name="rowIndex">The index of the player's row in the team's ranking; -1 without a result.</param>
    void EndRound(int rowIndex, int score)
    {
        Data.isSelfAward = true;
        EndRound();
        Statistics.TeamTreasureEnd(rowIndex, score);
    }

    /// <summary>The team's boxes, which the page shows as chests.</summary>
    public sealed class TreasureBoxes(TeamTreasureModel treasure) : TeamBoxes(treasure.TeamRoom, () => treasure.Data, treasure.SaveData)
    {
        /// <summary>The scores that open the boxes while the team's level isn't known.</summary>
        static readonly int[] defaultScores = [2500, 5000, 8000];

        protected override int TeamLevel { get => treasure.Data.AwardId; set => treasure.Data.AwardId = value; }

        protected override string? OpenedBoxes { get => treasure.Data.AwardStr; set => treasure.Data.AwardStr = value; }

        public override int MinOwnScore => 1;

        List<TeamTreasureRewarsDB> Rows => IsTeamLevelKnown ? TeamTreasureContoller.Instance.GetAwardConfig(TeamLevel) : [];

        public override IReadOnlyList<int> RequiredScores
        {
            get
            {
                var rows = Rows;
                return [.. defaultScores.Select((score, box) => rows.ElementAtOrDefault(box)?.Score ?? score)];
            }
        }

        public override IReadOnlyList<ItemAmount> RewardsOf(int box) => Rows.ElementAtOrDefault(box)?.PropsClass ?? [];

        protected override ChangeReason ReasonOf(int box) => ChangeReason.TeamTreasure;

        protected override void RequestTeamLevel(Action<int> onAnswered)
        {
            bool hasJoined = Data.EndTime > 0, isScheduled = treasure.ScheduledSecondsLeft > 0;
            // The service recognises a round by its end.
            long end = hasJoined ? Data.EndTime : GameTime.Seconds + treasure.ScheduledSecondsLeft;
            if (hasJoined || isScheduled) GuildClient.Instance.CallTeamActivityAwardId(end, TeamRoom.Activity, Data.TeamId ?? "", onAnswered);
            else onAnswered(-1);
        }
    }

    /// <summary>The result of the treasure, with unlimited lives for the best three members.</summary>
    internal sealed class TreasureSettlement(TeamTreasureModel treasure) : MemberSettlement(treasure.TeamRoom, treasure.Boxes)
    {
        public override bool IsResultDue => treasure.IsResultDue;

        protected override long EndTime => treasure.Data.ActEndTime;

        protected override ChangeReason Reason => ChangeReason.TeamTreasure;

        protected override IReadOnlyList<ItemAmount> EndRound()
        {
            int place = Place;
            treasure.EndRound(rowIndex: place - 1, treasure.Data.SelfScore);
            return GetRankAward(place);
        }
    }

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Add points", defaultNumber: 50, points =>
        {
            TeamRoom.AddPoints(points);
            TeamRoom.LoadMembers(static _ => { });
        }) { Picture = MapPicture },
        new("Begin anew", () =>
        {
            BeginRound();
            UITeamTreasureStart.OnShow();
        }),
        new("Look at the chests", () => OpenPage()),
    ];

    [Obsolete("Use BeginRound")] public void UnLockAndStart() => BeginRound();
}
