namespace Tumbletray.Game;

/// <summary>The saved state of the team battle.</summary>
public class TeamBattleData : TeamRecord
{
    /// <summary>Whether the player has won a level in a team that takes part or is large enough to join.</summary>
    public bool IsGameSuc { get; set; }
}

/// <summary>
/// A battle of six teams in a room. Each won level brings points for the player's team. At the end, the best teams and the best players
/// within a team win coins. A player never has the team battle and the team treasure at the same time.
/// </summary>
public sealed class TeamBattleModel : TeamEvent<TeamBattleModel, TeamBattleData>, IHallButton, ILevelFollower, ITesterCommands
{
    /// <summary>The number of members that a team needs to take part.</summary>
    public const int LeastMembers = 10;

    const string Shield = "shield";

    /// <summary>The coins for each place among the teams and for each place within a team, the first one first.</summary>
    static readonly int[] forTeams = [4000, 3000, 2000, 1000, 500], forMembers = [1000, 500, 200];

    public TeamBattleModel() : base("guild.team.battle", leastSeconds: 11) => Result = new(this);

    public override KXCOPSNode Node => KXCOPSNode.ps_teamBattle;

    protected override KXCOPSNode? Rival => KXCOPSNode.ps_teamTreasure;

    /// <summary>The result of the battle, which pays for both places.</summary>
    internal BattleResult Result { get; }

    protected override TeamBattleData NewRecord() => new() { roomId = "", TeamId = "", SelfRank = -1 };

    public override bool IsShowIcon() => Data.IsUnLock && !IsShutOut && (VanteoSdkManager.Instance.IsExsitGet(Node) || Room.IsInRoom && Room.IsPast);

    public static PropsClass? GetBattleAward(int place) => Coins(forTeams, place);

    public static PropsClass? GetTeamAward(int place) => Coins(forMembers, place);

    static PropsClass? Coins(int[] table, int place) => place >= 1 && place <= table.Length ? new(Prop.Coins, table[place - 1]) : null;

    /// <summary>Whether the player's team has enough members to take part.</summary>
    public static bool CanFight => TeamRoom.OwnTeam != "" && QZGuildAgentMgr.Instance.GetMyGuild()?.Count >= LeastMembers;

    // Levels

    /// <summary>Adds the points for a won level. If the team isn't in the battle yet but is large enough, it joins with this win.</summary>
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

    /// <summary>Sends points that haven't reached the service yet, and updates the team's place on the hall button.</summary>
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

    /// <summary>The result of the battle: the team's place among the teams and the player's place within the team.</summary>
    internal sealed class BattleResult(TeamBattleModel battle) : Settlement
    {
        public override bool IsOwed => battle.IsOwed;

        protected override long EndTime => battle.Data.ActEndTime;

        protected override ResChangeType Reason => ResChangeType.TeamBattle;

        public int TeamPlace => battle.Room.OrLastPlace(battle.Room.PlaceOfTeam);

        public int OwnPlace => battle.Room.PlaceInTeam;

        /// <summary>Asks for the places in the saved room, so players who have left the team after the end still get their prize.</summary>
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
