namespace Tumbletray.Game;

/// <summary>
/// Something that is the player's already but still on its way to the counter that shows it. Whoever lets rewards fly launches
/// them before they are granted, so that no counter shows them early, and lands them piece by piece:
/// <code>
/// var flight = RewardFlight.Launch(RewardType.RewardType_Coin, 50);
/// UserModel.Instance.OnAddCurrency(50, RewardType.RewardType_Coin, reason);
/// coin.FlyTo(counter, () => flight.Land(10));
/// </code>
/// What never arrives, because its view was closed or the game was left, is counted after a while all the same. Whole lists of
/// rewards are granted with <see cref="Grant"/> and handed to one of the reward views.
/// </summary>
public sealed class RewardFlight
{
    /// <summary>Seconds; no flight takes that long.</summary>
    const float Longest = 15;

    readonly RewardType type;
    long left;

    RewardFlight(RewardType type, long count) => (this.type, left) = (type, count);

    /// <summary>What it is, if it came in a list.</summary>
    public PropsClass Reward { get; private init; } = new();

    static List<RewardFlight> Flights => Host.Current.Service<List<RewardFlight>>();

    /// <summary>How much of a currency the counters leave out.</summary>
    public static long Of(RewardType type)
    {
        long sum = 0;
        foreach (var flight in Flights)
            if (flight.type == type) sum += flight.left;
        return sum;
    }

    public static RewardFlight Launch(RewardType type, long count)
    {
        var flight = Hold(type, count, new(ItemContoller.Instance.GetPropId(type), (int)count));
        GameController.Instance.After(Longest, flight.Land);
        return flight;
    }

    /// <summary>
    /// Grants rewards that are yet to be shown. Whoever shows them must <see cref="Land()"/> them all in the end, however long the
    /// player looks at them first. What doesn't exist is left out.
    /// </summary>
    public static IReadOnlyList<RewardFlight> Grant(IEnumerable<PropsClass> rewards, ResChangeType reason)
    {
        List<RewardFlight> flights = [];
        foreach (var reward in rewards)
        {
            var type = ItemContoller.Instance.GetRewardType(reward.PropID);
            if (type != RewardType.RewardType_NONE)
            {
                flights.Add(Hold(type, reward.PropNum, reward));
                flights[^1].Watch();
            }
            UserModel.Instance.OnReciveReward(reward.PropID, reward.PropNum, reason);
        }
        return flights;
    }

    /// <summary>For rewards that the player has and the counters show; they only fly once more.</summary>
    public static IReadOnlyList<RewardFlight> Granted(IEnumerable<PropsClass> rewards) =>
    [
        .. rewards.Where(static reward => ItemContoller.Instance.ItemConfigDB(reward.PropID) is not null)
            .Select(static reward => new RewardFlight(RewardType.RewardType_NONE, 0) { Reward = reward }),
    ];

    static RewardFlight Hold(RewardType type, long count, PropsClass? reward = null)
    {
        // Lives beyond the limit are lost; they don't fly either.
        if (type == RewardType.RewardType_Power) count = Math.Min(count, UserModel.Instance.MaxPower - UserModel.Instance.Power);
        var flight = new RewardFlight(type, count) { Reward = reward ?? new() };
        if (count > 0) Flights.Add(flight);
        return flight;
    }

    /// <summary>A view may have closed before it could let this fly: when none is open any more it is counted.</summary>
    void Watch() => GameController.Instance.After(Longest, () =>
    {
        if (left <= 0) return;
        if (UIManager.Instance.HasOpen(UILayer.Dialog)) Watch();
        else Land();
    });

    /// <summary>All of it is there.</summary>
    public void Land() => Land(left);

    public void Land(long part)
    {
        if (left <= 0) return;
        left -= Math.Min(part, left);
        if (left == 0) Flights.Remove(this);
        UserModel.TellOf(type);
    }
}
