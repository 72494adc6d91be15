namespace Tumbletray.Game;

public enum AreaRewardState { AreaRewardState_NONE, AreaRewardState_FINSHED, AreaRewardState_REWARDED }

/// <summary>The saved state of the older areas.</summary>
public class AreaData
{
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

    /// <summary>Whether the hall shows the areas instead of the player's home.</summary>
    public bool IsInHall { get; private set; }

    protected override AreaData NewRecord() => new() { curArea = 1 };

    public override void InitData()
    {
        base.InitData();
        ResetDisplay();
    }

    public void ResetDisplay() => displayProcess = Data.curProcess;

    /// <summary>The area that is being built; null until the tables are loaded.</summary>
    public AreasConfigDB? Area => AreasController.Instance.GetAreasConfigDB(Data.curArea);

    public IReadOnlyList<Area1DB> AreaSteps => AreasDetailController.Instance.GetAreaDetailByKey(Data.curArea) ?? [];

    public int Number => Data.curArea;

    public int Built => Data.curProcess;

    public int? Steps => Area?.UnlockNum;

    public int? NextPrice => Data.curProcess < AreaSteps.Count ? AreaSteps[Data.curProcess].Cost : null;

    public bool HasBox => Data.rewardState == AreaRewardState.AreaRewardState_FINSHED;

    public bool IsAreaFinishedArea() => Data.curArea == HomeModel.LastHome;

    public bool IsProcessComplete() => Steps is not { } steps || Data.curProcess >= steps;

    /// <summary>Whether there are enough stars for the next step. Unlike with the homes, being able to move on doesn't count.</summary>
    public bool IsCanShowRedDot() => NextPrice is { } price && UserModel.Instance.IsEnough(price, RewardType.RewardType_Star);

    /// <summary>
    /// Pays for the next step and builds it, if there are enough stars. The counter is updated by the view that lets the stars fly.
    /// </summary>
    public bool TryBuild()
    {
        if (NextPrice is not { } price) return false;
        if (!UserModel.Instance.OnTryCostCurrency(price, RewardType.RewardType_Star, ResChangeType.AreaUnlocked, isUpdateUI: false)) return false;
        Data.curProcess++;
        if (IsProcessComplete()) Data.rewardState = AreaRewardState.AreaRewardState_FINSHED;
        Changed();
        Deeds.Tell(Deed.BuiltHome);
        return true;
    }

    public void OpenBox(Action? closed = null)
    {
        if (!HasBox || Area is not { } area)
        {
            closed?.Invoke();
            return;
        }
        Data.rewardState = AreaRewardState.AreaRewardState_REWARDED;
        Changed();
        UIRewardBoxView.OnShow(PropsClass.Pair(area.RewardsList, area.RewardsCount), ResChangeType.AreaFullBox, closed, pifu: 6);
    }

    public bool NextArea()
    {
        if (IsAreaFinishedArea() || Area is null || !IsProcessComplete() || HasBox) return false;
        MoveTo(Data.curArea + 1);
        return true;
    }

    void MoveTo(int area)
    {
        Data.curArea = Math.Clamp(area, 1, HomeModel.LastHome);
        Data.curProcess = 0;
        ResetDisplay();
        Changed();
    }

    void Changed()
    {
        SaveData();
        ShowInHall();
    }

    static void ShowInHall()
    {
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.Area);
        EventGlobal.DispatchEvent(EventEnum.UpdateAreaLight);
    }

    public string PictureOf(int number) => AreasController.Instance.GetAreasConfigDB(number)?.Area2Name ?? "house";

    public string? NameOf(int number) => AreasController.Instance.GetAreasConfigDB(number)?.AreaName;

    public void LoadTables(Action ready)
    {
        if (AreaSteps.Count > 0) ready();
        else AreasController.Instance.LoadAreasConfigs(() => AreasDetailController.Instance.LoadAreasDetailConfigs(ready));
    }

    public void Load(int number, Action<Home> come)
    {
        if (AreasController.Instance.GetAreasConfigDB(number) is { } area) AreaManger.Instance.LoadArea(area.FileName, come);
    }

    public void OpenShop() => UIAreasShop.OnShow();

    /// <summary>Shows the areas in the hall.</summary>
    internal void Enter(Action? ready = null) => LoadTables(() =>
    {
        ClearHall();
        IsInHall = true;
        ShowInHall();
        ready?.Invoke();
    });

    void Leave()
    {
        ClearHall();
        IsInHall = false;
        ShowInHall();
        UIGMView.OnClose();
    }

    /// <summary>Closes all dialogs, because an open shop would go on to build in the wrong place.</summary>
    static void ClearHall() => UIManager.Instance.CloseAll(UILayer.Dialog);

    /// <summary>Opens the shop as soon as its area is loaded.</summary>
    static IEnumerator<Wait> OpenSoon()
    {
        UIGMView.OnClose();
        if (GameController.Instance.GetGameState() != GameState.GameState_Hall)
        {
            UITipView.OnShow("Please do it in the hall");
            yield break;
        }
        var scenery = UIHallView.Instance!.Scenery;
        scenery.Fetch();
        yield return Wait.Until(() => !scenery.IsComing);
        HomeButton.Open();
    }

    public IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Show the older areas in the hall", () => Enter(UIGMView.OnClose)) { Thing = "house" },
        new("Open their shop", () => Enter(static () => GameController.Instance.Run(OpenSoon()))) { Thing = "star" },
        new("Next area", () => Enter(() => MoveTo(Data.curArea + 1))),
        new("Last area", () => Enter(() => MoveTo(Data.curArea - 1))),
        new("Build all but one step", () => Enter(() =>
        {
            Data.curProcess = Math.Max(AreaSteps.Count - 1, 0);
            ResetDisplay();
            Changed();
        })),
        new("Back to the player's home", Leave),
    ];
}
