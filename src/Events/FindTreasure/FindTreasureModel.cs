namespace Tumbletray.Game;

/// <summary>The saved state of the treasure search.</summary>
public class FindTreasureData
{
    /// <summary>Whether the event is running.</summary>
    public bool isOpen { get; set; }
    /// <summary>When the event ends, in Unix seconds.</summary>
    public long timeLeft { get; set; }
    /// <summary>When the player's own half hour ends, in Unix seconds. Nothing is collected after that.</summary>
    public long leftCollectTime { get; set; }
    /// <summary>Whether the player has joined.</summary>
    public bool isClickStart { get; set; }
    /// <summary>Whether the player has received the prize for the first place.</summary>
    public bool isGetAward { get; set; }
    /// <summary>Never true, but part of the saved format, like <see cref="isOpenShow"/>.</summary>
    public bool isOverEnter { get; set; }
    public bool isOpenShow { get; set; }
    /// <summary>Whether the player has seen the result.</summary>
    public bool isSettlement { get; set; }
}

/// <summary>A row in the ranking.</summary>
/// <param name="Rank">Unused. A row's position in the ranking is the player's place.</param>
/// <param name="DisplayHead">The name of the player's picture.</param>
/// <param name="CupNum">The number of magnifiers found.</param>
public sealed record findItem(int Rank, string UserID, string Name, string DisplayHead, int CupNum);

