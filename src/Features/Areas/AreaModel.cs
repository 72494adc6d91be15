namespace Tumbletray.Game;

/// <summary>The state of the area's chest: not earned yet, ready to be opened, or opened.</summary>
public enum AreaRewardState { AreaRewardState_NONE, AreaRewardState_FINSHED, AreaRewardState_REWARDED }

/// <summary>The saved state of the older areas.</summary>
public class AreaData
{
    /// <summary>The area's number, from 1.</summary>
    public int curArea { get; set; }
    /// <summary>The number of steps built in the area.</summary>
    public int curProcess { get; set; }
    public AreaRewardState rewardState { get; set; }
}

/// <summary>
/// The older areas from before the homes, whose steps are sold one by one in a shop. Players can't reach them any more. Testers can show
/// them in the hall in place of the home, until they switch back or close the game.
/// </summary>
public sealed class AreaModel : BaseModel<AreaModel, AreaData>, IHomes, ITesterCommands
{
    /// <summary>The number of steps that the shop has shown last.</summary>
    public int displayProcess { get; private set; }

    public bool ReplacesPlayersHomes { get; private set; }

    protected override AreaData NewRecord() => new() { curArea = 1 };

    public override void InitData()
    {
        base.InitData();
        MarkStepsAsShown();
    }

    /// <summary>Called when the shop has shown all steps built so far.</summary>
    public void MarkStepsAsShown() => displayProcess = Data.curProcess;

    /// <summary>The area that is being built, as the table describes it; null until that is loaded.</summary>
    public AreasConfigDB? AreaConfig => AreasController.Instance.GetAreasConfigDB(Data.curArea);

    public IReadOnlyList<Area1DB> AreaSteps => AreasDetailController.Instance.GetAreaDetailByKey(Data.curArea) ?? [];

    public int CurrentNumber => Data.curArea;

    public int BuiltSteps => Data.curProcess;

    public int? StepCount => AreaConfig?.UnlockNum;

    public int? NextPrice => Data.curProcess < AreaSteps.Count ? AreaSteps[Data.curProcess].Cost : null;

    public bool HasUnopenedChest => Data.rewardState == AreaRewardState.AreaRewardState_FINSHED;

    /// <summary>Whether this is the last area, finished or not. There are as many areas as homes.</summary>
    public bool IsLastHome => Data.curArea == HomeModel.LastHome;

    public bool IsHomeBuilt() => StepCount is not { } steps || Data.curProcess >= steps;

    /// <summary>Whether there are enough stars for the next step. A complete area shows no red dot, unlike the player's own homes.</summary>
    public bool CanBuild() => NextPrice is { } price && UserModel.Instance.IsEnough(price, ItemType.Star);

    /// <summary>
    /// Pays for the next step and builds it, if there are enough stars. The star counter is updated by the view that lets the stars fly.
    /// </summary>
    public bool TryBuild()
    {
        if (NextPrice is not { } price) return false;
        if (!UserModel.Instance.TryPay(price, ItemType.Star, ChangeReason.AreaUnlocked, updatesCounters: false)) return false;
        Data.curProcess++;
        if (IsHomeBuilt()) Data.rewardState = AreaRewardState.AreaRewardState_FINSHED;
        SaveAndNotify();
        PlayerActions.Report(PlayerAction.BuiltHomeStep);
        return true;
    }

    public void OpenChest(Action? onClosed = null)
    {
        if (!HasUnopenedChest || AreaConfig is not { } area)
        {
            onClosed?.Invoke();
            return;
        }
        Data.rewardState = AreaRewardState.AreaRewardState_REWARDED;
        SaveAndNotify();
        var rewards = ItemAmount.Pair(area.RewardsList, area.RewardsCount);
        UIRewardBoxView.OnShow(rewards, ChangeReason.AreaFullBox, onClosed, chest: UIRewardBoxView.ChestNumberOf("chest_red"));
    }

