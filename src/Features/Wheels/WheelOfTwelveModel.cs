namespace Tumbletray.Game;

/// <summary>A slot of the wheel: the pool of its prize, the prize's position in that pool, and its grade.</summary>
public class TableItem(int poolId, int posSolt, int prizeLevel)
{
    public int PoolId { get; set; } = poolId;
    public int PosSolt { get; set; } = posSolt;
    public int PrizeLevel { get; set; } = prizeLevel;
}

/// <summary>The saved state of the wheel of twelve.</summary>
public class TurnTableNewData
{
    public List<TableItem>? AwardPosList { get; set; }
    /// <summary>The order in which the slots will be won.</summary>
    public List<int>? RandomResult { get; set; }
    /// <summary>The number of turns so far. It determines the price of the next one.</summary>
    public int ClickNum { get; set; }
    /// <summary>Whether the player has already used the only turn that a video can pay for. A new wheel doesn't reset this.</summary>
    public bool IsAdRun { get; set; }
    /// <summary>For testers: the plan and the prizes from which this wheel was set up.</summary>
    public string? configData { get; set; }
}

/// <summary>
/// A wheel of twelve prizes, four of them great. Each turn wins one of the remaining prizes. Their order is chosen when the wheel is set up.
/// </summary>
public sealed class TurnTableNewModel : BaseModel<TurnTableNewModel, TurnTableNewData>, // alias WheelOfTwelveModel
    IPlayerActionSource, IHallButton, IHallPopUps, ITesterCommands
{
    public const int SlotCount = 12;

    const int GreatPrizeLevel = 1;

    static readonly int[] turnPrices = [300, 400, 500, 600, 700, 800, 900, 1000, 1000, 1000, 1000, 1000];

    static readonly int[] greatSlots = [0, 3, 6, 9];

    public static bool IsGreat(int slot) => greatSlots.Contains(slot);

    static ScheduleOccurrence? Occurrence => Schedule.Instance.GetOccurrence(ScheduleNode.ps_turntable_12slot);

    public long SecondsLeft => Schedule.Instance.GetSecondsLeft(ScheduleNode.ps_turntable_12slot);

    /// <summary>Whether the wheel is set up and has prizes left.</summary>
    public bool IsShowCheck() => Data is { ClickNum: < SlotCount, AwardPosList.Count: SlotCount, RandomResult.Count: SlotCount };

    /// <summary>Whether the wheel can be played. The first call after the event has come back sets up a new wheel.</summary>
    public bool IsShownInHall()
    {
        if (SecondsLeft < 1) return false;
        if (Occurrence is { } occurrence && occurrence.GetExtraParams(defaultValue: null) is null)
        {
            // Any text marks this occurrence as set up.
            occurrence.SaveExtraParams("set up");
            SetUpWheel();
        }
        return IsShowCheck();
    }

    bool IPlayerActionSource.Offers(PlayerAction action) =>
        action == PlayerAction.WonGreatWheelPrize && IsShownInHall() && greatSlots.Any(slot => !IsAwardGet(slot));

    /// <summary>Sets up a new wheel: picks one prize from each pool, and the order in which they are won.</summary>
    public void SetUpWheel()
    {
        List<TableItem> great = [], small = [];
        foreach (var (pool, prizes) in TurntableController.Instance.AwardItemConfig.OrderBy(static pool => pool.Key))
        {
            int index = Host.Current.Random.Next(prizes.Count);
            int level = prizes[index].PrizeLevel;
            var group = level == GreatPrizeLevel ? great : small;
            group.Add(new(pool, index, level));
        }
        if (great.Count + small.Count != SlotCount || TurntableController.Instance.PreItemRandom() is not { } plan)
        {
            Log.Error("events", "The wheel of twelve needs twelve pools and a plan");
            return;
        }
        var order = PickOrder(plan);
        List<TableItem> slots = [];
        for (int slot = 0; slot < SlotCount; slot++)
        {
            // If the pools have more or fewer great prizes than the wheel has great slots, the remaining prizes fill the other slots.
            bool takesGreatPrize = great.Count > 0 && (IsGreat(slot) || small.Count == 0);
            slots.Add(TakeRandom(takesGreatPrize ? great : small));
        }
        Data.AwardPosList = slots;
        Data.RandomResult = order;
        Data.ClickNum = 0;
        string chosen = string.Concat(slots.Select(static slot => $"[{slot.PoolId}_{slot.PosSolt + 1}]"));
        Data.configData = Host.Current.IsTester ? $"ID:{plan.ID}  {chosen}" : "";
        SaveData();
    }

    /// <summary>
    /// Returns the slot that each turn wins. The plan says when the first two great prizes come; until the first of them, there is no other
    /// great prize.
    /// </summary>
    static List<int> PickOrder(NewTurntablePerDB plan)
    {
        List<int> great = [.. greatSlots], order = [];
        int firstGreatTurn = PickTurn(plan.StartArea), secondGreatTurn = PickTurn(plan.EndArea);
        int firstGreatSlot = TakeRandom(great), secondGreatSlot = TakeRandom(great);
        if (secondGreatTurn == firstGreatTurn) secondGreatTurn = (firstGreatTurn + 1) % SlotCount;
        List<int> rest = [.. Enumerable.Range(0, SlotCount).Except(greatSlots), .. great];
        for (int turn = 0; turn < SlotCount; turn++)
        {
            if (turn == firstGreatTurn) order.Add(firstGreatSlot);
            else if (turn == secondGreatTurn) order.Add(secondGreatSlot);
            else
            {
                // The last two entries are the other great prizes. They mustn't come before the first, unless nothing else is left.
                int choices = turn < firstGreatTurn && rest.Count > 2 ? rest.Count - 2 : rest.Count;
                order.Add(TakeRandom(rest, choices));
            }
        }
        return order;

        // Turns count from 1 in the plan, but from 0 here.
        static int PickTurn(int[] range) => Host.Current.Random.Next(range[0] - 1, range[^1]);
    }

    /// <summary>Removes a random entry from a list and returns it.</summary>
    /// <param name="choices">How many of the first entries to choose from; 0 for all.</param>
    static T TakeRandom<T>(List<T> from, int choices = 0)
    {
        int index = Host.Current.Random.Next(choices > 0 ? choices : from.Count);
        var taken = from[index];
        from.RemoveAt(index);
        return taken;
    }

    /// <summary>Whether the prize of a slot has been won.</summary>
    public bool IsAwardGet(int slot) => Data.RandomResult is { } order && order.Take(Data.ClickNum).Contains(slot);

    public ItemAmount PrizeOf(int slot)
    {
        var prize = Data.AwardPosList?[slot] is { } place ? TurntableController.Instance.GetCurAward(place.PoolId, place.PosSolt) : null;
        return prize is null ? new() : new(prize.ItemID, prize.RewardNub);
    }

    /// <summary>Returns the price of the next turn in coins.</summary>
    public int GetRunCost() => turnPrices[Math.Min(Data.ClickNum, SlotCount - 1)];

    /// <summary>Plays a turn that has been paid. The prize is granted before the animation starts.</summary>
    internal (int Slot, RewardFlight Prize)? PlayTurn()
    {
        if (!IsShowCheck()) return null;
        int slot = Data.RandomResult![Data.ClickNum];
        Data.ClickNum++;
        SaveData();
        if (IsGreat(slot)) PlayerActions.Report(PlayerAction.WonGreatWheelPrize);
        return RewardFlight.Grant([PrizeOf(slot)], ChangeReason.TurnTableNew) is [var prize] ? (slot, prize) : null;
    }

    /// <summary>Saves that a video has paid for a turn, which is possible only once.</summary>
    public void ChangeAdStatus()
    {
        Data.IsAdRun = true;
        SaveData();
    }

    /// <summary>How many seconds are left in which a video pays for a turn of the classic wheel; 0 if there is no such offer.</summary>
    static long ClassicSecondsLeft => Schedule.Instance.GetOffer(ScheduleNode.ps_v_turntable)?.SecondsLeft ?? 0;

    /// <summary>One button for both wheels. It opens the classic one while this one isn't available.</summary>
    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 50, "luckywheel", () =>
    {
        if (IsShownInHall()) UIWheelOfTwelveView.OnShow();
        else UIClassicWheelView.OnShow();
    })
    {
        IsShown = () => IsShownInHall() || ClassicSecondsLeft > 0, SceneryToPreload = "wheel",
        SecondsLeft = () => IsShownInHall() ? SecondsLeft : ClassicSecondsLeft,
    };

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Set up the wheel of twelve", SetUpWheel) { Picture = "luckywheel" },
        new("Open the classic wheel", static () => UIClassicWheelView.OnShow()),
    ];

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("turntable_12slot", UIWheelOfTwelveView.OnShow) { IsDue = IsShownInHall },
        new("turntable", UIClassicWheelView.OnShow),
    ];

    [Obsolete("Use IsShownInHall")] public bool IsShowIcon() => IsShownInHall();
    [Obsolete("Use SetUpWheel")] public void RefData() => SetUpWheel();
}
