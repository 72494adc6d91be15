namespace Tumbletray.Game;

/// <summary>How a makeover shows in the hall and in levels.</summary>
public sealed partial class HomeClothModel : IHallSteps, IHallButton, IHallFlight, ILevelFinds, ILevelFollower, ITesterCommands
{
    const KXCOPSNode Node = KXCOPSNode.ps_buildingEvent;

    /// <summary>Time ran out; the second one also says that what was won stays the player's.</summary>
    internal const string MissedId = "ID31817", MissedWithPrizesId = "ID31816";

    const int PromisedLv = 3, AheadLv = 4, StarsInLevel = 3;

    /// <summary>Stars that have not yet been seen flying to the hall's button.</summary>
    int brought;

    /// <summary>The text for a player who hasn't heard yet that time ran out in the middle of one.</summary>
    string? missed;

    /// <summary>The player sees what is to come.</summary>
    public bool IsPromised => !Data.IsUnLock && UserModel.Instance.CurLevel is >= PromisedLv and < UnlockLv && PreLoadData() is not null;

    /// <summary>Something can be built, or the next home waits.</summary>
    public bool IsShowRedDot() => Waiting > 0;

    int Waiting => !Data.IsUnLock || IsComplete ? 0 : IsProcessComplete() ? 1 : Choices.Count(part => PriceOf(part) <= Data.CurStars);

    /// <summary>Whoever sees the hall will want to see the makeover: fetches the home in work, or the first to come, and then the next.</summary>
    internal void LoadAhead()
    {
        if (UserModel.Instance.CurLevel < AheadLv || Data.IsUnLock && IsComplete || Acitity is not { } acitity) return;
        int place = Data.IsUnLock ? Data.CurHomeClothLv : 1;
        bool isHere = HomeClothManger.Instance.LoadAhead(acitity.HomeIds[place - 1]);
        if (isHere && Data.IsUnLock && place < acitity.HomeIds.Length) HomeClothManger.Instance.LoadAhead(acitity.HomeIds[place]);
    }

    /// <summary>How much of the home in work has come, while it is on its way.</summary>
    float? Arriving => Data.IsUnLock ? HomeClothManger.Instance.ProgressOf(Data.CurHomeId) : null;

    HallButton IHallButton.HallButton => new(HallSide.Right, 20, "paintroller", Open)
    {
        IsShown = () => IsPromised || Data.IsUnLock && !IsComplete, IsLocked = () => IsPromised,
        SecondsLeft = () => SecondsLeft,
        Call = () => IsPromised ? I18N.Format("ID30007", UnlockLv) : IsProcessComplete() ? I18N.GetText("ID425") : null,
        Progress = () => Data.IsUnLock
            ? (Data.CurHomeProcess, Home!.UnlockStarNum)
            : (0, Tables.GetHomeConfig(Acitity?.HomeIds[0] ?? 0)?.UnlockStarNum ?? 1),
        Waiting = () => Waiting, Lands = [PosType.HomeClothStarJump],
        Arriving = () => Arriving,
    };

    void Open()
    {
        if (Arriving is not null) UITipView.OnShow(I18N.GetText("ID1003"));
        else if (Data.IsUnFirst) UIHomeClothView.OnShow();
        else
        {
            Start();
            UIHomeClothStartView.OnShow();
        }
    }

    /// <summary>The player takes part from now on.</summary>
    internal void Start()
    {
        if (!Data.IsUnLock || Data.IsUnFirst) return;
        VanteoSdkManager.Instance.ChangeActivityStatus(Node);
        SetStart(true);
    }

    /// <summary>For pictures of the hall and tests: it runs, and the player knows it.</summary>
    internal void SkipStart()
    {
        RefreshData();
        SetStart(true);
    }

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (UserModel.Instance.CurLevel < UnlockLv) return;
        // One that ends now is followed by the next at the next visit.
        if (phase == HallPhase.Running && Data.IsUnLock && SecondsLeft < 1)
        {
            missed = !IsRunning ? null : Data.AcitityRewardStateList.Exists(static reward => reward.IsRecived) ? MissedWithPrizesId : MissedId;
            ResultAcitity();
        }
        if (phase == HallPhase.Last) queue.push(next =>
        {
            // Once the next one has begun it would be mistaken for that.
            if (TakeMissed() is { } textId && !Data.IsUnLock) UITipView.OnShow(I18N.GetText(textId));
            next();
        });
        if (phase != HallPhase.Opened) return;
        if (!Data.IsUnLock && VanteoSdkManager.Instance.IsExsitGet(Node)) RefreshData();
        if (!Data.IsUnLock || Data.IsUnFirst || SecondsLeft < 1) return;
        queue.push(next =>
        {
            if (Arriving is not null)
            {
                next();
                return;
            }
            Start();
            UIHomeClothStartView.OnShow(next);
        });
    }

    /// <summary>The text that there is to say about the last one, or null. Who asks says it.</summary>
    internal string? TakeMissed()
    {
        string? news = missed;
        missed = null;
        return news;
    }

    /// <summary>None once they would come too late.</summary>
    IEnumerable<LevelFind> ILevelFinds.Finds() => IsRunning && SecondsLeft > 0 ? [new(CollectType.CollectType_HomeStar, "buildstar", StarsInLevel)] : [];

    /// <summary>Stars of lost levels are lost with them.</summary>
    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        int stars = IsRunning ? LevelGameContoller.Instance.CollectMgr.CollectItemNum(CollectType.CollectType_HomeStar) : 0;
        if (stars == 0) return [];
        brought += stars;
        OnAddHomeClothStars(stars);
        return [new("buildstar", $"+{stars}")];
    }

    HallFlight? IHallFlight.TakeFlight()
    {
        int stars = brought;
        brought = 0;
        return stars > 0 && Data.IsUnLock ? new("buildstar", stars, PosType.HomeClothStarJump) : null;
    }

    /// <summary>As if nothing had been built there yet.</summary>
    void GoBack()
    {
        if (Data.CurHomeClothLv < 2) return;
        EnterHome(Data.CurHomeClothLv - 1);
        Data.CurHomeProcess = 0;
        Data.CurProcess = Data.LastHomeProcess -= Home!.UnlockStarNum;
        foreach (var reward in Data.AcitityRewardStateList) reward.IsRecived &= reward.Step <= Data.CurProcess;
        Changed();
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Next makeover", () =>
        {
            if (Data.IsUnLock) ResultAcitity();
            RefreshData();
        }),
        new("100 stars", () => OnAddHomeClothStars(100)),
        new("The testers' own makeover", () =>
        {
            if (Data.IsUnLock) ResultAcitity();
            Begin("Text_001");
            Data.ResultTime = GameTime.Seconds + Day;
            SetStart(true);
        }),
        new("Back to the home before", GoBack),
        new("Complete the home", () =>
        {
            while (Data.IsUnLock && Choices.Any())
            {
                Data.CurStars += PriceOf(Choices.First());
                TryCreatHomeCloth(Choices.First());
            }
        }),
    ];
}
