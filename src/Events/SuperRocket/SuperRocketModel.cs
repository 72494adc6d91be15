namespace Tumbletray.Game;

/// <summary>A rocket that won levels charge.</summary>
public class SuperRocketData
{
    public bool IsShowResult { get; set; }
    /// <summary>Levels won for the rocket.</summary>
    public int WinTime { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }
}

/// <summary>
/// Ten levels won in a row start the rocket. For as long as the streak holds, lightning costs nothing and strikes twice as much.
/// </summary>
public sealed class SuperRocketModel : LiveEvent<SuperRocketModel, SuperRocketData>,
    IHallButton, ILevelFollower, ILevelGifts, IStake, ITesterCommands
{
    internal const string Rocket = "rocket", Title = "ID30312";

    const LevelItemType Lightning = LevelItemType.LevelItemType_Flash;

    /// <summary>Wins that it takes.</summary>
    public const int MaxProNum = 10;

    readonly Streak streak = new(static () => Instance.Data.WinTime, static wins => Instance.Data.WinTime = wins, MaxProNum);

    /// <summary>Lightning comes along because the rocket flies; whether the player hadn't chosen it anyway.</summary>
    bool? isAddition;

    public override KXCOPSNode Node => KXCOPSNode.ps_superRocket;

    protected override bool IsMet { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    public override bool IsShowIcon() => base.IsShowIcon() && Data.IsUnLock;

    /// <summary>It flies: in the hall by what was won last, in a level by what it began with.</summary>
    public bool IsFlying => IsShowIcon() && Math.Max(Data.WinTime, streak.AtStake) >= MaxProNum;

    bool ILevelGifts.IsSuperLightning => IsFlying;

    /// <summary>Takes back the lightning that was chosen for the player as soon as the event ends: <see cref="Ended"/> waits for the next visit.</summary>
    private protected override void Begin() => EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ =>
    {
        if (isAddition is not null && !IsShowIcon()) Land();
    });

    /// <summary>A new round begins without a streak.</summary>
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
        // Another streak may be celebrated again.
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

    /// <summary>Nobody forgets what has become free: it is chosen already, once, and the player may leave it.</summary>
    void TakeOff()
    {
        if (isAddition is not null) return;
        isAddition = !LevelItemModel.Instance.IsSeletd(Lightning, isSuper: true);
        LevelItemModel.Instance.SeledItem(Lightning);
    }

    /// <summary>Nobody pays for it afterwards who hadn't chosen it himself.</summary>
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

    /// <summary>Each full streak is celebrated once.</summary>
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
