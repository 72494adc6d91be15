namespace Tumbletray.Game;

/// <summary>A slot of the wheel: the pool it draws from, its place and its grade.</summary>
public class TableItem(int poolId, int posSolt, int prizeLevel)
{
    public int PoolId { get; set; } = poolId;
    public int PosSolt { get; set; } = posSolt;
    public int PrizeLevel { get; set; } = prizeLevel;
}

/// <summary>The wheel of twelve.</summary>
public class TurnTableNewData
{
    public List<TableItem>? AwardPosList { get; set; }
    /// <summary>The order in which the slots will be won.</summary>
    public List<int>? RandomResult { get; set; }
    /// <summary>Turns so far: the price rises.</summary>
    public int ClickNum { get; set; }
    /// <summary>Whether a video has paid for a turn. It does so once per saved game, so a new wheel keeps this.</summary>
    public bool IsAdRun { get; set; }
    /// <summary>What the wheel was built from, for testers.</summary>
    public string? configData { get; set; }
}

/// <summary>
/// A wheel of twelve prizes, of which each turn takes one. When it is set up, it is decided which turn will win what; from then on
/// nothing is left to chance.
/// </summary>
public sealed class TurnTableNewModel : BaseModel<TurnTableNewModel, TurnTableNewData>, ILiveEvent, IHallButton, IHallPopUps, ITesterCommands
{
    public const int Slots = 12;

    const int BigPrize = 1;

    static readonly int[] costGoldList = [300, 400, 500, 600, 700, 800, 900, 1000, 1000, 1000, 1000, 1000];

    static readonly int[] bigSlots = [0, 3, 6, 9];

    public static bool IsBig(int slot) => bigSlots.Contains(slot);

    static KXOPSItem? Fair => VanteoSdkManager.Instance.GetPosItem(KXCOPSNode.ps_turntable_12slot);

    public long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(KXCOPSNode.ps_turntable_12slot);

    /// <summary>It is set up and not used up.</summary>
    public bool IsShowCheck() => Data is { ClickNum: < Slots, AwardPosList.Count: Slots, RandomResult.Count: Slots };

    /// <summary>Whoever asks first when the fair has come back sets it up, whatever was left of the last one.</summary>
    public bool IsShowIcon()
    {
        if (SecondsLeft < 1) return false;
        if (Fair is { } fair && fair.GetExtraParams(null) is null)
        {
            fair.SaveExtraParams("set up");
            RefData();
        }
        return IsShowCheck();
    }

    /// <summary>It can be turned, and one of the great prizes is still there.</summary>
    public bool HasGreatPrize => IsShowIcon() && bigSlots.Any(slot => !IsAwardGet(slot));

    /// <summary>Draws the prizes, one from each pool, and decides which turn will win what.</summary>
    public void RefData()
    {
        List<TableItem> big = [], small = [];
        foreach (var (pool, prizes) in TurntableController.Instance.AwardItemConfig.OrderBy(static pool => pool.Key))
        {
            int place = Host.Current.Random.Next(prizes.Count);
            (prizes[place].PrizeLevel == BigPrize ? big : small).Add(new(pool, place, prizes[place].PrizeLevel));
        }
        if (big.Count + small.Count != Slots || TurntableController.Instance.PreItemRandom() is not { } plan)
        {
            Log.Error("events", "The wheel of twelve needs twelve pools and a plan");
            return;
        }
        var order = DrawOrder(plan);
        List<TableItem> slots = [];
        for (int slot = 0; slot < Slots; slot++)
        {
            var from = IsBig(slot) ? big : small;
            slots.Add(Take(from.Count > 0 ? from : big.Count > 0 ? big : small));
        }
        (Data.AwardPosList, Data.RandomResult, Data.ClickNum) = (slots, order, 0);
        string drawn = string.Concat(slots.Select(static slot => $"[{slot.PoolId}_{slot.PosSolt + 1}]"));
        Data.configData = VanteoSdkManager.Instance.IsDebug() ? $"ID:{plan.ID}  {drawn}" : "";
        SaveData();
    }

    /// <summary>The slot that each turn wins: the two best ones come when the plan says so, no other great one before the first.</summary>
    static List<int> DrawOrder(NewTurntablePerDB plan)
    {
        List<int> great = [.. bigSlots], order = [];
        int first = Between(plan.StartArea), second = Between(plan.EndArea);
        int firstSlot = Take(great), secondSlot = Take(great);
        if (second == first) second = (first + 1) % Slots;
        List<int> rest = [.. Enumerable.Range(0, Slots).Except(bigSlots), .. great];
        for (int turn = 0; turn < Slots; turn++)
        {
            // The last two of the rest are great prizes.
            int choices = turn < first && rest.Count > 2 ? rest.Count - 2 : rest.Count;
            order.Add(turn == first ? firstSlot : turn == second ? secondSlot : Take(rest, choices));
        }
        return order;

        static int Between(int[] turns) => Host.Current.Random.Next(turns[0] - 1, turns[^1]);
    }

    /// <param name="choices">Only from the first so many, if not from all.</param>
    static T Take<T>(List<T> from, int choices = 0)
    {
        int place = Host.Current.Random.Next(choices > 0 ? choices : from.Count);
        var taken = from[place];
        from.RemoveAt(place);
        return taken;
    }

    public bool IsAwardGet(int slot) => Data.RandomResult?.IndexOf(slot) is >= 0 and var turn && turn < Data.ClickNum;

    public PropsClass PrizeOf(int slot)
    {
        var prize = Data.AwardPosList?[slot] is { } item ? TurntableController.Instance.GetCurAward(item.PoolId, item.PosSolt) : null;
        return prize is null ? new() : new(prize.ItemID, prize.RewardNub);
    }

    /// <summary>In coins.</summary>
    public int GetRunCost() => costGoldList[Math.Min(Data.ClickNum, Slots - 1)];

    /// <summary>One turn, which has been paid: what it wins is the player's before anything moves.</summary>
    internal (int Slot, RewardFlight Prize)? Turn()
    {
        if (!IsShowCheck()) return null;
        int slot = Data.RandomResult![Data.ClickNum++];
        SaveData();
        if (IsBig(slot)) Deeds.Tell(Deed.WonBigOnWheel);
        return RewardFlight.Grant([PrizeOf(slot)], ResChangeType.TurnTableNew) is [var prize] ? (slot, prize) : null;
    }

    /// <summary>A video pays a turn once.</summary>
    public void ChangeAdStatus()
    {
        Data.IsAdRun = true;
        SaveData();
    }

    /// <summary>Seconds for which a film pays a turn of the classic wheel; 0 when it has been seen.</summary>
    static long ClassicSecondsLeft => VanteoSdkManager.Instance.GetOffer(KXCOPSNode.ps_v_turntable)?.GetEndTime() ?? 0;

    /// <summary>One button for both wheels: to the classic one while this one isn't there.</summary>
    HallButton IHallButton.HallButton => new(HallSide.Left, 50, "luckywheel", () =>
    {
        if (IsShowIcon()) UITurntableNewView.OnShow();
        else UITurntableView.OnShow();
    })
    {
        IsShown = () => IsShowIcon() || ClassicSecondsLeft > 0, Opens = "wheel",
        SecondsLeft = () => IsShowIcon() ? SecondsLeft : ClassicSecondsLeft,
    };

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Set up the wheel of twelve", RefData) { Thing = "luckywheel" },
        new("Open the classic wheel", static () => UITurntableView.OnShow()),
    ];

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("turntable_12slot", UITurntableNewView.OnShow) { IsDue = IsShowIcon },
        new("turntable", UITurntableView.OnShow),
    ];
}
