namespace Tumbletray.Game;

/// <summary>
/// Makeovers: one after another, some homes are to be decorated before time is up. What stars buy, the rewards on the way and the next
/// parts are one change; views only tell it. A plain home offers its parts group by group, and the player picks. A staged one is
/// repaired part by part, in several rounds, and looks different after each.
/// </summary>
public sealed partial class HomeClothModel : BaseModel<HomeClothModel, HomeClothData>
{
    public const int UnlockLv = 12;

    const int Day = 86400;

    const string VersionKey = "IsCurVersionlayer_HomeClothModel";

    readonly List<PropsClass> box = [];

    /// <summary>How the chest looks in which they come.</summary>
    int pifuBox = 1;

    static HomeClothContoller Tables => HomeClothContoller.Instance;

    public HomeConfigDB? Home => Data.CurHomeId == 0 ? null : Tables.GetHomeConfig(Data.CurHomeId);

    public bool IsStaged => Home?.HomeType == 1;

    IReadOnlyList<HomesDB> Parts => Home is null ? [] : Tables.GetHomesList(Data.CurHomeId)!;

    int NextSortId => string.IsNullOrEmpty(Data.HomeClothAcitityId) || !IsCurVersionlayer ? 0 : Data.CurAcititySortId + 1;

    /// <summary>What comes next, for those who can't take part yet; null after the last one.</summary>
    public HomeUnlockConfigDB? PreLoadData() => Tables.GetHomeUnlockConfigDBDBs().ElementAtOrDefault(NextSortId);

    /// <summary>What the present makeover is about, or the one to come.</summary>
    public HomeClothAcitityConfigDB? Acitity =>
        (Data.IsUnLock ? Data.HomeClothAcitityId : PreLoadData()?.AcitityId) is { } id ? Tables.GetHomeClothAcitityConfigDB(id) : null;

    public long SecondsLeft => Data.IsUnLock ? Data.ResultTime - GameTime.Seconds : 0;

    public bool IsHomeClothFinished() => Data.HomeClothIdList.Count == 0 || Data.CurHomeId == Data.HomeClothIdList[^1];

    public bool IsProcessComplete() => Home is not { } home || Data.CurHomeProcess >= home.UnlockStarNum;

    public bool IsComplete => IsHomeClothFinished() && IsProcessComplete();

    /// <summary>Levels carry stars for it.</summary>
    public bool IsRunning => Data is { IsUnLock: true, IsStart: true } && !IsComplete;

    /// <summary>False for players from before the makeovers had this order: they begin with the first one.</summary>
    static bool IsCurVersionlayer
    {
        get => Host.Current.Store.GetInt(VersionKey) == 1;
        set => Host.Current.Store.SetInt(VersionKey, value ? 1 : 0);
    }

    /// <summary>Begins the next makeover; its time runs from now on, whenever the player starts it. After the last one nothing happens.</summary>
    public void RefreshData()
    {
        if (PreLoadData() is not { } turn) return;
        (Data.CurAcititySortId, IsCurVersionlayer) = (NextSortId, true);
        Begin(turn.AcitityId);
        Data.ResultTime = GameTime.Seconds + (long)turn.HomeTime * Day;
        Changed();
        VanteoEventMark.BuildingEventBegin($"{turn.Id}");
    }

    void Begin(string acitityId)
    {
        if (Tables.GetHomeClothAcitityConfigDB(acitityId) is not { } acitity) return;
        (Data.HomeClothAcitityId, Data.HomeClothIdList) = (acitityId, [.. acitity.HomeIds]);
        (Data.IsUnLock, Data.IsOpen, Data.IsShowDialog) = (true, true, false);
        Data.CurStars = Data.CurProcess = Data.CurHomeProcess = Data.LastHomeProcess = 0;
        Data.AcitityRewardStateList =
        [
            .. acitity.RewardStage.Select((step, i) => new AcitityRewardState
            {
                HomeId = acitity.HomeIds[acitity.stageArea[i] - 1], Step = step, RewardListId = acitity.RewardListId[i],
            }),
        ];
        EnterHome(1);
    }

