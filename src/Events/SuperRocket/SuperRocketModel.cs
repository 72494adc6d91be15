namespace Tumbletray.Game;

/// <summary>The saved state of the rocket, which is charged by won levels.</summary>
public class SuperRocketData
{
    public bool IsShowResult { get; set; }
    /// <summary>The number of levels won in a row, up to ten.</summary>
    public int WinTime { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }
}

/// <summary>
/// An event in which ten levels won in a row launch a rocket. While the streak lasts, the lightning booster is free and strikes twice as
/// many things.
/// </summary>
public sealed class SuperRocketModel : LiveEvent<SuperRocketModel, SuperRocketData>,
    IHallButton, ILevelFollower, ILevelGifts, IStake, ITesterCommands
{
    internal const string Rocket = "rocket", Title = "ID30312";

    const LevelItemType Lightning = LevelItemType.LevelItemType_Flash;

    /// <summary>The number of wins that launch the rocket.</summary>
    public const int MaxProNum = 10;

    readonly Streak streak = new(static () => Instance.Data.WinTime, static wins => Instance.Data.WinTime = wins, MaxProNum);

    /// <summary>
    /// Whether the rocket has selected the lightning booster, because the player hadn't done so. Null while the rocket isn't flying.
    /// </summary>
    bool? isAddition;

    public override KXCOPSNode Node => KXCOPSNode.ps_superRocket;

    protected override bool IsMet { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    public override bool IsShowIcon() => base.IsShowIcon() && Data.IsUnLock;

    /// <summary>Whether the rocket is flying. During a level, the streak before the level counts.</summary>
    public bool IsFlying => IsShowIcon() && Math.Max(Data.WinTime, streak.AtStake) >= MaxProNum;

    bool ILevelGifts.IsSuperLightning => IsFlying;

    /// <summary>
    /// Deselects the free lightning booster as soon as the event ends. <see cref="Ended"/> would be too late, because it is only called on
    /// the next visit to the hall.
    /// </summary>
    private protected override void Begin() => EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ =>
    {
        if (isAddition is not null && !IsShowIcon()) Land();
    });

    /// <summary>Starts a new round without a streak.</summary>
    public void RefData()
    {
        Land();
        Data.IsShowResult = false;
        streak.Forget();
        SaveData();
    }

    void ILevelFollower.LevelStarted()
    {
        if (!IsShowIcon()) return;
        streak.Start();
        SaveData();
    }

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        if (!IsShowIcon()) return [];
        bool isCharging = streak.AtStake < MaxProNum;
        // The next full streak is celebrated again.
        if (isCharging) Data.IsShowResult = false;
        int wins = streak.Win();
        SaveData();
        if (wins >= MaxProNum) TakeOff();
        if (!isCharging) return [];
        Bring(Rocket, 1, PosType.SuperRocket);
        return [new(Rocket, $"{wins}/{MaxProNum}")];
    }

    void ILevelFollower.LevelLost()
    {
        if (!IsShowIcon()) return;
        Land();
        streak.Forget();
    }

    /// <summary>Selects the free lightning booster for the player, once. The player can deselect it.</summary>
    void TakeOff()
    {
        if (isAddition is not null) return;
        isAddition = !LevelItemModel.Instance.IsSeletd(Lightning, isSuper: true);
        LevelItemModel.Instance.SeledItem(Lightning);
    }

    /// <summary>
    /// Deselects the lightning booster, unless the player had selected it already. Otherwise the player would have to pay for it.
    /// </summary>
    void Land()
    {
        if (isAddition == true) LevelItemModel.Instance.RemoveSeledItem(Lightning);
        isAddition = null;
    }

    IEnumerable<Stake> IStake.AtStake() => IsShowIcon() && streak.AtStake > 0 ? [new(Rocket, $"{streak.AtStake}/{MaxProNum}")] : [];

    HallButton IHallButton.HallButton => new(HallSide.Right, 60, Rocket, static () => UISuperRocketStartView.OnShow())
    {
        Opens = "rocket",
        IsShown = IsShowIcon,
        SecondsLeft = () => SecondsLeft,
        Progress = () => (Data.WinTime, MaxProNum),
        IsReady = () => IsFlying,
        Lands = [PosType.SuperRocket],
    };

    public override void Opened(AsyncQueue queue)
    {
        if (this.Join())
        {
            Data.IsUnLock = true;
            RefData();
        }
        queue.push(next =>
        {
            this.Meet();
            UISuperRocketStartView.OnShow(next);
        });
    }

    /// <summary>Celebrates each full streak once.</summary>
    public override void Earned(AsyncQueue queue)
    {
        if (IsShowIcon() && Data is { IsShowResult: false, WinTime: >= MaxProNum }) queue.push(next =>
        {
            Data.IsShowResult = true;
            SaveData();
            UISuperRocketStartView.OnShow(next, isStart: true);
        });
    }

    public override void Ended(AsyncQueue queue)
    {
        (Data.IsUnLock, Data.IsUnFirst) = (false, false);
        RefData();
    }

    public override void Pretend() => (Data.IsUnLock, Data.WinTime, Data.IsShowResult) = (true, MaxProNum, true);

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win levels", 4, levels =>
        {
            Data.WinTime = Math.Min(Data.WinTime + levels, MaxProNum);
            if (IsFlying) TakeOff();
            SaveData();
            UISuperRocketStartView.OnShow(isStart: IsFlying);
        }) { Thing = Rocket },
        new("Lose the streak", RefData),
    ];
}
