namespace Tumbletray.Game;

/// <summary>The saved state of the rocket, which is charged by won levels.</summary>
public class SuperRocketData
{
    /// <summary>Whether the player has seen the launch that the current streak has earned.</summary>
    public bool IsShowResult { get; set; }
    /// <summary>The number of levels won in a row, up to ten.</summary>
    public int WinTime { get; set; }
    /// <summary>Whether wins count, which begins before the player sees the introduction.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsUnFirst { get; set; }
}

/// <summary>
/// An event in which ten levels won in a row launch a rocket. While the streak lasts, the lightning booster is free and strikes twice as
/// many objects.
/// </summary>
public sealed class SuperRocketModel : LiveEvent<SuperRocketModel, SuperRocketData>,
    IHallButton, ILevelObserver, ISuperLightning, IStake, ITesterCommands
{
    internal const string RocketPicture = "rocket", SuperRocket = "ID30312";

    /// <summary>The number of wins that launch the rocket.</summary>
    public const int MaxProNum = Launchpad.ChargeCount;

    readonly Streak streak = new(load: static () => Instance.Data.WinTime, save: static wins => Instance.Data.WinTime = wins, maximum: MaxProNum);

    /// <summary>
    /// True if the rocket has selected the lightning booster for the player, false if the player had already done so. Null while the rocket
    /// isn't flying, and after a restart: no selected booster is saved. The player can select it again, and otherwise the next win does so.
    /// </summary>
    bool? hasSelectedLightning;

    public override ScheduleNode Node => ScheduleNode.ps_superRocket;

    protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    public override bool IsShownInHall() => IsOpen && Data.IsUnLock;

    /// <summary>Whether the rocket is flying. During a level, the streak before the level counts.</summary>
    public bool IsFlying => IsShownInHall() && Math.Max(Data.WinTime, streak.LengthBeforeLevel) >= MaxProNum;

    bool ISuperLightning.IsLightningSuper => IsFlying;

    /// <summary>
    /// Deselects the free lightning booster as soon as the event ends. <see cref="QueueResult"/> would be too late, because it is only called
    /// on the next visit to the hall.
    /// </summary>
    private protected override void OnFirstUse() => EventGlobal.AddEvent(EventGlobal.EverySecond, _ =>
    {
        if (hasSelectedLightning is not null && !IsShownInHall()) DeselectFreeLightning();
    });

    void ClearStreak()
    {
        DeselectFreeLightning();
        Data.IsShowResult = false;
        streak.Reset();
        SaveData();
    }

    void ILevelObserver.LevelStarted()
    {
        if (!IsShownInHall()) return;
        streak.Start();
        SaveData();
    }

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        if (!IsShownInHall()) return [];
        bool isCharging = streak.LengthBeforeLevel < MaxProNum;
        // The next full streak is celebrated again.
        if (isCharging) Data.IsShowResult = false;
        int wins = streak.Win();
        SaveData();
        if (wins >= MaxProNum) SelectFreeLightning();
        if (!isCharging) return [];
        AddFlight(RocketPicture, count: 1, HallPlace.SuperRocket);
        return [new(RocketPicture, $"{wins}/{MaxProNum}")];
    }

    void ILevelObserver.LevelGivenUp()
    {
        if (!IsShownInHall()) return;
        DeselectFreeLightning();
        // Starting the level has already set the saved streak to 0, but IsFlying also looks at the streak before the level.
        streak.Reset();
    }

    /// <summary>Selects the free lightning booster for the player, once. The player can deselect it.</summary>
    void SelectFreeLightning()
    {
        if (hasSelectedLightning is not null) return;
        hasSelectedLightning = !BoosterModel.Instance.WasChosen(Booster.Lightning, isFree: true);
        BoosterModel.Instance.RememberChoice(Booster.Lightning);
    }

    /// <summary>
    /// Deselects the lightning booster if the rocket selected it. Without the rocket, it would cost the player one.
    /// </summary>
    void DeselectFreeLightning()
    {
        if (hasSelectedLightning == true) BoosterModel.Instance.ForgetChoice(Booster.Lightning);
        hasSelectedLightning = null;
    }

    IEnumerable<Stake> IStake.CurrentStakes()
    {
        int wins = streak.LengthBeforeLevel;
        return IsShownInHall() && wins > 0 ? [new(RocketPicture, $"{wins}/{MaxProNum}")] : [];
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 60, RocketPicture, static () => UISuperRocketStartView.OnShow())
    {
        SceneryToPreload = "rocket",
        IsShown = IsShownInHall,
        SecondsLeft = () => ScheduledSecondsLeft,
        Progress = () => (Data.WinTime, MaxProNum),
        IsGlowing = () => IsFlying,
        FlightTargets = [HallPlace.SuperRocket],
    };

    public override void QueueIntroduction(AsyncQueue queue)
    {
        // Wins count from here on, even if the introduction has to wait.
        if (this.Join())
        {
            Data.IsUnLock = true;
            ClearStreak();
        }
        queue.Add(next =>
        {
            this.MarkAsIntroduced();
            UISuperRocketStartView.OnShow(next);
        });
    }

    /// <summary>Celebrates each full streak once.</summary>
    public override void QueueRewards(AsyncQueue queue)
    {
        if (IsShownInHall() && Data is { IsShowResult: false, WinTime: >= MaxProNum }) queue.Add(next =>
        {
            Data.IsShowResult = true;
            SaveData();
            UISuperRocketStartView.OnShow(next, playsLaunch: true);
        });
    }

    public override void QueueResult(AsyncQueue queue)
    {
        Data.IsUnLock = false;
        Data.IsUnFirst = false;
        ClearStreak();
    }

    public override void FillWithSampleProgress()
    {
        Data.IsUnLock = true;
        Data.WinTime = MaxProNum;
        Data.IsShowResult = true;
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win levels", defaultNumber: 4, levels =>
        {
            Data.WinTime = Math.Min(Data.WinTime + levels, MaxProNum);
            if (IsFlying) SelectFreeLightning();
            SaveData();
            UISuperRocketStartView.OnShow(playsLaunch: IsFlying);
        }) { Picture = RocketPicture },
        new("Lose the streak", ClearStreak),
    ];

    [Obsolete("Use ClearStreak")] public void RefData() => ClearStreak();
}