    /// <summary>By its place in the makeover, from 1.</summary>
    void EnterHome(int place)
    {
        (Data.CurHomeClothLv, Data.CurHomeId) = (place, Data.HomeClothIdList[place - 1]);
        Data.CurSort = Data.CurHomeStage = 1;
        Data.BoxStage = 0;
        Data.CurHomeALLClothPart = Parts.ToDictionary(static part => part.AreaIndex, Open);
        Offer(1);
    }

    static HomeClothPart Open(HomesDB part) => new()
    {
        HomeIndex = part.AreaIndex, State = HomeClothState.HomeClothState_UnLock, CurHomeStage = 1, HomeMaxStage = part.MaxStage, Spines = part.Spines,
    };

    void Offer(int order) => Data.CurHomeClothPart = Parts.Where(part => part.Order == order).ToDictionary(static part => part.AreaIndex, Open);

    /// <summary>Time is up, or the player has seen that all is done.</summary>
    public void ResultAcitity()
    {
        if (!IsComplete) MarkEnd();
        Data.IsUnLock = false;
        SetStart(false);
    }

    void MarkEnd() => VanteoEventMark.BuildingEventEnd(Data.BoxStage, TurnId);

    string TurnId => $"{Tables.GetHomeUnlockConfigDB(Data.HomeClothAcitityId ?? "")?.Id}";

    public void SetStart(bool isValue)
    {
        Data.IsUnFirst = Data.IsStart = isValue;
        Changed();
    }

    /// <summary>The story has been told.</summary>
    public void ShowDialog()
    {
        Data.IsShowDialog = true;
        SaveData();
    }

    public void OnAddHomeClothStars(int num)
    {
        if (!Data.IsUnLock) return;
        Data.CurStars += num;
        Changed();
    }

    /// <summary>In stars, in the present round.</summary>
    public int PriceOf(int part)
    {
        int[] cost = Parts[part - 1].Cost;
        return cost[IsStaged ? Math.Min(Data.CurHomeStage, cost.Length) - 1 : 0];
    }

    /// <summary>How often a part has been worked on: 0 is as one finds it.</summary>
    public int LookOf(int part) => IsStaged
        ? GetBuildSortList().Take(Data.CurHomeProcess).Count(built => built == part)
        : Data.CurHomeALLClothPart.GetValueOrDefault(part)?.State == HomeClothState.HomeClothState_Finshed ? 1 : 0;

    /// <summary>What the player can choose from now.</summary>
    public IEnumerable<int> Choices =>
        Data.CurHomeClothPart.Values.Where(static part => part.State == HomeClothState.HomeClothState_UnLock).Select(static part => part.HomeIndex);

    public bool IsCanBuild(int homneIndex) => Choices.Contains(homneIndex);

    /// <summary>Pays for a part and builds it, with all that follows from it. False when it isn't offered or stars are missing.</summary>
    public bool TryCreatHomeCloth(int homneIndex)
    {
        if (!Data.IsUnLock || !IsCanBuild(homneIndex) || PriceOf(homneIndex) is var price && Data.CurStars < price) return false;
        Data.CurStars -= price;
        Data.CurHomeClothPart[homneIndex].State = Data.CurHomeALLClothPart[homneIndex].State = HomeClothState.HomeClothState_Finshed;
        Data.CurProcess++;
        Data.CurHomeProcess++;
        if (IsCurStageFinshed()) UnlockNextSort(Parts[homneIndex - 1]);
        GrantDue();
        Changed();
        if (IsComplete) Deeds.Tell(IsStaged ? Deed.MadeOverInStages : Deed.MadeOver);
        return true;
    }

    public bool IsCurStageFinshed() => !Choices.Any();

