namespace Tumbletray.Game;

/// <summary>The piggy bank, which won levels fill.</summary>
public class CoinReserveData
{
    /// <summary>What is in it.</summary>
    public int CollectGold { get; set; }
    public bool isUnFirst { get; set; }
    /// <summary>The pig is there.</summary>
    public bool IsUnLock { get; set; }
    public bool IsSart { get; set; }
    public int MaxCollect { get; set; }
    /// <summary>It is full, and the time in which it can be opened runs.</summary>
    public bool IsSetSdkStart { get; set; }
    /// <summary>Coins that each won level adds.</summary>
    public int PassAdd { get; set; }
}

/// <summary>
/// The pig comes with the schedule, grows with each won level and can be bought when it is full. If nobody does so in time, it leaves.
/// </summary>
public sealed class CoinReserveModel : BaseModel<CoinReserveModel, CoinReserveData>, ILevelFollower,
    IHallFlight, IHallButton, IHallPopUps, ITesterCommands
{
    /// <summary>Coins that have not yet been seen flying to the pig.</summary>
    int brought;

    /// <summary>Each week's follows the last one at once, for the player may be looking at the pig.</summary>
    internal static KXOPSItem? Offer
    {
        get
        {
            const KXCOPSNode node = KXCOPSNode.ps_piggyBank;
            var schedule = VanteoSdkManager.Instance;
            if (schedule.GetPosItem(node)?.GetOutsideEndTime() <= GameTime.Seconds) schedule.GetSdkActivityData(node);
            return schedule.GetPosItem(node);
        }
    }

    static int Info(string name) => int.TryParse(Offer?.GetInfos().GetValueOrDefault(name), out int number) ? number : 0;

    /// <summary>A new pig with nothing in it.</summary>
    public void RestartData()
    {
        localData = new() { IsUnLock = true, IsSart = true, isUnFirst = true };
        brought = 0;
        SaveData();
        IsFull();
    }

    /// <summary>Whoever finds it full first starts its time.</summary>
    public bool IsFull()
    {
        if (!Data.IsUnLock) return false;
        if ((Data.MaxCollect < 1 || Data.PassAdd < 1) && Offer is not null)
        {
            (Data.MaxCollect, Data.PassAdd) = (Info("coin_max"), Info("coin_add"));
            SaveData();
        }
        if (Data.MaxCollect < 1 || Data.PassAdd < 1 || Data.CollectGold < Data.MaxCollect) return false;
        // A pig that was left over from last time has its time anew.
        Offer?.Staged_StartCountdown();
        if (!Data.IsSetSdkStart && Offer is not null)
        {
            Data.IsSetSdkStart = true;
            SaveData();
        }
        return true;
    }

    /// <summary>Each week brings one to those who have none. Whoever asks first lets it in, so that wins feed it however late it pops up.</summary>
    public bool IsShowIcon()
    {
        if (Offer is not { } offer) return false;
        if (offer.GetExtraParams(null) is null)
        {
            offer.SaveExtraParams("here");
            if (!Data.IsUnLock) RestartData();
        }
        return Data.IsUnLock;
    }

    /// <summary>Until it leaves; 0 while it is still being filled.</summary>
    public long SecondsLeft => Data is { IsUnLock: true, IsSetSdkStart: true } ? Math.Max(Offer?.GetEndTime() ?? 0, 0) : 0;

    /// <summary>It was full, and its time is over.</summary>
    public bool CheckIsFinish() => Data is { IsUnLock: true, IsSetSdkStart: true } && Offer is { } offer && offer.GetEndTime() < 1;

    /// <summary>What a won level adds.</summary>
    public int PassAddGold()
    {
        if (!IsShowIcon() || IsFull() || Data.PassAdd < 1) return 0;
        int added = Math.Min(Data.PassAdd, Data.MaxCollect - Data.CollectGold);
        Data.CollectGold += added;
        SaveData();
        IsFull();
        return added;
    }

    /// <summary>It has been paid: its coins are the player's, and it is gone.</summary>
    internal IReadOnlyList<RewardFlight> Open()
    {
        if (!IsFull()) return [];
        Data.IsUnLock = Data.isUnFirst = false;
        SaveData();
        return RewardFlight.Grant([new(Prop.Coins, Data.MaxCollect)], ResChangeType.CoinReserve);
    }

    /// <summary>It leaves with what is in it.</summary>
    public void CallTimeOverFinish()
    {
        Offer?.Staged_Close();
        Data.IsUnLock = Data.isUnFirst = false;
        SaveData();
    }

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        brought += PassAddGold();
        return [];
    }

    HallFlight? IHallFlight.TakeFlight()
    {
        int coins = brought;
        brought = 0;
        return coins > 0 && IsShowIcon() ? new("coin", coins, PosType.CoinReserve) : null;
    }

    HallButton IHallButton.HallButton => new(HallSide.Left, 40, "piggybank", () => UICoinReserveView.OnShow())
    {
        IsShown = IsShowIcon, Opens = "piggybank", Lands = [PosType.CoinReserve],
        Progress = () => (Data.CollectGold, Math.Max(Data.MaxCollect, 1)), IsReady = IsFull, Full = static () => I18N.GetText("ID469"),
    };

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Bring a new pig", RestartData) { Thing = "piggybank" },
        new("Fill it but for a coin", () => Data.CollectGold = Math.Max(Data.MaxCollect - 1, 0)),
    ];

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("piggy", UICoinReserveView.OnShow) { IsDue = IsShowIcon, IsOffer = true },
    ];
}
