namespace Tumbletray.Game;

/// <summary>
/// The makeovers. Each has some homes to decorate before its time runs out. A payment is saved together with the rewards and the next parts
/// that follow from it; views only show this afterwards. A simple home offers its parts in groups, from which the player chooses. A staged
/// home is repaired part by part in several stages and looks different after each.
/// </summary>
public sealed partial class HomeClothModel : BaseModel<HomeClothModel, HomeClothData> // alias MakeoverModel
{
    public const int UnlockLv = 12;

    const int MaxStages = 4;

    const string VersionKey = "IsCurVersionlayer_HomeClothModel";

    /// <summary>Rewards that are already granted, but that the player hasn't been shown yet.</summary>
    readonly List<RewardFlight> unseenRewards = [];

    /// <summary>The look of the chest for these rewards, by its number in <see cref="UIRewardBoxView"/>.</summary>
    int chestNumber = 1;

    static MakeoverTables Tables => MakeoverTables.Instance;

    /// <summary>Whether a makeover has begun and hasn't ended yet. The player may not have seen it.</summary>
    internal bool HasMakeover => Data.IsUnLock;

    /// <summary>Whether the player has seen the introduction of the current makeover.</summary>
    bool IsIntroduced => Data.IsUnFirst;

    /// <summary>The home that is being decorated, as the table describes it; null before the first makeover.</summary>
    public HomeConfigDB? HomeConfig => Data.CurHomeId == 0 ? null : Tables.FindHome(Data.CurHomeId);

    /// <summary>Whether the home is repaired in several stages. Otherwise its parts are offered in groups.</summary>
    public bool IsStaged => HomeConfig?.HomeType == 1;

    IReadOnlyList<HomesDB> Parts => HomeConfig is null ? [] : Tables.PartsOf(Data.CurHomeId)!;

    /// <summary>The position of the next makeover in the order of all makeovers, from 0.</summary>
    int NextIndex
    {
        get
        {
            bool isFirst = string.IsNullOrEmpty(Data.HomeClothAcitityId) || !IsVersionCurrent;
            return isFirst ? 0 : Data.CurAcititySortId + 1;
        }
    }

    /// <summary>The next makeover; null after the last one.</summary>
    HomeUnlockConfigDB? NextMakeover => Tables.Sequence.ElementAtOrDefault(NextIndex);

    /// <summary>The current makeover, or the next one if none is running.</summary>
    public HomeClothAcitityConfigDB? Makeover
    {
        get
        {
            string? id = HasMakeover ? Data.HomeClothAcitityId : NextMakeover?.AcitityId;
            return id is null ? null : Tables.FindMakeover(id);
        }
    }

    public long SecondsLeft => HasMakeover ? Data.ResultTime - GameTime.Seconds : 0;

    /// <summary>Whether this is the makeover's last home, finished or not.</summary>
    public bool IsLastHome => Data.HomeClothIdList.Count == 0 || Data.CurHomeId == Data.HomeClothIdList[^1];

    /// <summary>Whether everything in the current home is built.</summary>
    public bool IsHomeBuilt() => HomeConfig is not { } home || Data.BuiltSteps >= home.StepCount;

    /// <summary>The number of steps that complete the current home, at least 1 so that it can be divided by.</summary>
    internal int StepCount => Math.Max(HomeConfig?.StepCount ?? 1, 1);

    /// <summary>Whether everything in all homes of the makeover is built.</summary>
    public bool IsComplete => IsLastHome && IsHomeBuilt();

    /// <summary>Whether the player has started the makeover and can still build something. Its time may be up.</summary>
    public bool IsRunning => HasMakeover && Data.IsStart && !IsComplete;

    /// <summary>
    /// Whether the saved position belongs to the present order of makeovers. Players with older saves begin with the first one.
    /// </summary>
    static bool IsVersionCurrent
    {
        get => Host.Current.Store.GetInt(VersionKey) == 1;
        set => Host.Current.Store.SetInt(VersionKey, value ? 1 : 0);
    }