    void UnlockNextSort(HomesDB built)
    {
        if (!IsStaged)
        {
            Offer(++Data.CurSort);
            return;
        }
        bool endsStage = built.UnlockOrder == -1;
        if (endsStage && Data.CurHomeStage >= built.MaxStage) return;
        if (endsStage) (Data.CurSort, Data.CurHomeStage) = (1, Data.CurHomeStage + 1);
        else Data.CurSort++;
        if (GetBuildSortList().ElementAtOrDefault(Data.CurHomeProcess) is > 0 and var next) Offer(next);
    }

    /// <summary>A staged home's parts in the order of work: all of them, then those with a second round, and so on.</summary>
    public IReadOnlyList<int> GetBuildSortList() => [.. Works.Select(static work => work.Part + 1)];

    /// <summary>All that is to do in the present home.</summary>
    internal IEnumerable<HomeWork> Works => Enumerable.Range(1, 4).SelectMany(round =>
        Parts.Where(part => part.MaxStage >= round).Select(part => new HomeWork(part.AreaIndex - 1, round, part.Audio)));

    /// <summary>Goes on to the next home when this one is complete.</summary>
    public bool OnNextHomeCloth()
    {
        if (!IsProcessComplete() || IsHomeClothFinished()) return false;
        Data.LastHomeProcess += Data.CurHomeProcess;
        Data.CurHomeProcess = 0;
        EnterHome(Data.CurHomeClothLv + 1);
        Changed();
        return true;
    }

    // Boxes on the way

    public IReadOnlyList<AcitityRewardState> GetRewardslist(int homeId) => Data.AcitityRewardStateList.FindAll(reward => reward.HomeId == homeId);

    /// <summary>Where it stands on the bar of the present home, from 0 to 1.</summary>
    public float GetprocessValue(AcitityRewardState reward) => (float)(reward.Step - Data.LastHomeProcess) / Math.Max(Home?.UnlockStarNum ?? 1, 1);

    public static IReadOnlyList<PropsClass> RewardsOf(AcitityRewardState reward) =>
        RewardListContoller.Instance.GetRewardListConfigDB(reward.RewardListId ?? "") is { } list ? PropsClass.Pair(list.RewardsId, list.RewardNums) : [];

    /// <summary>Pays all that is due, also what was missed.</summary>
    public void GrantDue()
    {
        foreach (var reward in Data.AcitityRewardStateList.Where(reward => !reward.IsRecived && reward.Step <= Data.CurProcess))
        {
            int place = GetRewardslist(reward.HomeId).TakeWhile(other => other != reward).Count() + 1;
            reward.IsRecived = true;
            Data.BoxStage++;
            var rewards = RewardsOf(reward);
            UserModel.Instance.OnReciveReward(rewards, place switch
            {
                1 => ResChangeType.HomeClothAcitity1,
                2 => ResChangeType.HomeClothAcitity2,
                _ => ResChangeType.HomeClothAcitity3,
            });
            box.AddRange(rewards);
            pifuBox = GetBoxPifu(reward);
            VanteoEventMark.BuildingEventProcess(place, TurnId);
            if (IsComplete) MarkEnd();
        }
    }

    /// <summary>The chest that it comes in, as <see cref="UIRewardBoxView"/> counts them: wood, blue or red.</summary>
    internal static int GetBoxPifu(AcitityRewardState reward) =>
        RewardListContoller.Instance.GetRewardListConfigDB(reward.RewardListId ?? "")?.BoxIcon switch { 1 => 1, 2 => 3, _ => 6 };

    /// <summary>What was paid since the last time, to be shown. The player has it already.</summary>
    internal IReadOnlyList<PropsClass> TakeBox(out int pifu)
    {
        pifu = pifuBox;
        var rewards = PropsClass.AddUp(box);
        box.Clear();
        return rewards;
    }

    void Changed()
    {
        SaveData();
        EventGlobal.DispatchEvent(EventEnum.UpdateHomeStar);
    }
}
