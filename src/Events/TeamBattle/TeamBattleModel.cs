using Tumbletray.Sdk;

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
public sealed class TeamBattleModel : TeamEvent<TeamBattleModel, TeamBattleData>, IHallButton, ILevelObserver, ITesterCommands
{
    const string ShieldPicture = "shield";

    /// <summary>The coins for each place among the teams and for each place within a team, the first one first.</summary>
    static readonly int[] teamCoins = [4000, 3000, 2000, 1000, 500], memberCoins = [1000, 500, 200];

    public TeamBattleModel() : base("guild.team.battle", minSeconds: 11) => Result = new(this);

    public override ScheduleNode Node => ScheduleNode.ps_teamBattle;

    protected override ScheduleNode? ExclusiveEvent => ScheduleNode.ps_teamTreasure;

    /// <summary>The result of the battle, which pays for both places.</summary>
    internal BattleSettlement Result { get; }

    protected override TeamBattleData NewRecord() => new() { roomId = "", TeamId = "", SelfRank = -1 };

    public override bool IsShownInHall()
    {
        bool hasResult = TeamRoom.IsInRoom && TeamRoom.IsRoundOver;
        return IsTakingPart && !IsBlocked && (hasResult || IsScheduled);
    }

    /// <summary>Returns the reward for a team's place, from 1; null if there is none.</summary>
    public static ItemAmount? GetBattleAward(int place) => CoinsFor(teamCoins, place);

    /// <summary>Returns the reward for a member's place within the team, from 1; null if there is none.</summary>
    public static ItemAmount? GetTeamAward(int place) => CoinsFor(memberCoins, place);

    static ItemAmount? CoinsFor(int[] table, int place) => place >= 1 && place <= table.Length ? new(ItemId.Coin, table[place - 1]) : null;

    /// <summary>Whether the player's team has enough members to take part.</summary>
    public static bool HasEnoughMembers => TeamRoom.OwnTeamId != "" && GuildClient.Instance.GetMyGuild()?.Count >= SharedRules.MinBattleMembers;

    // Levels

    /// <summary>
    /// Adds the points for a won level. A player who isn't in the battle yet joins with this win, if the team is large enough. After a change
    /// of teams, this is the only win that counts for the new team.
    /// </summary>
    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        int points = TeamRoom.PointsOf(ReachedLevel.Instance.DifficultyGrade);
        if (!IsTakingPart || IsBlocked || ScheduledSecondsLeft < 1) return [];
        bool counts = TeamRoom.CountsPoints, joinsNow = !TeamRoom.IsInRoom && HasEnoughMembers;
        if (!Data.IsGameSuc && (counts || joinsNow))
        {
            Data.IsGameSuc = true;
            SaveData();
        }
        if (joinsNow) TeamRoom.Join(isInRoom =>
        {
            if (isInRoom) TeamRoom.AddPoints(points, hasJustJoined: true);
        });
        if (!counts) return [];
        TeamRoom.AddPoints(points);
        AddFlight(ShieldPicture, points, HallPlace.teamBattle);
        return [new(ShieldPicture, $"+{points}")];
    }

    public override void OnTeamChanged(bool hasLeft)
    {
        bool hasLostRound = TeamRoom.OnTeamChanged(hasLeft);
        if (!hasLostRound) return;
        Data.IsGameSuc = false;
        SaveData();
    }

    // The hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 60, ShieldPicture, () => OpenPage())
    {
        SceneryToPreload = "teambattle",
        IsShown = IsShownInHall,
        SecondsLeft = () => RoundSecondsLeft,
        Badge = () => Data.SelfRank > 0 && !Result.IsResultDue ? $"#{Data.SelfRank}" : "?",
        IsGlowing = () => Result.IsResultDue,
        FlightTargets = [HallPlace.teamBattle],
    };

    void OpenPage(Action? next = null)
    {
        bool takesPart = TeamRoom.IsInRoom || GuildClient.Instance.HasTeam && Data.IsGameSuc;
        if (!IsTakingPart) next?.Invoke();
        else if (!takesPart) UITeamBattleStart.OnShow(next);
        else UITeamBattleView.OnShow(next, TeamRoom.IsRoundOver);
    }

    /// <summary>Starts a new round, in which the player isn't in a room yet.</summary>
    internal void BeginRound()
    {
        this.MarkAsIntroduced();
        Data.IsGameSuc = false;
        TeamRoom.BeginRound();
    }

    protected override void Introduce(Action next)
    {
        BeginRound();
        Statistics.TeamBattleStart();
        UITeamBattleStart.OnShow(next);
    }

    /// <summary>Sends points that haven't reached the service yet, and updates the team's place on the hall button.</summary>
    public override void QueueStanding(AsyncQueue queue)
    {
        if (IsBlocked) return;
        TeamRoom.SendScore(_ => UpdatePlace());
    }

    void UpdatePlace() => TeamRoom.LoadTeams(hasTeams =>
    {
        if (hasTeams) TeamRoom.SavePlace(TeamRoom.PlaceOfTeam);
    });

    public override void QueueResult(AsyncQueue queue)
    {
        if (!TeamRoom.HasScored) EndRound(place: -1, score: -1);
        else Result.QueueResult(queue, static next => UITeamBattleView.OnShow(next, isRoundOver: true));
    }

    /// <summary>Ends the round for the player and reports it to analytics. Without a result, place and score are -1.</summary>
    void EndRound(int place, int score)
    {
        EndRound();
        Statistics.TeamBattleEnd(place, score);
    }

    /// <summary>The result of the battle: the team's place among the teams and the player's place within the team.</summary>
    internal sealed class BattleSettlement(TeamBattleModel battle) : Settlement
    {
        public override bool IsResultDue => battle.IsResultDue;

        protected override long EndTime => battle.Data.ActEndTime;

        protected override ChangeReason Reason => ChangeReason.TeamBattle;

        public int TeamPlace => battle.TeamRoom.PlaceOrSaved(battle.TeamRoom.PlaceOfTeam);

        public int OwnPlace => battle.TeamRoom.PlaceInTeam;

        /// <summary>Asks for the places in the saved room, so players who have left the team after the end still get their prize.</summary>
        protected override void RequestScores(Action<RoomStatus> onAnswered) => battle.TeamRoom.SendScore(_ =>
            battle.TeamRoom.LoadMembers(hasMembers =>
                battle.TeamRoom.LoadTeams(hasTeams => onAnswered(hasTeams && hasMembers ? RoomStatus.Success : RoomStatus.NoAnswer))));

        protected override IReadOnlyList<ItemAmount> EndRound()
        {
            ItemAmount? teamPrize = GetBattleAward(TeamPlace), memberPrize = GetTeamAward(OwnPlace);
            battle.EndRound(TeamPlace > 0 ? TeamPlace : -1, battle.Data.SelfScore);
            return [.. ItemAmount.AddUp(new[] { teamPrize, memberPrize }.OfType<ItemAmount>())];
        }
    }

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Add points", defaultNumber: 10, points => TeamRoom.AddPoints(points)) { Picture = ShieldPicture },
        new("Begin anew", () =>
        {
            BeginRound();
            UITeamBattleStart.OnShow();
        }),
        new("Look at the battle", () => OpenPage()),
    ];
}
