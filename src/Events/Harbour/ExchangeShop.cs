namespace Tumbletray.Game;

/// <summary>Something that an event gives for its points.</summary>
public interface IExchangeOffer
{
    int ID { get; }
    int IsUse { get; }
    int ItemId { get; }
    int ItemCount { get; }

    /// <summary>So often in a round; 0 is without limit.</summary>
    int LimitCount { get; }

    int ExchangePoint { get; }

    /// <summary>Percent, to be praised.</summary>
    int Discount => 0;

    /// <summary>What the player must have reached before.</summary>
    float Unlock => 0;
}

/// <summary>An event's points buy things, some of them only so often in a round.</summary>
public sealed class ExchangeShop(IContest contest, Func<IEnumerable<IExchangeOffer>> offers, RewardType points, ResChangeType reason)
{
    /// <summary>Things that are of no use when the event is over.</summary>
    public IReadOnlyList<int> OnlyWhileOn { get; init; } = [];

    /// <summary>What opens offers with an <see cref="IExchangeOffer.Unlock"/>.</summary>
    public Func<float> Reached { get; init; } = static () => 0;

    /// <summary>Things that one has or hasn't.</summary>
    public Func<int, bool> Owns { get; init; } = static _ => false;

    /// <summary>Something was bought: what else has to be told of it.</summary>
    public Action<int> Bought { get; init; } = static _ => { };

    public IReadOnlyList<IExchangeOffer> Offers => field ??= [.. offers().Where(static offer => offer.IsUse == 1)];

    public long Points => UserModel.Instance.Held(points);

    public bool IsLocked(IExchangeOffer offer) => offer.Unlock > Reached();

    /// <summary>The hall's and the page's dot; limits and locks don't change it.</summary>
    public bool HasAffordable => Offers.Any(offer => Points >= offer.ExchangePoint && !(contest.IsOver && OnlyWhileOn.Contains(offer.ItemId)));

    /// <summary>Null without a limit.</summary>
    public int? LeftOf(IExchangeOffer offer) =>
        offer.LimitCount == 0 ? null : Math.Max(offer.LimitCount - contest.Record.ExchangeDicLimit.GetValueOrDefault(offer.ID), 0);

    /// <summary>The text that says why it can't be had now; null when it can.</summary>
    public string? WhyNot(IExchangeOffer offer) =>
        contest.IsOver && OnlyWhileOn.Contains(offer.ItemId) ? "ID1352"
        : IsLocked(offer) ? "ID1441"
        : LeftOf(offer) == 0 ? "ID1343"
        : Points < offer.ExchangePoint ? "ID1342"
        : Owns(offer.ItemId) ? "ID1451"
        : null;

    /// <summary>How many the player can have at once.</summary>
    public int Most(IExchangeOffer offer)
    {
        if (WhyNot(offer) is not null) return 0;
        long left = LeftOf(offer) ?? int.MaxValue;
        long paid = offer.ExchangePoint > 0 ? Points / offer.ExchangePoint : LeftOf(offer) ?? 1;
        return (int)Math.Min(left, paid);
    }

    /// <summary>Pays and grants so many, or answers null.</summary>
    public IReadOnlyList<RewardFlight>? Exchange(IExchangeOffer offer, int times)
    {
        if (times < 1 || times > Most(offer)) return null;
        if (!UserModel.Instance.OnTryCostCurrency((long)offer.ExchangePoint * times, points, reason)) return null;
        contest.Record.ExchangeDicLimit[offer.ID] = contest.Record.ExchangeDicLimit.GetValueOrDefault(offer.ID) + times;
        var rewards = RewardFlight.Grant([new(offer.ItemId, offer.ItemCount * times)], reason);
        contest.SaveData();
        Bought(offer.ItemId);
        return rewards;
    }
}