/// <summary>
/// The treasure search. Players compete for half an hour to find magnifiers, and the best one gets a chest when the event is over. The
/// required level is higher than the last level, so only testers can start it.
/// </summary>
public sealed class FindTreasureModel : BaseModel<FindTreasureModel, FindTreasureData>,
    IHallButton, IHiddenObjectSource, ILevelObserver, ITesterCommands
{
    /// <summary>The level that a player must have reached.</summary>
    const int RequiredLevel = 33_333_330;

    /// <summary>The seconds for which a player can collect magnifiers.</summary>
    const int CollectSeconds = 1800;

    /// <summary>The place of a player who hasn't found any magnifiers.</summary>
    const int NotRanked = int.MaxValue;

    const int MagnifiersPerLevel = 2;
    const string MagnifierPicture = "magnifier", RankingKey = "FindTreasureRanking";

    IReadOnlyList<findItem> knownRanking = [];

    /// <summary>Whether a tester has started the event. The required level doesn't matter then.</summary>
    bool isStartedByTester;

    bool IsUnlocked => isStartedByTester || UserModel.Instance.CurLevel >= RequiredLevel;

    public override void InitData()
    {
        base.InitData();
        if (SavedText.Load<List<findItem>>(RankingKey) is { } ranking)
        {
            // Only a tester's round has a ranking.
            isStartedByTester = true;
            knownRanking = ranking;
        }
        GameController.Instance.RedDots.Register(RedDotType.FindTreas, IsShowRedDot);
    }

    /// <summary>The remaining seconds of the event; 0 or less if it isn't running.</summary>
    public long SecondsLeft => IsUnlocked ? Data.timeLeft - GameTime.Seconds : 0;

    /// <summary>The remaining seconds of the player's own half hour; 0 or less if it isn't running.</summary>
    public long OwnSecondsLeft => IsUnlocked && HasJoined ? Math.Min(Data.timeLeft, Data.leftCollectTime) - GameTime.Seconds : 0;

    /// <summary>The remaining seconds of the player's own half hour while it runs, otherwise those of the event.</summary>
    public long CountdownSeconds => HasJoined && !IsWaitOver() ? OwnSecondsLeft : SecondsLeft;

    public bool HasJoined => Data.isClickStart;

    /// <summary>Returns whether the hall shows the event's button.</summary>
    public bool IsShownInHall() => IsUnlocked && (SecondsLeft > 0 || IsFirstShowActive());

    public bool IsShowRedDot() => SecondsLeft >= 1 && !HasJoined;

    /// <summary>Whether the player's half hour is over while the event is still running.</summary>
    public bool IsWaitOver() => HasJoined && SecondsLeft > 0 && OwnSecondsLeft < 1;

    /// <summary>Whether the player has joined a round that isn't settled yet.</summary>
    public bool IsFirstShowActive() => Data is { isClickStart: true, isSettlement: false };

    /// <summary>Whether the player's round is over but not settled yet.</summary>
    public bool IsOverEnterActivity() => SecondsLeft < 1 && IsFirstShowActive();

    /// <summary>Whether the player has won the prize and hasn't received it yet.</summary>
    public bool GetSelfCanGetAward() => Data is { isClickStart: true, isGetAward: false } && SecondsLeft < 1 && GetSelfRank() == 1;

    // The ranking. It is saved with the game, because no service provides it.

    public void SetRankList(IReadOnlyList<findItem> list)
    {
        knownRanking = list;
        Host.Current.Store.SetString(RankingKey, SavedText.Serialize(list));
    }

    public IReadOnlyList<findItem> Ranking => knownRanking;

    /// <summary>Returns the player's place, from 1, or <see cref="NotRanked"/>.</summary>
    public int GetSelfRank()
    {
        string ownId = PlayerData.Id;
        int index = knownRanking.ToList().FindIndex(row => row.UserID == ownId);
        return index < 0 ? NotRanked : index + 1;
    }

    // Rounds

    /// <summary>
    /// Sets when the event ends. A round that the player has joined goes on until it is settled; otherwise this starts a new one.
    /// </summary>
    public void SetOpenStatusAndTime(bool isOpen, long endTime)
    {
        Data.isOpen = isOpen;
        Data.timeLeft = endTime;
        bool isRoundUnsettled = IsFirstShowActive();
        if (!isRoundUnsettled)
        {
            Data.isClickStart = false;
            Data.isGetAward = false;
            Data.isSettlement = false;
            Data.leftCollectTime = 0;
        }
        SaveAndUpdateDot();
    }

    /// <summary>Lets the player join, which starts the half hour.</summary>
    public void ChangeStartStatus()
    {
        if (HasJoined || SecondsLeft < 1) return;
        Data.isClickStart = true;
        Data.leftCollectTime = GameTime.Seconds + CollectSeconds;
        SaveAndUpdateDot();
    }

    /// <summary>Settles a finished round. If the player is first, pays the prize, once.</summary>
    public void SettleRound(Action next)
    {
        bool isPrizeDue = GetSelfCanGetAward();
        if (isPrizeDue) Data.isGetAward = true;
        if (IsOverEnterActivity()) Data.isSettlement = true;
        SaveAndUpdateDot();
        if (isPrizeDue && FindTreasureController.Instance.GetRewardById(0) is { } reward)
            UIRewardBoxView.OnShow(reward.PropsClass, ChangeReason.IslandTreasure, next, chest: UIRewardBoxView.ChestNumberOf("chest_gold"));
        else next();
    }

    // Levels

    IEnumerable<HiddenObjectGroup> IHiddenObjectSource.HiddenObjects() =>
        OwnSecondsLeft > 0 ? [new(ObjectKind.MagnifyingGlass, MagnifierPicture, MagnifiersPerLevel)] : [];

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        int count = RunningLevel.Instance.TapHandler.FoundCount(ObjectKind.MagnifyingGlass);
        return AddGlassNum(count) ? [new(MagnifierPicture, $"+{count}")] : [];
    }

    /// <summary>
    /// Adds found magnifiers to the player's score in the ranking. Returns false if they don't count, for example because the half hour is
    /// over.
    /// </summary>
    public bool AddGlassNum(int count)
    {
        if (count < 1 || !Data.isOpen || OwnSecondsLeft <= 0) return false;
        int place = GetSelfRank();
        var ownRow = place == NotRanked
            ? new(Rank: 0, PlayerData.Id, UserModel.Instance.Name, PlayerLook.Own.Icon, CupNum: 0)
            : knownRanking[place - 1];
        var otherRows = knownRanking.Where(row => row != ownRow);
        SetRankList([.. otherRows.Append(ownRow with { CupNum = ownRow.CupNum + count }).OrderByDescending(static row => row.CupNum)]);
        return true;
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 140, MagnifierPicture, () =>
    {
        bool isRoundUnsettled = IsFirstShowActive();
        if (isRoundUnsettled) UIFindTreasure.OnShow();
        else UIFindTreasureStart.OnShow();
    })
    {
        IsShown = IsShownInHall,
        SecondsLeft = () => CountdownSeconds,
        RedDot = RedDotType.FindTreas,
        IsGlowing = GetSelfCanGetAward,
    };

    void SaveAndUpdateDot()
    {
        SaveData();
        GameController.Instance.RedDots.UpdateDot(RedDotType.FindTreas);
    }

    /// <summary>Starts a round that lasts a day, whatever the player's level. For testers and pictures.</summary>
    internal void BeginRound()
    {
        isStartedByTester = true;
        SetRankList([new(Rank: 1, UserID: "", "Momo", DisplayHead: "4", CupNum: 5), new(2, "", "Jonas", "5", 3)]);
        // Otherwise a round that isn't settled yet would go on.
        Data.isClickStart = false;
        SetOpenStatusAndTime(isOpen: true, GameTime.Seconds + TimeSpan.SecondsPerDay);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Begin it for a day", () =>
        {
            BeginRound();
            UIFindTreasureStart.OnShow();
        }) { Picture = MagnifierPicture },
        new("Find magnifiers", 6, count =>
        {
            AddGlassNum(count);
            UIFindTreasure.OnShow();
        }),
        new("End it", () =>
        {
            Data.timeLeft = GameTime.Seconds;
            SaveAndUpdateDot();
        }),
    ];

    [Obsolete("Use OwnSecondsLeft or SecondsLeft")] public long GetActivityTime(bool isCollectTime) => isCollectTime ? OwnSecondsLeft : SecondsLeft;
    [Obsolete("Use IsShownInHall")] public bool IsShowIcon() => IsShownInHall();
}
