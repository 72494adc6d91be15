namespace Tumbletray.Game;

/// <summary>
/// Something that is the player's already but still on its way to the counter that shows it. Whoever lets rewards fly launches
/// them before they are granted, so that no counter shows them early, and lands them piece by piece:
/// <code>
/// var flight = RewardFlight.Launch(RewardType.RewardType_Coin, 50);
/// UserModel.Instance.OnAddCurrency(50, RewardType.RewardType_Coin, reason);
/// coin.FlyTo(counter, () => flight.Land(10));
/// </code>
/// What never arrives, because its view was closed or the game was left, is counted after a while all the same.
/// </summary>
public sealed class RewardFlight
{
    /// <summary>Seconds; no flight takes that long.</summary>
    const float Longest = 15;

    readonly RewardType type;
    long left;

    RewardFlight(RewardType type, long count) => (this.type, left) = (type, count);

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
        // Lives beyond the limit are lost; they don't fly either.
        if (type == RewardType.RewardType_Power) count = Math.Min(count, UserModel.Instance.MaxPower - UserModel.Instance.Power);
        var flight = new RewardFlight(type, count);
        Flights.Add(flight);
        GameController.Instance.After(Longest, flight.Land);
        return flight;
    }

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
