using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>
/// The saved state of the vault heist. <see cref="ITeamRecord"/> explains the fields that all team events have.
/// </summary>
public class VaultHeistData : ITeamRecord
{
    /// <summary>The team's level, which selects the vault; 0 while unknown.</summary>
    public int OpenTeamLv { get; set; }
    public int SelfScore { get; set; }
    public bool IsUnlock { get; set; }
    public bool IsUnFirst { get; set; }
    /// <summary>Not used, but part of the saved format, like <see cref="IsShowGuild"/>.</summary>
    public int TaskId { get; set; }
    /// <summary>The opened boxes, as a list of their indexes.</summary>
    public string? TaskAwardGet { get; set; }
    public List<int> CollectActNum { get; set; } = [];
    /// <summary>The progress of the three tasks.</summary>
    [JsonIgnore] public List<int> TaskProgress { get => CollectActNum; set => CollectActNum = value; }
    public List<int> BeforeCollectActNum { get; set; } = [];
    /// <summary>The progress of the three tasks that the player saw last.</summary>
    [JsonIgnore] public List<int> SeenTaskProgress { get => BeforeCollectActNum; set => BeforeCollectActNum = value; }
    /// <summary>The IDs of the tasks of the day, by slot.</summary>
    public List<int> TaskListId { get; set; } = [];
    /// <summary>The number of keys that the player must bring to get any reward.</summary>
    public int AwardLimit { get; set; }
    public string? RoomId { get; set; }
    public string? TeamId { get; set; }
    public int totalNum { get; set; }
    [JsonIgnore] public int TeamTotal { get => totalNum; set => totalNum = value; }
    public bool IsLeave { get; set; }
    public int SelfRank { get; set; }
    /// <summary>The team's total that the player saw last.</summary>
    public int BeforeScore { get; set; }
    public long ActEndTime { get; set; }
    /// <summary>Whether the round has been settled for the player.</summary>
    public bool isSelfAward { get; set; }
    /// <summary>The current win streak of each task.</summary>
    public List<int> WinStreakList { get; set; } = [0, 0, 0];
    /// <summary>The slots of the tasks whose keys the player has claimed, as a list.</summary>
    public string? OverTaskId { get; set; }
    /// <summary>The seconds that were left in the event when the tasks were picked.</summary>
    public long BeforeUpdateTime { get; set; }
    public bool IsShowGuild { get; set; }
    /// <summary>Whether the team has been told that the player has finished all tasks of the day.</summary>
    public bool IsSendTeamMessage { get; set; }

    bool ITeamRecord.IsTakingPart { get => IsUnFirst; set => IsUnFirst = IsUnlock = value; }
    string? ITeamRecord.RoomId { get => RoomId; set => RoomId = value; }
    int ITeamRecord.Score { get => SelfScore; set => SelfScore = value; }
    long ITeamRecord.EndTime { get => ActEndTime; set => ActEndTime = value; }
    string? ITeamRecord.TeamId { get => TeamId; set => TeamId = value; }
    bool ITeamRecord.HasLeft { get => IsLeave; set => IsLeave = value; }
    int ITeamRecord.Place { get => SelfRank; set => SelfRank = value; }
    int ITeamRecord.TeamScore { get => TeamTotal; set => TeamTotal = value; }
}

