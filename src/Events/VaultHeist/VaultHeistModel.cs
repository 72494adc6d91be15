namespace Tumbletray.Game;

/// <summary>The saved state of the vault heist.</summary>
public class VaultHeistData : ITeamRecord
{
    /// <summary>The team's level, which selects the vault; 0 while unknown.</summary>
    public int OpenTeamLv { get; set; }
    public int SelfScore { get; set; }
    public bool IsUnlock { get; set; }
    public bool IsUnFirst { get; set; }
    public int TaskId { get; set; }
    public string? TaskAwardGet { get; set; }
    /// <summary>The progress of the three tasks and, below, the progress that the player saw last.</summary>
    public List<int> CollectActNum { get; set; } = [];
    public List<int> BeforeCollectActNum { get; set; } = [];
    public List<int> TaskListId { get; set; } = [];
    public int AwardLimit { get; set; }
    public string? RoomId { get; set; }
    public string? TeamId { get; set; }
    public int totalNum { get; set; }
    public bool IsLeave { get; set; }
    public int SelfRank { get; set; }
    /// <summary>The team's total that the player saw last.</summary>
    public int BeforeScore { get; set; }
    public long ActEndTime { get; set; }
    public bool isSelfAward { get; set; }
    public List<int> WinStreakList { get; set; } = [0, 0, 0];
    public string? OverTaskId { get; set; }
    /// <summary>The seconds that were left in the event when the tasks were drawn.</summary>
    public long BeforeUpdateTime { get; set; }
    public bool IsShowGuild { get; set; }
    public bool IsSendTeamMessage { get; set; }

    bool ITeamRecord.IsMet { get => IsUnFirst; set => IsUnFirst = value; }
    string? ITeamRecord.Room { get => RoomId; set => RoomId = value; }
    int ITeamRecord.Score { get => SelfScore; set => SelfScore = value; }
    long ITeamRecord.End { get => ActEndTime; set => ActEndTime = value; }
    string? ITeamRecord.Team { get => TeamId; set => TeamId = value; }
    bool ITeamRecord.IsOpen { get => IsUnlock; set => IsUnlock = value; }
    bool ITeamRecord.HasLeft { get => IsLeave; set => IsLeave = value; }
    int ITeamRecord.Place { get => SelfRank; set => SelfRank = value; }
    int ITeamRecord.Total { get => totalNum; set => totalNum = value; }
}