    /// <summary>Begins the next makeover, if there is one. Its time runs from now on, even if the player starts it later.</summary>
    public void BeginNextMakeover()
    {
        if (NextMakeover is not { } next) return;
        Data.CurAcititySortId = NextIndex;
        IsVersionCurrent = true;
        Begin(next.AcitityId);
        Data.ResultTime = GameTime.Seconds + next.HomeTime * TimeSpan.SecondsPerDay;
        SaveAndNotify();
        Statistics.BuildingEventBegin($"{next.Id}");
    }

    void Begin(string makeoverId)
    {
        if (Tables.FindMakeover(makeoverId) is not { } makeover) return;
        Data.HomeClothAcitityId = makeoverId;
        Data.HomeClothIdList = [.. makeover.HomeIds];
        Data.IsUnLock = true;
        Data.IsOpen = true;
        Data.IsShowDialog = false;
        Data.CurStars = 0;
        Data.CurProcess = 0;
        Data.BuiltSteps = 0;
        Data.LastHomeProcess = 0;
        Data.AcitityRewardStateList =
        [
            .. makeover.RewardStage.Select((step, i) => new AcitityRewardState
            {
                HomeId = makeover.HomeIds[makeover.stageArea[i] - 1], Step = step, RewardListId = makeover.RewardListId[i],
            }),
        ];
        EnterHome(number: 1);
    }

    /// <summary>Enters a home by its position in the makeover, from 1.</summary>
    void EnterHome(int number)
    {
        Data.CurHomeClothLv = number;
        Data.CurHomeId = Data.HomeClothIdList[number - 1];
        Data.CurSort = Data.CurHomeStage = 1;
        Data.BoxStage = 0;
        Data.CurHomeALLClothPart = Parts.ToDictionary(static part => part.AreaIndex, CreatePart);
        OfferGroup(order: 1);
    }

    static HomeClothPart CreatePart(HomesDB part) => new()
    {
        HomeIndex = part.AreaIndex, State = HomeClothState.HomeClothState_UnLock, CurHomeStage = 1, HomeMaxStage = part.MaxStage, Spines = part.Spines,
    };

    /// <summary>Offers the parts of a group. In a staged home, each part is a group of its own.</summary>
    void OfferGroup(int order) => Data.CurHomeClothPart = Parts.Where(part => part.Order == order).ToDictionary(static part => part.AreaIndex, CreatePart);

    /// <summary>Ends the makeover, because its time is up or the player has seen that everything is done.</summary>
    public void EndMakeover()
    {
        // The end of a complete makeover was reported together with its last reward.
        if (!IsComplete) ReportEnd();
        Data.IsUnLock = false;
        SetStart(false);
    }

    void ReportEnd() => Statistics.BuildingEventEnd(Data.BoxStage, ReportId);

    string ReportId => $"{Tables.FindInSequence(Data.HomeClothAcitityId ?? "")?.Id}";

    /// <summary>Saves whether the player has seen and started the makeover.</summary>
    public void SetStart(bool isStarted)
    {
        Data.IsUnFirst = Data.IsStart = isStarted;
        SaveAndNotify();
    }

    public void MarkStoryAsTold()
    {
        Data.IsShowDialog = true;
        SaveData();
    }

    public void AddStars(int stars)
    {
        if (!HasMakeover) return;
        Data.CurStars += stars;
        SaveAndNotify();
    }

    /// <summary>Returns the price of a part in stars for the current stage.</summary>
    /// <param name="part">The part's position in the home, from 1.</param>
    public int PriceOf(int part)
    {
        int[] prices = Parts[part - 1].Cost;
        return prices[IsStaged ? Math.Min(Data.CurHomeStage, prices.Length) - 1 : 0];
    }

