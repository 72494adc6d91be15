using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The state of the home's chest: not earned yet, ready to be opened, or opened.</summary>
public enum HomeRewardState { HomRewardState_NONE, HomRewardState_FINSHED, HomRewardState_REWARDED }

/// <summary>The saved state of the home that is being furnished.</summary>
public class HomeData
{
    public int CurHomeId { get; set; }
    public int CurHomeLv { get; set; }
    /// <summary>The home's number, from 1 to <see cref="HomeModel.LastHome"/>.</summary>
    [JsonIgnore] public int HomeNumber { get => CurHomeLv; set => CurHomeLv = value; }
    public int CurHomeProcess { get; set; }
    /// <summary>The number of steps built in the home.</summary>
    [JsonIgnore] public int BuiltSteps { get => CurHomeProcess; set => CurHomeProcess = value; }
    public HomeRewardState RewardState { get; set; }
}

/// <summary>
/// The player's home. Stars pay for it step by step, the last step brings a chest, and then the next home follows. A payment is saved
/// together with what it builds and earns; views only show it afterwards.
/// </summary>
public sealed class HomeModel : BaseModel<HomeModel, HomeData>, IHomes, IHallSteps, ITesterCommands
{
    public const int LastHome = 6;

    static readonly string[] pictures = ["home_parlour", "home_kitchen", "home_attic", "home_garden", "home_bakery", "home_lighthouse"];

    protected override HomeData NewRecord() => new() { CurHomeId = HomeTables.FirstHomeId, HomeNumber = 1 };

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.RedDots.Register(RedDotType.Area, static () => IHomes.Current.CanBuild());
    }

    /// <summary>Returns the name of a home's picture.</summary>
    public static string PictureOf(int number) => pictures[number - 1];

    /// <summary>The player's home, as the table describes it; null while that is loading.</summary>
    public HomeConfigDB? HomeConfig => HomeTables.Instance.FindHome(Data.CurHomeId);

    IReadOnlyList<HomesDB> Steps => HomeTables.Instance.GetSteps(Data.CurHomeId) ?? [];

    /// <summary>The price of the next step in stars; null if there is none or the table is loading.</summary>
    // Steps of a permanent home are built in a single stage, so they have one price.
    public int? NextPrice => Data.BuiltSteps < Steps.Count ? Steps[Data.BuiltSteps].Cost[0] : null;

    public string GetPath() => HomeConfig?.FileName ?? "";

    /// <summary>Whether this is the last home, finished or not.</summary>
    public bool IsLastHome => Data.HomeNumber == LastHome;

    /// <summary>Whether all steps are built. Also true while the home's table is loading.</summary>
    public bool IsHomeBuilt() => HomeConfig is not { } home || Data.BuiltSteps >= home.StepCount;

    /// <summary>Whether the player can build something or move on to the next home.</summary>
    public bool CanBuild()
    {
        if (Steps.Count == 0 || IsLastHome && IsHomeBuilt()) return false;
        // Without a next step, the home is complete, and the player can move on.
        return NextPrice is not { } price || UserModel.Instance.IsEnough(price, ItemType.Star);
    }

    public HomeRewardState GetAreaRewardState() => Data.RewardState;

    int IHomes.CurrentNumber => Data.HomeNumber;

    int IHomes.BuiltSteps => Data.BuiltSteps;

    int? IHomes.StepCount => HomeConfig?.StepCount;

    public bool HasUnopenedChest => Data.RewardState == HomeRewardState.HomRewardState_FINSHED;

    string IHomes.PictureOf(int number) => PictureOf(number);

    string? IHomes.NameOf(int number) => HomeTables.Instance.FindHomeByNumber(number)?.HomeName;

    void IHomes.LoadTables(Action onLoaded) => HomeLoader.Instance.LoadTables(onLoaded);

    void IHomes.Load(int number, Action<Home> onLoaded) => HomeLoader.Instance.Load(number, onLoaded);

    void IHomes.ShowNextStep() => UIBuildHomeView.OnShow();

    /// <summary>Pays for the next step and builds it, if there are enough stars.</summary>
    public bool TryBuild()
    {
        if (NextPrice is not { } price) return false;
        if (!UserModel.Instance.TryPay(price, ItemType.Star, ChangeReason.AreaUnlocked)) return false;
        Data.BuiltSteps++;
        if (IsHomeBuilt()) Data.RewardState = HomeRewardState.HomRewardState_FINSHED;
        SaveAndNotify();
        PlayerActions.Report(PlayerAction.BuiltHomeStep);
        return true;
    }

    /// <summary>Opens the chest of a complete home, which works once.</summary>
    public void OpenChest(Action? onClosed = null)
    {
        if (!HasUnopenedChest || HomeConfig is not { } home)
        {
            onClosed?.Invoke();
            return;
        }
        Data.RewardState = HomeRewardState.HomRewardState_REWARDED;
        SaveAndNotify();
        var rewards = ItemAmount.Pair(home.RewardsList, home.RewardsCount);
        UIRewardBoxView.OnShow(rewards, ChangeReason.AreaFullBox, onClosed, chest: UIRewardBoxView.ChestNumberOf("chest_red"));
    }

    /// <summary>Moves on to the next home if this one is complete and its chest is open.</summary>
    public bool TryMoveToNextHome()
    {
        if (IsLastHome || HomeConfig is null || !IsHomeBuilt()) return false;
        if (HasUnopenedChest) return false;
        MoveTo(Data.HomeNumber + 1);
        return true;
    }

    void MoveTo(int number)
    {
        Data.HomeNumber = Math.Clamp(number, 1, LastHome);
        Data.CurHomeId = HomeTables.IdOf(Data.HomeNumber);
        Data.BuiltSteps = 0;
        SaveAndNotify();
    }

    void SaveAndNotify()
    {
        SaveData();
        GameController.Instance.RedDots.UpdateDot(RedDotType.Area);
        EventGlobal.DispatchEvent(EventEnum.UpdateAreaLight);
    }

    /// <summary>
    /// Queues the chest of a complete home if the game was closed before the chest was opened. Starts loading the tables now, because they
    /// contain its rewards.
    /// </summary>
    public void AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase != HallPhase.Rewards || !HasUnopenedChest) return;
        HomeLoader.Instance.LoadTables(static () => { });
        queue.Add(next => OpenChest(next));
    }

    public IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Next home", () => MoveTo(Data.HomeNumber + 1)),
        new("Previous home", () => MoveTo(Data.HomeNumber - 1)),
        new("Build all but one step", () =>
        {
            Data.BuiltSteps = Math.Max(Steps.Count - 1, 0);
            SaveAndNotify();
        }),
    ];

    [Obsolete("Use TryMoveToNextHome")] public bool NextArea() => TryMoveToNextHome();
    [Obsolete("Use IsLastHome")] public bool IsAreaFinishedArea() => IsLastHome;
    [Obsolete("Use IsHomeBuilt")] public bool IsProcessComplete() => IsHomeBuilt();
    [Obsolete("Use CanBuild")] public bool IsCanShowRedDot() => CanBuild();
}