/// <summary>
/// An event in which a team collects keys that open three boxes in a museum. Each level has three keys on its board, which count if it is
/// won, and three tasks a day bring more. The code for the tasks is in the other part of this class.
/// </summary>
public sealed partial class VaultHeistModel : TeamEvent<VaultHeistModel, VaultHeistData>,
    IDeeds, IHallButton, ILevelFinds, ILevelFollower, IStake, ITeamNews, ITesterCommands
{
    const string Key = "key";
    const int InLevel = 3;

    public VaultHeistModel() : base("guild.team.heist", leastSeconds: 1)
    {
        Boxes = new(this);
        Result = new(this);
        Room.Changed += () => Room.NotePlace(Room.PlaceInTeam);
    }

    public override KXCOPSNode Node => KXCOPSNode.ps_teamHeist;

    protected override RedDotType? Dot => RedDotType.VaultHeistGreen;

    protected override int Waiting => Data.IsUnlock ? Boxes.Waiting : 0;

    public HeistBoxes Boxes { get; }

    internal HeistResult Result { get; }

    protected override VaultHeistData NewRecord() => new() { OpenTeamLv = 1 };

    public override void InitData()
    {
        base.InitData();
        PadTasks();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.VaultHeistRed, () => IsShowIcon() && Boxes.Waiting == 0 ? ReadyTasks : 0);
    }

    public override bool IsShowIcon()
    {
        bool isShown = Data.IsUnlock && (VanteoSdkManager.Instance.IsExsitGet(Node) || Room.IsInRoom && !Data.isSelfAward && Room.IsPast);
        if (isShown) UpdateTaskAndSave();
        return isShown;
    }

    /// <summary>Returns the prize for a place within the team, from 1.</summary>
    public IReadOnlyList<PropsClass> GetSelfAwardConfig(int place)
    {
        if (Tables.GetTeamLevelAward(Data.OpenTeamLv) is not { } vault) return [];
        bool wins = place >= 1 && place <= Math.Min(vault.PlayerReward.Length, vault.PlayerRewardNum.Length);
        return wins ? PropsClass.Pair(vault.PlayerReward[place - 1], vault.PlayerRewardNum[place - 1]) : [];
    }

    // Levels

    IEnumerable<LevelFind> ILevelFinds.Finds() => Room.Counts ? [new(CollectType.CollectType_groupskey, "groupskey", InLevel)] : [];

    static int KeysFound => LevelGameContoller.Instance.CollectMgr.CollectItemNum(CollectType.CollectType_groupskey);

    IEnumerable<Stake> IStake.AtStake() => KeysFound > 0 && Room.Counts ? [new(Key, $"-{KeysFound}")] : [];

    void ILevelFollower.LevelStarted() => OpenLevelSaveWinStreak();

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        int keys = KeysFound;
        if (keys < 1 || !Room.Counts) return [];
        Room.Add(keys);
        Bring(Key, keys, PosType.VaultHeist);
        return [new(Key, $"+{keys}")];
    }

    // The team

    public override void LeaveTeamChange(bool isLeave)
    {
        bool hadLeft = Data.IsLeave;
        if (!Room.Leave(isLeave)) Boxes.TakePart();
        else if (isLeave || !hadLeft) VanteoEventMark.VaultHeistEnd(0, -1, -1);
    }

    bool ITeamNews.Tells(MessageInfo.TextType what) => what == MessageInfo.TextType.VaultHeist;

    string ITeamNews.Words(MessageInfo.TextType what) => "I just completed all of my daily missions!";

    void ITeamNews.Told(MessageInfo.TextType what)
    {
        Data.IsSendTeamMessage = true;
        SaveData();
    }

    // The hall

    HallButton IHallButton.HallButton => new(HallSide.Right, 62, "burglar", () => Open())
    {
        Opens = "heist",
        IsShown = IsShowIcon,
        SecondsLeft = () => RoundLeft,
        Call = () => Room.IsInRoom || Room.HasLeft || SecondsLeft < 1 ? null : I18N.GetText("ID32"),
        Progress = () => Boxes.Progress,
        IsReady = () => Result.IsOwed,
        // Boxes that are ready to open take priority over tasks.
        Waiting = () => Boxes.Waiting is > 0 and var boxes ? boxes : ReadyTasks,
        Lands = [PosType.VaultHeist],
    };

    void Open(Action? next = null)
    {
        if (Room.IsInRoom) UIVaultHeistView.OnShow(next, Room.IsPast);
        else UIVaultStartView.OnShow(next);
    }

    /// <summary>Starts a new round with new tasks. The player isn't in a room yet.</summary>
    public void RefData()
    {
        (Data.OpenTeamLv, Data.AwardLimit, Data.BeforeScore, Data.TaskAwardGet, Data.isSelfAward) = (0, 0, 0, "", false);
        Room.Start();
        InitTaskConfig();
    }

    protected override void Introduce(Action next)
    {
        VanteoEventMark.VaultHeistStart();
        RefData();
        this.Meet();
        UIVaultStartView.OnShow(next);
    }

    /// <summary>Joins the team's room. If the player is already in it, exchanges the latest points with the service.</summary>
    public override void Running(AsyncQueue queue) => Boxes.TakePart();

    public override void Ended(AsyncQueue queue)
    {
        // Players with too few keys get no result. If the number that they need isn't known yet, they have to wait for it.
        if (!Room.HasPlayed || Boxes.IsKnown && Data.SelfScore < Data.AwardLimit) Close(0, -1, -1);
        else Result.Push(queue, static next => UIVaultHeistView.OnShow(next, isFinish: true));
    }

    void Close(int keys, int boxes, int place)
    {
        bool hadLeft = Data.IsLeave;
        (Data.IsUnFirst, Data.IsUnlock, Data.isSelfAward) = (false, false, true);
        SaveData();
        if (!hadLeft) VanteoEventMark.VaultHeistEnd(keys, boxes, place);
    }

    /// <summary>The boxes of the museum. Their contents depend on the team's league level.</summary>
    public sealed class HeistBoxes(VaultHeistModel heist) : TeamBoxes(heist.Room, () => heist.Data, heist.SaveData)
    {
        const float Patience = 4;
        const int Highest = 5;

        VaultHeistRewardDB? Vault => Tables.GetTeamLevelAward(Level);

        protected override int Level
        {
            get => heist.Data.OpenTeamLv;
            set
            {
                heist.Data.OpenTeamLv = Math.Min(value, Highest);
                heist.Data.AwardLimit = Vault?.KeyCount ?? 0;
            }
        }

        protected override string? Taken { get => heist.Data.TaskAwardGet; set => heist.Data.TaskAwardGet = value; }

        public override int OwnShare => heist.Data.AwardLimit;

        public override IReadOnlyList<int> Limits => Vault?.TaskKeyNum is { Length: >= Count } limits ? limits : [1, 1, 1];

        public override IReadOnlyList<PropsClass> RewardsOf(int box) =>
            Vault is { } vault && box < Math.Min(vault.RewardsType.Length, vault.RewardsCount.Length)
                ? PropsClass.Pair(vault.RewardsType[box], vault.RewardsCount[box])
                : [];

        protected override ResChangeType ReasonOf(int box) => ResChangeType.VaultHeistAward1 + box;

        /// <summary>Waits only a few seconds for the league's answer. A later answer is still saved.</summary>
        protected override void AskLevel(Action<int> told)
        {
            if (Data.Team is not { Length: > 0 } team)
            {
                told(0);
                return;
            }
            bool isTold = false;
            GameController.Instance.After(Patience, () => Tell(0));
            QZTeamLvMgr.Instance.GetTeamLv(GameTime.Seconds, team, level =>
            {
                if (isTold && level > 0 && !IsKnown)
                {
                    Level = level;
                    heist.SaveData();
                }
                Tell(level);
            }, () => Tell(0));

            void Tell(int level)
            {
                if (isTold) return;
                isTold = true;
                told(level);
            }
        }
    }

    /// <summary>The result of the heist, with prizes for the best members of the team.</summary>
    internal sealed class HeistResult(VaultHeistModel heist) : MembersResult(heist.Room, heist.Boxes)
    {
        public override bool IsOwed => heist.IsOwed;

        protected override long EndTime => heist.Data.ActEndTime;

        protected override ResChangeType Reason => ResChangeType.VaultHeistRank;

        protected override IReadOnlyList<PropsClass> Close()
        {
            int place = Place, score = heist.Data.SelfScore, boxes = Enumerable.Range(0, TeamBoxes.Count).Count(heist.Boxes.IsReached);
            IReadOnlyList<PropsClass> won = heist.Boxes.IsKnown && score >= heist.Data.AwardLimit ? heist.GetSelfAwardConfig(place) : [];
            heist.Close(score, boxes, place);
            return won;
        }
    }

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Add keys", 50, keys =>
        {
            Room.Add(keys);
            Room.AskMembers(static _ => { });
        }) { Thing = Key },
        new("Finish the tasks", FinishTasks),
        new("New tasks", InitTaskConfig),
        new("Begin anew", () =>
        {
            this.Meet();
            RefData();
            UIVaultStartView.OnShow();
        }),
        new("Look at the museum", () => Open()),
    ];
}