    /// <summary>Returns how often a part has been worked on; 0 if it looks as it did in the beginning.</summary>
    /// <param name="part">The part's position in the home, from 1.</param>
    public int StageOf(int part)
    {
        if (IsStaged) return GetBuildSortList().Take(Data.BuiltSteps).Count(built => built == part);
        return Data.CurHomeALLClothPart.GetValueOrDefault(part)?.State == HomeClothState.HomeClothState_Finshed ? 1 : 0;
    }

    /// <summary>The parts that the player can build now, by their positions in the home, from 1.</summary>
    public IEnumerable<int> Choices =>
        Data.CurHomeClothPart.Values.Where(static part => part.State == HomeClothState.HomeClothState_UnLock).Select(static part => part.HomeIndex);

    /// <param name="part">The part's position in the home, from 1.</param>
    public bool IsCanBuild(int part) => Choices.Contains(part);

    /// <summary>
    /// Pays for a part and builds it, with everything that follows from that. Returns false if the part isn't offered or there are too few
    /// stars.
    /// </summary>
    /// <param name="part">The part's position in the home, from 1.</param>
    public bool TryBuild(int part)
    {
        if (!HasMakeover || !IsCanBuild(part)) return false;
        int price = PriceOf(part);
        if (Data.CurStars < price) return false;
        Data.CurStars -= price;
        Data.CurHomeClothPart[part].State = HomeClothState.HomeClothState_Finshed;
        Data.CurHomeALLClothPart[part].State = HomeClothState.HomeClothState_Finshed;
        Data.CurProcess++;
        Data.BuiltSteps++;
        if (AreChoicesBuilt) OfferNext(Parts[part - 1]);
        GrantEarnedRewards();
        SaveAndNotify();
        if (IsComplete) PlayerActions.Report(IsStaged ? PlayerAction.CompletedStagedMakeover : PlayerAction.CompletedMakeover);
        return true;
    }

    /// <summary>Whether all parts that were offered together are built.</summary>
    public bool AreChoicesBuilt => !Choices.Any();

    /// <summary>Offers the next group or, in a staged home, the next part. Does nothing after the last one.</summary>
    void OfferNext(HomesDB built)
    {
        if (!IsStaged)
        {
            Data.CurSort++;
            OfferGroup(Data.CurSort);
            return;
        }
        bool endsStage = built.UnlockOrder == -1;
        bool isLastStage = Data.CurHomeStage >= built.MaxStage;
        if (endsStage && isLastStage) return;
        if (endsStage)
        {
            Data.CurSort = 1;
            Data.CurHomeStage++;
        }
        else Data.CurSort++;
        var buildOrder = GetBuildSortList();
        if (Data.BuiltSteps < buildOrder.Count) OfferGroup(buildOrder[Data.BuiltSteps]);
    }

    /// <summary>
    /// Returns the parts of a staged home in building order: first all of them, then those with a second stage, and so on.
    /// </summary>
    public IReadOnlyList<int> GetBuildSortList() => [.. BuildTasks.Select(static task => task.Part + 1)];

    /// <summary>All work in the current home, in building order. <see cref="BuildTask.Part"/> counts from 0, other code here from 1.</summary>
    internal IEnumerable<BuildTask> BuildTasks => Enumerable.Range(1, MaxStages).SelectMany(stage =>
        Parts.Where(part => part.MaxStage >= stage).Select(part => new BuildTask(part.AreaIndex - 1, Variant: stage, part.Audio)));

    /// <summary>Moves on to the next home if this one is complete.</summary>
    public bool TryMoveToNextHome()
    {
        if (!IsHomeBuilt() || IsLastHome) return false;
        Data.LastHomeProcess += Data.BuiltSteps;
        Data.BuiltSteps = 0;
        EnterHome(Data.CurHomeClothLv + 1);
        SaveAndNotify();
        return true;
    }

    // Rewards on the way

    public IReadOnlyList<AcitityRewardState> RewardsIn(int homeId) => Data.AcitityRewardStateList.FindAll(reward => reward.HomeId == homeId);

