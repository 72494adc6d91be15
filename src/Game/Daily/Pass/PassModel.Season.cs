namespace Tumbletray.Game;

/// <summary>What a season left behind. It has all been granted.</summary>
/// <param name="Box">Coins from the box.</param>
public sealed record PassResult(IReadOnlyList<PropsClass> Rewards, int Box);

/// <summary>Seasons begin and end with the schedule. One that the player has met is settled before the next one begins.</summary>
public sealed partial class PassModel : IHallEvent, IHallButton, IHallFlight, ITesterCommands
{
    const KXCOPSNode PassNode = KXCOPSNode.ps_battlePass;

    /// <summary>Keys that have not yet been seen flying to the pass. Those that no longer count don't fly.</summary>
    int brought;

    KXCOPSNode IHallEvent.Node => PassNode;

    bool IHallEvent.IsMet
    {
        get => Data.IsUnFirst;
        set
        {
            Data.IsUnFirst = value;
            SaveData();
        }
    }

    static KXOPSItem? Season => VanteoSdkManager.Instance.GetPosItem(PassNode);

    public long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(PassNode);

    /// <summary>The season of the record has ended, whatever runs now.</summary>
    bool IsOver => Data.StartTimes != 0 && (Season?.GetStartTime() != Data.StartTimes || SecondsLeft < 1);

    /// <summary>A season runs, and the player is in it.</summary>
    public bool IsActExsit() => Data.IsUnLock && !IsOver;

    /// <summary>
    /// Opens the pass for what runs now. A new season begins with the keys that were won since the last one ended, but never before that has been
    /// settled.
    /// </summary>
    public void StartPass()
    {
        if (Season is not { } season || SecondsLeft < 1) return;
        if (season.GetStartTime() != Data.StartTimes)
        {
            if (Data.IsUnFirst) return;
            Data.StartTimes = season.GetStartTime();
            this.Join();
            RefreshData();
        }
        int won = Data.NextKeys;
        (Data.IsUnLock, Data.IsFirstUnLock, Data.NextKeys) = (true, true, 0);
        AddKey(won);
    }

    void RefreshData()
    {
        Data.PassDatas.Clear();
        CheckLessAndAdd();
        (Data.CurKey, Data.LastOpenKey, Data.PassLve, Data.LastLevel) = (0, 0, FirstLevel, FirstLevel);
        Data.IsUnLockPay = Data.IsPlayUnLockAni = Data.IsSendRewardMessage = Data.IsMax = false;
        brought = 0;
        SaveData();
        // Its frame and name plate were for the season.
        Wardrobe.Tidy();
        EventGlobal.DispatchEvent(EventEnum.UpdatePass);
        EventGlobal.DispatchEvent(EventEnum.UpdateFreeAd);
    }

    /// <summary>Pays all that is left of a season, once.</summary>
    internal PassResult Settle()
    {
        if (!Data.IsUnFirst) return new([], 0);
        int box = CheckHasBoxAward() ? GetScoreData(isLast: false) : 0;
        Data.IsUnFirst = Data.IsUnLock = false;
        SaveData();
        var rewards = ClaimAll(isEndGet: true);
        if (box > 0) UserModel.Instance.OnAddCurrency(box, RewardType.RewardType_Coin, ResChangeType.WendlePassPay);
        UpdateDot();
        return new(rewards, box);
    }

    /// <summary>The next season begins with that, so that no star is lost. Who has taken everything hears only of that one.</summary>
    void IHallEvent.Ended(AsyncQueue queue) => queue.push(next =>
    {
        var result = Settle();
        StartPass();
        if (result.Rewards.Count > 0 || result.Box > 0) UIGatePassContinue.OnShow(result, next);
        else if (IsActExsit()) Introduce(next);
        else next();
    });

    void IHallEvent.Opened(AsyncQueue queue)
    {
        StartPass();
        queue.push(Introduce);
    }

    static void Introduce(Action next)
    {
        VanteoSdkManager.Instance.OpenActivity(PassNode);
        VanteoEventMark.PassBuyStatus(0);
        UIGatePassContinue.OnShow(result: null, next);
    }

    void IHallEvent.Earned(AsyncQueue queue) => StartPass();

    HallFlight? IHallFlight.TakeFlight()
    {
        int keys = brought;
        brought = 0;
        return keys > 0 && IsActExsit() ? new("key", keys, PosType.PassGate) : null;
    }

    HallButton IHallButton.HallButton => new(HallSide.Left, 10, PassLook.Now.Charm, () => UIGatePass.OnShow())
    {
        // It stays until the season is settled.
        IsShown = () => Data.IsUnLock && IsCanGet,
        SecondsLeft = () => IsOver ? 0 : SecondsLeft, Progress = () => (Progress.Done, Progress.Of), Stage = () => Stage, Full = () => FullText,
        Waiting = GetPassAwardNum, Lands = [PosType.PassGate],
    };

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands => [new("Add keys", 10, AddKey) { Thing = "key" }];

    /// <summary>The player has seen how far it is.</summary>
    public void OpenPassView()
    {
        Data.IsFirstUnLock = false;
        (Data.LastLevel, Data.LastOpenKey) = (Data.PassLve, Data.PassLve >= MaxLevelData ? Data.CurKey : 0);
        SaveData();
    }
}

/// <summary>The pass dresses for the time of the year.</summary>
sealed record PassLook(string Place, string Charm, Colour Colour)
{
    static readonly PassLook[] looks =
    [
        new("pass_winter", "charm_winter", 0x3A9BE8),
        new("pass_spring", "charm_spring", 0x4FB83C),
        new("pass_summer", "charm_summer", 0xFF8A2E),
        new("pass_autumn", "charm_autumn", 0xE8642E),
    ];

    /// <summary>What its gifts stand on.</summary>
    public string Step => Place.Replace("pass", "step", StringComparison.Ordinal);

    public static PassLook Now => looks[GameTime.Now.Month % 12 / 3];
}