    public bool TryMoveToNextHome()
    {
        if (IsLastHome || AreaConfig is null || !IsHomeBuilt() || HasUnopenedChest) return false;
        MoveTo(Data.curArea + 1);
        return true;
    }

    void MoveTo(int area)
    {
        Data.curArea = Math.Clamp(area, 1, HomeModel.LastHome);
        Data.curProcess = 0;
        MarkStepsAsShown();
        SaveAndNotify();
    }

    void SaveAndNotify()
    {
        SaveData();
        NotifyHall();
    }

    static void NotifyHall()
    {
        GameController.Instance.RedDots.UpdateDot(RedDotType.Area);
        EventGlobal.DispatchEvent(EventEnum.UpdateAreaLight);
    }

    public string PictureOf(int number) => AreasController.Instance.GetAreasConfigDB(number)?.Area2Name ?? "house";

    public string? NameOf(int number) => AreasController.Instance.GetAreasConfigDB(number)?.AreaName;

    public void LoadTables(Action onLoaded)
    {
        if (AreaSteps.Count > 0) onLoaded();
        else AreasController.Instance.LoadAreasConfigs(() => AreasDetailController.Instance.LoadAreasDetailConfigs(onLoaded));
    }

    public void Load(int number, Action<Home> onLoaded)
    {
        if (AreasController.Instance.GetAreasConfigDB(number) is { } area) HomeLoader.Instance.LoadArea(area.FileName, onLoaded);
    }

    public void ShowNextStep() => UIAreasShop.OnShow();

    /// <summary>Shows the areas in the hall.</summary>
    internal void ShowAreas(Action? onShown = null) => LoadTables(() =>
    {
        CloseDialogs();
        ReplacesPlayersHomes = true;
        NotifyHall();
        onShown?.Invoke();
    });

    void HideAreas()
    {
        CloseDialogs();
        ReplacesPlayersHomes = false;
        NotifyHall();
        UITesterPanel.OnClose();
    }

    /// <summary>Closes all dialogs, because an open shop would go on to build in the wrong place.</summary>
    static void CloseDialogs() => UIManager.Instance.CloseAll(UILayer.Dialog);

    /// <summary>Opens the shop as soon as its area is loaded.</summary>
    static IEnumerator<Wait> OpenShopWhenLoaded()
    {
        UITesterPanel.OnClose();
        if (!GameController.Instance.IsInHall)
        {
            UIToast.OnShow("Please do it in the hall");
            yield break;
        }
        var scenery = UIHallView.Instance!.Scenery;
        scenery.Preload();
        yield return Wait.Until(() => !scenery.IsLoading);
        HomeButton.Open();
    }

    public IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Show the older areas in the hall", () => ShowAreas(UITesterPanel.OnClose)) { Picture = "house" },
        new("Open their shop", () => ShowAreas(static () => GameController.Instance.Run(OpenShopWhenLoaded()))) { Picture = "star" },
        new("Next area", () => ShowAreas(() => MoveTo(Data.curArea + 1))),
        new("Last area", () => ShowAreas(() => MoveTo(Data.curArea - 1))),
        new("Build all but one step", () => ShowAreas(() =>
        {
            Data.curProcess = Math.Max(AreaSteps.Count - 1, 0);
            MarkStepsAsShown();
            SaveAndNotify();
        })),
        new("Back to the player's home", HideAreas),
    ];

    [Obsolete("Use MarkStepsAsShown")] public void ResetDisplay() => MarkStepsAsShown();
    [Obsolete("Use TryMoveToNextHome")] public bool NextArea() => TryMoveToNextHome();
    [Obsolete("Use IsLastHome")] public bool IsAreaFinishedArea() => IsLastHome;
    [Obsolete("Use IsHomeBuilt")] public bool IsProcessComplete() => IsHomeBuilt();
    [Obsolete("Use CanBuild")] public bool IsCanShowRedDot() => CanBuild();
}
