namespace Tumbletray.Game;

/// <summary>Team against team.</summary>
public class TeamBattleData : TeamRecord
{
    /// <summary>A level was won in a team that can fight.</summary>
    public bool IsGameSuc { get; set; }
}

/// <summary>
/// Six teams in a room: each won level brings points for the player's team, and coins wait for the team's place and for the best within it.
/// Only one of this and the team treasure runs for a player at a time.
/// </summary>
public sealed class TeamBattleModel : TeamEvent<TeamBattleModel, TeamBattleData>, IHallButton, ILevelFollower, ITesterCommands
{
    /// <summary>A team fights from this size on.</summary>
    public const int LeastMembers = 10;

    const string Shield = "shield";

    /// <summary>Coins for the team's place, and for the player's within the team.</summary>
    static readonly int[] forTeams = [4000, 3000, 2000, 1000, 500], forMembers = [1000, 500, 200];

    public TeamBattleModel() : base("guild.team.battle", leastSeconds: 11) => Result = new(this);

    public override KXCOPSNode Node => KXCOPSNode.ps_teamBattle;

    protected override KXCOPSNode? Rival => KXCOPSNode.ps_teamTreasure;

    /// <summary>What the places win when the battle is over.</summary>
    internal BattleResult Result { get; }

    protected override TeamBattleData NewRecord() => new() { roomId = "", TeamId = "", SelfRank = -1 };

    public override bool IsShowIcon() => Data.IsUnLock && !IsShutOut && (VanteoSdkManager.Instance.IsExsitGet(Node) || Room.IsInRoom && Room.IsPast);

    public static PropsClass? GetBattleAward(int place) => Coins(forTeams, place);

    public static PropsClass? GetTeamAward(int place) => Coins(forMembers, place);

    static PropsClass? Coins(int[] table, int place) => place >= 1 && place <= table.Length ? new(Prop.Coins, table[place - 1]) : null;

    /// <summary>The player's team is large enough to fight.</summary>
    public static bool CanFight => TeamRoom.OwnTeam != "" && QZGuildAgentMgr.Instance.GetMyGuild()?.Count >= LeastMembers;

    // Levels

    /// <summary>A first win brings a team that is large enough into the battle.</summary>
    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        int points = TeamRoom.PointsOf(LevelModel.Instance.GetDiffGrade());
        if (!Data.IsUnLock || IsShutOut || SecondsLeft < 1) return [];
        bool counts = Room.Counts, joins = !Room.IsInRoom && CanFight;
        if (!Data.IsGameSuc && (counts || joins))
        {
            Data.IsGameSuc = true;
            SaveData();
        }
        if (joins) Room.Join(isIn =>
        {
            if (isIn) Room.Add(points, hasJustJoined: true);
        });
        if (!counts) return [];
        Room.Add(points);
        Bring(Shield, points, PosType.teamBattle);
        return [new(Shield, $"+{points}")];
    }

    public override void LeaveTeamChange(bool isLeave)
    {
        if (!Room.Leave(isLeave)) return;
        Data.IsGameSuc = false;
        SaveData();
    }

    // The hall

    HallButton IHallButton.HallButton => new(HallSide.Right, 60, Shield, () => Open())
    {
        Opens = "teambattle",
        IsShown = IsShowIcon,
        SecondsLeft = () => RoundLeft,
        Badge = () => Data.SelfRank > 0 && !Result.IsOwed ? $"#{Data.SelfRank}" : "?",
        IsReady = () => Result.IsOwed,
        Lands = [PosType.teamBattle],
    };

    void Open(Action? next = null)
    {
        if (!Data.IsUnLock) next?.Invoke();
        else if (!Room.IsInRoom && (!QZGuildAgentMgr.Instance.HasTeam || !Data.IsGameSuc)) UITeamBattleStart.OnShow(next);
        else UITeamBattleView.OnShow(next, Room.IsPast);
    }

    protected override void Introduce(Action next)
    {
        this.Meet();
        Data.IsGameSuc = false;
        Room.Start();
        VanteoEventMark.TeamBattleStart();
        UITeamBattleStart.OnShow(next);
    }

    /// <summary>What hasn't reached the service goes out once more, and the button tells the team's place.</summary>
    public override void Running(AsyncQueue queue)
    {
        if (IsShutOut) return;
        Room.SendAgain(_ => AskPlace());
    }

    void AskPlace() => Room.AskTeams(isNews =>
    {
        if (isNews) Room.NotePlace(Room.PlaceOfTeam);
    });

    public override void Ended(AsyncQueue queue)
    {
        if (!Room.HasPlayed) Close(-1, -1);
        else Result.Push(queue, static next => UITeamBattleView.OnShow(next, isResult: true));
    }

    void Close(int place, int score)
    {
        (Data.IsUnFirst, Data.IsUnLock) = (false, false);
        SaveData();
        VanteoEventMark.TeamBattleEnd(place, score);
    }

    /// <summary>Both places count: the team's among the teams, and the player's within it.</summary>
    internal sealed class BattleResult(TeamBattleModel battle) : Settlement
    {
        public override bool IsOwed => battle.IsOwed;

        protected override long EndTime => battle.Data.ActEndTime;

        protected override ResChangeType Reason => ResChangeType.TeamBattle;

        public int TeamPlace => battle.Room.OrLastPlace(battle.Room.PlaceOfTeam);

        public int OwnPlace => battle.Room.PlaceInTeam;

        /// <summary>Who has left the team after the end still has its place.</summary>
        protected override void Ask(Action<RoomNews> told) => battle.Room.SendAgain(_ =>
            battle.Room.AskMembers(hasMembers =>
                battle.Room.AskTeams(hasTeams => told(hasTeams && hasMembers ? RoomNews.Fresh : RoomNews.NoAnswer))));

        protected override IReadOnlyList<PropsClass> Close()
        {
            var rewards = PropsClass.AddUp(new[] { GetBattleAward(TeamPlace), GetTeamAward(OwnPlace) }.OfType<PropsClass>());
            battle.Close(TeamPlace > 0 ? TeamPlace : -1, battle.Data.SelfScore);
            return [.. rewards];
        }
    }

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Add points", 10, points => Room.Add(points)) { Thing = Shield },
        new("Begin anew", () =>
        {
            this.Meet();
            Room.Start();
            UITeamBattleStart.OnShow();
        }),
        new("Look at the battle", () => Open()),
    ];
}
