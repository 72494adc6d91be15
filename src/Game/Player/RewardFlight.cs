namespace Tumbletray.Game;

/// <summary>
/// A reward that the player already owns but that is still flying to its counter. An <see cref="ItemAmount"/> only describes a reward.
/// The method that marks a reward as taken calls <c>Grant</c> and returns the result, for a view to show:
/// <code>return RewardFlight.Grant(chest.PropsClass, ChangeReason.SignIn);</code>
/// If a flight never arrives, for example because its view was closed, the counter includes the reward after a while anyway. A currency can
/// also arrive piece by piece:
/// <code>
/// var flight = RewardFlight.Grant(ItemType.Coin, 50, reason);
/// coin.FlyTo(counter, () => flight.ShowInCounter(10));
/// </code>
/// </summary>
public sealed class RewardFlight
{
    /// <summary>
    /// The seconds after which a reward is counted even if it never arrives. While a pop-up is open, the reward may still have to wait for its
    /// flight, so it is counted only afterwards.
    /// </summary>
    const float Timeout = 15;

    readonly RewardType type;
    long remaining;

    RewardFlight(RewardType type, long count)
    {
        this.type = type;
        remaining = count;
    }

    public ItemAmount Reward { get; private set; } = new();

    /// <summary>The flights that haven't reached their counters yet.</summary>
    static FlightList Flights => Host.Current.Service<FlightList>();

    sealed class FlightList : List<RewardFlight>;

    /// <summary>Returns how much of a currency is still on its way. Counters leave this out.</summary>
    public static long AmountInFlight(RewardType type)
    {
        long sum = 0;
        foreach (var flight in Flights)
            if (flight.type == type) sum += flight.remaining;
        return sum;
    }

    /// <summary>Grants a currency that flies straight to its counter.</summary>
    public static RewardFlight Grant(RewardType type, long count, ChangeReason reason)
    {
        // The flight comes first, so that the counter doesn't show the currency too early.
        var flight = Launch(type, count);
        UserModel.Instance.AddCurrency(count, type, reason);
        return flight;
    }

    /// <summary>Lets a currency fly that was granted earlier. Until it lands, its counter leaves it out.</summary>
    public static RewardFlight Launch(RewardType type, long count)
    {
        var flight = Register(type, count, new(ItemTable.Instance.GetItemId(type), (int)count));
        flight.ShowInCounterAfterTimeout();
        return flight;
    }

    /// <summary>
    /// Grants rewards that a view shows afterwards. The view calls <see cref="ShowAllInCounter"/> for each flight that reaches its counter. The
    /// player may look at the rewards for as long as the view is open. Unknown items are left out.
    /// </summary>
    public static IReadOnlyList<RewardFlight> Grant(IEnumerable<ItemAmount> rewards, ChangeReason reason)
    {
        List<RewardFlight> flights = [];
        foreach (var reward in rewards)
        {
            var type = ItemTable.Instance.GetRewardType(reward.ItemId);
            if (type != RewardType.RewardType_NONE)
            {
                var flight = Register(type, reward.Amount, reward);
                flight.ShowInCounterAfterTimeout();
                flights.Add(flight);
            }
            UserModel.Instance.Grant(reward.ItemId, reward.Amount, reason);
        }
        return flights;
    }

    /// <summary>Joins the flights of equal items, for a view that shows rewards from several sources together.</summary>
    public static IReadOnlyList<RewardFlight> AddUp(IEnumerable<RewardFlight> flights) => [.. flights.GroupBy(static flight => flight.Reward.ItemId, Join)];

    static RewardFlight Join(int itemId, IEnumerable<RewardFlight> flights)
    {
        // The others join a flight that is still under way. One that has landed would never be counted again.
        var joined = flights.MaxBy(static flight => flight.remaining)!;
        foreach (var other in flights.Where(flight => flight != joined))
        {
            joined.Reward = new(itemId, joined.Reward.Amount + other.Reward.Amount);
            joined.remaining += other.remaining;
            other.remaining = 0;
            Flights.Remove(other);
        }
        return joined;
    }

    /// <summary>Creates flights for rewards that the counters already include, as an animation only. This grants nothing.</summary>
    public static IReadOnlyList<RewardFlight> AnimationOnly(IEnumerable<ItemAmount> rewards) =>
    [
        .. rewards.Where(static reward => ItemTable.Instance.ItemConfigDB(reward.ItemId) is not null)
            .Select(static reward => new RewardFlight(RewardType.RewardType_NONE, count: 0) { Reward = reward }),
    ];

    static RewardFlight Register(RewardType type, long count, ItemAmount reward)
    {
        // Lives above the limit are lost, so they don't fly.
        if (type == ItemType.Life) count = Math.Min(count, UserModel.Instance.MaxLives - UserModel.Instance.Lives);
        var flight = new RewardFlight(type, count) { Reward = reward };
        if (count > 0) Flights.Add(flight);
        return flight;
    }

    /// <summary>Counts the reward if it never arrives. While a pop-up is open, tries again later.</summary>
    void ShowInCounterAfterTimeout() => GameController.Instance.After(Timeout, () =>
    {
        if (remaining <= 0) return;
        if (UIManager.Instance.HasOpenView(UILayer.Dialog)) ShowInCounterAfterTimeout();
        else ShowAllInCounter();
    });

    /// <summary>Lets the counter on the screen show all that is left of the reward. The player already owns it.</summary>
    public void ShowAllInCounter() => ShowInCounter(remaining);

    /// <summary>Lets the counter show another part of the reward.</summary>
    public void ShowInCounter(long amount)
    {
        if (remaining <= 0) return;
        remaining -= Math.Min(amount, remaining);
        if (remaining == 0) Flights.Remove(this);
        UserModel.NotifyChange(type);
    }
}