    /// <summary>Returns the position of a reward on the progress bar of the current home, from 0 to 1.</summary>
    public float PositionOnBar(AcitityRewardState reward) => (float)(reward.Step - Data.LastHomeProcess) / StepCount;

    public static IReadOnlyList<ItemAmount> RewardsOf(AcitityRewardState reward) =>
        RewardListContoller.Instance.GetRewardListConfigDB(reward.RewardListId ?? "") is { } list ? ItemAmount.Pair(list.RewardsId, list.RewardNums) : [];

    /// <summary>Grants all rewards that are earned, including any that were missed before.</summary>
    public void GrantEarnedRewards()
    {
        foreach (var reward in Data.AcitityRewardStateList.Where(reward => !reward.IsRecived && reward.Step <= Data.CurProcess))
        {
            int numberInHome = RewardsIn(reward.HomeId).TakeWhile(earlier => earlier != reward).Count() + 1;
            reward.IsRecived = true;
            Data.BoxStage++;
            unseenRewards.AddRange(RewardFlight.Grant(RewardsOf(reward), numberInHome switch
            {
                1 => ChangeReason.HomeClothAcitity1,
                2 => ChangeReason.HomeClothAcitity2,
                _ => ChangeReason.HomeClothAcitity3,
            }));
            chestNumber = ChestNumberOf(reward);
            Statistics.BuildingEventProcess(numberInHome, ReportId);
            if (IsComplete) ReportEnd();
        }
    }

    /// <summary>Returns the look of a reward's chest, by its number in <see cref="UIRewardBoxView"/>.</summary>
    internal static int ChestNumberOf(AcitityRewardState reward)
    {
        int? boxIcon = RewardListContoller.Instance.GetRewardListConfigDB(reward.RewardListId ?? "")?.BoxIcon;
        return UIRewardBoxView.ChestNumberOf(boxIcon switch { 1 => "chest", 2 => "chest_blue", _ => "chest_red" });
    }

    /// <summary>Returns what was granted since the last call, so that it can be shown.</summary>
    internal IReadOnlyList<RewardFlight> TakeUnseenRewards(out int chest)
    {
        chest = chestNumber;
        var rewards = RewardFlight.AddUp(unseenRewards);
        unseenRewards.Clear();
        return rewards;
    }

    void SaveAndNotify()
    {
        SaveData();
        EventGlobal.DispatchEvent(EventEnum.UpdateHomeStar);
    }

    [Obsolete("Use TryMoveToNextHome")] public bool OnNextHomeCloth() => TryMoveToNextHome();
    [Obsolete("Use IsLastHome")] public bool IsHomeClothFinished() => IsLastHome;
    [Obsolete("Use IsHomeBuilt")] public bool IsProcessComplete() => IsHomeBuilt();
    [Obsolete("Use RewardsIn")] public IReadOnlyList<AcitityRewardState> GetRewardslist(int homeId) => RewardsIn(homeId);
    [Obsolete("Use PositionOnBar")] public float GetprocessValue(AcitityRewardState reward) => PositionOnBar(reward);
    [Obsolete("Use NextMakeover")] public HomeUnlockConfigDB? PreLoadData() => NextMakeover;
    [Obsolete("Use Makeover")] public HomeClothAcitityConfigDB? Acitity => Makeover;
    [Obsolete("Use BeginNextMakeover")] public void RefreshData() => BeginNextMakeover();
    [Obsolete("Use EndMakeover")] public void ResultAcitity() => EndMakeover();
    [Obsolete("Use MarkStoryAsTold")] public void ShowDialog() => MarkStoryAsTold();
    [Obsolete("Use AddStars")] public void OnAddHomeClothStars(int stars) => AddStars(stars);
    [Obsolete("Use TryBuild")] public bool TryCreatHomeCloth(int part) => TryBuild(part);
    [Obsolete("Use AreChoicesBuilt")] public bool IsCurStageFinshed() => AreChoicesBuilt;
}