/// <summary>
/// An event in which a team collects keys that open three boxes in a museum. Each level has three keys on its board, which count if it is
/// won, and three tasks a day bring more. VaultHeistModel.Tasks.cs has these tasks.
/// </summary>
public sealed partial class VaultHeistModel : TeamEvent<VaultHeistModel, VaultHeistData>,
    IPlayerActionCounter, IHiddenObjectSource, ILevelObserver, ITeamNews
{
    const int KeysPerLevel = 3;

    public VaultHeistModel() : base("guild.team.heist", minSeconds: 1)
    {
        Boxes = new(this);
        Result = new(this);
        TeamRoom.Changed += () => TeamRoom.SavePlace(TeamRoom.PlaceInTeam);
    }

    public override ScheduleNode Node => ScheduleNode.ps_teamHeist;

    public HeistBoxes Boxes { get; }

    internal HeistSettlement Result { get; }

    /// <summary>The saved format has level 1 in new records. It has no effect, because the first round begins with an unknown level.</summary>
    protected override VaultHeistData NewRecord() => new() { OpenTeamLv = 1 };

    public override void InitData()
    {
        base.InitData();
        ResizeTaskLists();
        GameController.Instance.RedDots.Register(RedDotType.VaultHeistRed, () => IsShownInHall() && Boxes.OpenableCount == 0 ? ReadyTaskCount : 0);
    }

    public override bool IsShownInHall()
    {
        bool hasPendingResult = TeamRoom.IsInRoom && !Data.isSelfAward && TeamRoom.IsRoundOver;
        bool isShown = IsTakingPart && (IsScheduled || hasPendingResult);
        // The button counts the finished tasks, so they must be those of today.
        if (isShown) UpdateTaskAndSave();
        return isShown;
    }

    /// <summary>Returns the prize for a place within the team, from 1.</summary>
    public IReadOnlyList<ItemAmount> GetSelfAwardConfig(int place)
    {
        if (Tables.GetTeamLevelAward(Data.OpenTeamLv) is not { } vault) return [];
        bool hasPrize = place >= 1 && place <= Math.Min(vault.PlayerReward.Length, vault.PlayerRewardNum.Length);
        return hasPrize ? ItemAmount.Pair(vault.PlayerReward[place - 1], vault.PlayerRewardNum[place - 1]) : [];
    }

    // Levels

    IEnumerable<HiddenObjectGroup> IHiddenObjectSource.HiddenObjects() =>
        TeamRoom.CountsPoints ? [new(ObjectKind.VaultKey, "groupskey", KeysPerLevel)] : [];

    static int KeysFound => RunningLevel.Instance.TapHandler.FoundCount(ObjectKind.VaultKey);

    void ILevelObserver.LevelStarted() => OpenLevelSaveWinStreak();

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        int keys = KeysFound;
        if (keys < 1 || !TeamRoom.CountsPoints) return [];
        TeamRoom.AddPoints(keys);
        AddFlight(KeyPicture, keys, HallPlace.VaultHeist);
        return [new(KeyPicture, $"+{keys}")];
    }

    // The team

    public override void OnTeamChanged(bool hasLeft)
    {
        bool hadLeftBefore = TeamRoom.HasLeft;
        bool hasLostRound = TeamRoom.OnTeamChanged(hasLeft);
        if (!hasLostRound) Boxes.JoinOrRefresh();
        // Players who join another team after leaving one have already been reported.
        else if (hasLeft || !hadLeftBefore) Statistics.VaultHeistEnd(keys: 0, boxes: -1, rank: -1);
    }

    bool ITeamNews.Announces(MessageInfo.TextType subject) => subject == MessageInfo.TextType.VaultHeist;

    string ITeamNews.FallbackText(MessageInfo.TextType subject) => "I just completed all of my daily missions!";

    void ITeamNews.OnSent(MessageInfo.TextType subject)
    {
        Data.IsSendTeamMessage = true;
        SaveData();
    }

    // Rounds

    /// <summary>Starts a new round with new tasks. The player isn't in a room yet.</summary>
    public void BeginRound()
    {
        Data.OpenTeamLv = 0;
        Data.AwardLimit = 0;
        Data.BeforeScore = 0;
        Data.TaskAwardGet = "";
        Data.isSelfAward = false;
        TeamRoom.BeginRound();
        InitTaskConfig();
        this.MarkAsIntroduced();
    }

    /// <summary>Ends the round for the player and reports the result to analytics.</summary>
    /// <param name="boxes">The number of boxes that the team has reached; -1 without a result, like the place.</param>
    void EndRound(int keys, int boxes, int place)
    {
        Data.isSelfAward = true;
        EndRound();
        // For players who have left the team, the end has already been reported.
        if (!TeamRoom.HasLeft) Statistics.VaultHeistEnd(keys, boxes, place);
    }

    /// <summary>The boxes of the museum. Their contents depend on the team's league level.</summary>
    public sealed class HeistBoxes(VaultHeistModel heist) : TeamBoxes(heist.TeamRoom, () => heist.Data, heist.SaveData)
    {
        /// <summary>The seconds to wait for the team's league level.</summary>
        const float LevelTimeout = 4;

        /// <summary>The highest level in the table.</summary>
        const int MaxLevel = 5;

        VaultHeistRewardDB? Vault => Tables.GetTeamLevelAward(TeamLevel);

        protected override int TeamLevel
        {
            get => heist.Data.OpenTeamLv;
            set
            {
                heist.Data.OpenTeamLv = Math.Min(value, MaxLevel);
                heist.Data.AwardLimit = Vault?.KeyCount ?? 0;
            }
        }

        protected override string? OpenedBoxes { get => heist.Data.TaskAwardGet; set => heist.Data.TaskAwardGet = value; }

        public override int MinOwnScore => heist.Data.AwardLimit;

        /// <summary>The total score that the team needs for each box. While the level is unknown, these are placeholders.</summary>
        public override IReadOnlyList<int> RequiredScores => Vault?.TaskKeyNum is { Length: >= Count } keys ? keys : [1, 1, 1];

        public override IReadOnlyList<ItemAmount> RewardsOf(int box) =>
            Vault is { } vault && box < Math.Min(vault.RewardsType.Length, vault.RewardsCount.Length)
                ? ItemAmount.Pair(vault.RewardsType[box], vault.RewardsCount[box])
                : [];

        protected override ChangeReason ReasonOf(int box) => ChangeReason.VaultHeistAward1 + box;

        /// <summary>Waits only a few seconds for the league's answer. A later answer is still saved.</summary>
        protected override void RequestTeamLevel(Action<int> onAnswered)
        {
            if (heist.Data.TeamId is not { Length: > 0 } teamId)
            {
                onAnswered(0);
                return;
            }
            bool isAnswered = false;
            GameController.Instance.After(LevelTimeout, () => Answer(0));
            TeamLeagueClient.Instance.FetchLeague(GameTime.Seconds, teamId, level =>
            {
                if (isAnswered && level > 0 && !IsTeamLevelKnown)
                {
                    TeamLevel = level;
                    heist.SaveData();
                }
                Answer(level);
            }, () => Answer(0));

            void Answer(int level)
            {
                if (isAnswered) return;
                isAnswered = true;
                onAnswered(level);
            }
        }
    }

    /// <summary>The result of the heist, with prizes for the best members of the team.</summary>
    internal sealed class HeistSettlement(VaultHeistModel heist) : MemberSettlement(heist.TeamRoom, heist.Boxes)
    {
        public override bool IsResultDue => heist.IsResultDue;

        protected override long EndTime => heist.Data.ActEndTime;

        protected override ChangeReason Reason => ChangeReason.VaultHeistRank;

        protected override IReadOnlyList<ItemAmount> EndRound()
        {
            int place = Place;
            int keys = heist.Data.SelfScore;
            int boxes = Enumerable.Range(0, TeamBoxes.Count).Count(heist.Boxes.IsReached);
            bool hasEnoughKeys = heist.Boxes.IsTeamLevelKnown && keys >= heist.Data.AwardLimit;
            var prize = hasEnoughKeys ? heist.GetSelfAwardConfig(place) : [];
            heist.EndRound(keys, boxes, place);
            return prize;
        }
    }

    [Obsolete("Use BeginRound")] public void RefData() => BeginRound();
}
