namespace Tumbletray.Game;

public enum HomeRewardState { HomRewardState_NONE, HomRewardState_FINSHED, HomRewardState_REWARDED }

/// <summary>The home that is being furnished.</summary>
public class HomeData
{
    public int CurHomeId { get; set; }
    public int CurHomeLv { get; set; }
    /// <summary>Steps built in the home.</summary>
    public int CurHomeProcess { get; set; }
    public HomeRewardState RewardState { get; set; }
}

/// <summary>
/// The player's home: stars build it step by step, the last step brings a chest, and then the next home waits. Paying, building
/// and what a full home has earned are one change; views only tell it.
/// </summary>
public sealed class HomeModel : BaseModel<HomeModel, HomeData>, IHomes, IHallSteps, ITesterCommands
{
    public const int LastHome = 6;

    static readonly string[] pictures = ["home_parlour", "home_kitchen", "home_attic", "home_garden", "home_bakery", "home_lighthouse"];

    protected override HomeData NewRecord() => new() { CurHomeId = HomeContoller.FirstHome, CurHomeLv = 1 };

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.Area, static () => IHomes.InHall.IsCanShowRedDot());
    }

    /// <summary>By the home's number, 1 to 6.</summary>
    public static string PictureOf(int home) => pictures[home - 1];

    /// <summary>Null while the home is on its way.</summary>
    public HomeConfigDB? Home => HomeContoller.Instance.GetHomeConfigDBById(Data.CurHomeId);

    IReadOnlyList<HomesDB> Steps => HomeContoller.Instance.GetAreaDetailByKey(Data.CurHomeId) ?? [];

    /// <summary>Stars for the next step; null when there is none or the home is on its way.</summary>
    public int? NextPrice => Data.CurHomeProcess < Steps.Count ? Steps[Data.CurHomeProcess].Cost[0] : null;

    public string GetPath() => Home?.FileName ?? "";

    /// <summary>It is the last one, built or not.</summary>
    public bool IsAreaFinishedArea() => Data.CurHomeLv == LastHome;

    /// <summary>All steps are built. Who asks for a home that is on its way hears the same.</summary>
    public bool IsProcessComplete() => Home is not { } home || Data.CurHomeProcess >= home.UnlockStarNum;

    /// <summary>The player can build, or move on.</summary>
    public bool IsCanShowRedDot()
    {
        if (Steps.Count == 0 || IsAreaFinishedArea() && IsProcessComplete()) return false;
        return NextPrice is not { } price || UserModel.Instance.IsEnough(price, RewardType.RewardType_Star);
    }

    public HomeRewardState GetAreaRewardState() => Data.RewardState;

    int IHomes.Number => Data.CurHomeLv;

    int IHomes.Built => Data.CurHomeProcess;

    int? IHomes.Steps => Home?.UnlockStarNum;

    bool IHomes.HasBox => Data.RewardState == HomeRewardState.HomRewardState_FINSHED;

    string IHomes.PictureOf(int number) => PictureOf(number);

    string? IHomes.NameOf(int number) => HomeContoller.Instance.GetHomeConfigDBByLevel(number)?.HomeName;

    void IHomes.LoadTables(Action ready) => AreaManger.Instance.LoadTables(ready);

    void IHomes.Load(int number, Action<Home> come) => AreaManger.Instance.Load(number, come);

    void IHomes.OpenShop() => UIAreUpLvView.OnShow();

    /// <summary>Pays for the next step and builds it, if there are enough stars.</summary>
    public bool TryBuild()
    {
        if (NextPrice is not { } price) return false;
        if (!UserModel.Instance.OnTryCostCurrency(price, RewardType.RewardType_Star, ResChangeType.AreaUnlocked)) return false;
        Data.CurHomeProcess++;
        if (IsProcessComplete()) Data.RewardState = HomeRewardState.HomRewardState_FINSHED;
        Changed();
        Deeds.Tell(Deed.BuiltHome);
        return true;
    }

    /// <summary>Opens the chest of a complete home, once.</summary>
    public void OpenBox(Action? closed = null)
    {
        if (Data.RewardState != HomeRewardState.HomRewardState_FINSHED || Home is not { } home)
        {
            closed?.Invoke();
            return;
        }
        Data.RewardState = HomeRewardState.HomRewardState_REWARDED;
        Changed();
        UIRewardBoxView.OnShow(PropsClass.Pair(home.RewardsList, home.RewardsCount), ResChangeType.AreaFullBox, closed, pifu: 6);
    }

    /// <summary>Moves on to the next home when this one is complete and its chest is open.</summary>
    public bool NextArea()
    {
        if (IsAreaFinishedArea() || Home is null || !IsProcessComplete()) return false;
        if (Data.RewardState == HomeRewardState.HomRewardState_FINSHED) return false;
        MoveTo(Data.CurHomeLv + 1);
        return true;
    }

    void MoveTo(int home)
    {
        Data.CurHomeLv = Math.Clamp(home, 1, LastHome);
        Data.CurHomeId = HomeContoller.FirstHome + Data.CurHomeLv - 1;
        Data.CurHomeProcess = 0;
        Changed();
    }

    void Changed()
    {
        SaveData();
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.Area);
        EventGlobal.DispatchEvent(EventEnum.UpdateAreaLight);
    }

    /// <summary>The game was closed between the last step and its chest. What is in that has to be here when its turn comes.</summary>
    public void AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase != HallPhase.Earned || Data.RewardState != HomeRewardState.HomRewardState_FINSHED) return;
        AreaManger.Instance.LoadTables(static () => { });
        queue.push(next => OpenBox(next));
    }

    public IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Next home", () => MoveTo(Data.CurHomeLv + 1)),
        new("Last home", () => MoveTo(Data.CurHomeLv - 1)),
        new("Build all but one step", () =>
        {
            Data.CurHomeProcess = Math.Max(Steps.Count - 1, 0);
            Changed();
        }),
    ];
}
