namespace Tumbletray.Game;

public enum AreaRewardState { AreaRewardState_NONE, AreaRewardState_FINSHED, AreaRewardState_REWARDED }

/// <summary>The area that is being built.</summary>
public class AreaData
{
    public int curArea { get; set; }
    /// <summary>Steps built in the area.</summary>
    public int curProcess { get; set; }
    public AreaRewardState rewardState { get; set; }
}

/// <summary>
/// The areas, from the days before the homes: a shop sells their steps one by one. Nothing leads a player there any more; testers
/// bring them into the hall, where they take the home's place until they send them away or the game ends.
/// </summary>
public sealed class AreaModel : BaseModel<AreaModel, AreaData>, IHomes, ITesterCommands
{
    /// <summary>The step count that the shop has shown last.</summary>
    public int displayProcess { get; private set; }

    /// <summary>They stand where the player's home usually does.</summary>
    public bool IsInHall { get; private set; }

    protected override AreaData NewRecord() => new() { curArea = 1 };

    public override void InitData()
    {
        base.InitData();
        ResetDisplay();
    }

    public void ResetDisplay() => displayProcess = Data.curProcess;

    /// <summary>Null until the tables are read.</summary>
    public AreasConfigDB? Area => AreasController.Instance.GetAreasConfigDB(Data.curArea);

    public IReadOnlyList<Area1DB> AreaSteps => AreasDetailController.Instance.GetAreaDetailByKey(Data.curArea) ?? [];

    public int Number => Data.curArea;

    public int Built => Data.curProcess;

    public int? Steps => Area?.UnlockNum;

    public int? NextPrice => Data.curProcess < AreaSteps.Count ? AreaSteps[Data.curProcess].Cost : null;

    public bool HasBox => Data.rewardState == AreaRewardState.AreaRewardState_FINSHED;

    public bool IsAreaFinishedArea() => Data.curArea == HomeModel.LastHome;

    public bool IsProcessComplete() => Steps is not { } steps || Data.curProcess >= steps;

    /// <summary>Only for the next step: that the next area waits is no reason here.</summary>
    public bool IsCanShowRedDot() => NextPrice is { } price && UserModel.Instance.IsEnough(price, RewardType.RewardType_Star);

    /// <summary>Pays for the next step and builds it, if there are enough stars. The counter above is told by who shows them fly.</summary>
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

    /// <summary>Brings the areas into the hall.</summary>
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

    /// <summary>Whatever sells steps would go on to build them, and now in another room.</summary>
    static void ClearHall() => UIManager.Instance.CloseAll(UILayer.Dialog);

    /// <summary>As soon as the room is there that it sells things for.</summary>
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
