namespace Tumbletray.Game;

/// <summary>An offer in an event's exchange shop, which is paid for with the event's points.</summary>
public interface IExchangeOffer
{
    int ID { get; }

    /// <summary>1 if the offer is in use.</summary>
    int IsUse { get; }

    int ItemId { get; }
    int ItemCount { get; }

    /// <summary>How often the offer can be bought in a round; 0 means without limit.</summary>
    int LimitCount { get; }

    /// <summary>The price in points.</summary>
    int ExchangePoint { get; }

    /// <summary>The discount to advertise, in percent; 0 for none.</summary>
    int Discount => 0;

    /// <summary>The <see cref="ExchangeShop.UnlockProgress"/> value that unlocks the offer; 0 if it is always open.</summary>
    float Unlock => 0;
}

/// <summary>The shop in which players exchange an event's points for items. Some offers are limited per round.</summary>
public sealed class ExchangeShop(IContest contest, Func<IEnumerable<IExchangeOffer>> offers, RewardType currency, ChangeReason reason)
{
    /// <summary>The text "Still {0} left".</summary>
    internal const string ItemsLeft = "ID1344";

    // The texts that say why an offer can't be bought, besides TextId.AllGone
    internal const string EventIsOver = "ID1352", StillLocked = "ID1441", TooFewPoints = "ID1342", AlreadyOwned = "ID1451";

    /// <summary>IDs of items that are useless after the event and can't be bought then.</summary>
    public IReadOnlyList<int> EventOnlyItems { get; init; } = [];

    /// <summary>The player's progress, which unlocks offers with an <see cref="IExchangeOffer.Unlock"/>.</summary>
    public Func<float> UnlockProgress { get; init; } = static () => 0;

    /// <summary>Whether the player already has an item that can only be owned once.</summary>
    public Func<int, bool> Owns { get; init; } = static _ => false;

    /// <summary>Called with the item's ID after an exchange.</summary>
    public Action<int> OnBought { get; init; } = static _ => { };

    public IReadOnlyList<IExchangeOffer> Offers => field ??= [.. offers().Where(static offer => offer.IsUse == 1)];

    public long Points => UserModel.Instance.AmountOf(currency);

    public bool IsLocked(IExchangeOffer offer) => offer.Unlock > UnlockProgress();

    /// <summary>Whether the player has enough points for any offer. This controls the red dots, which ignore limits and locks.</summary>
    public bool HasAffordableOffer => Offers.Any(offer => Points >= offer.ExchangePoint && !(contest.IsOver && EventOnlyItems.Contains(offer.ItemId)));

    /// <summary>Returns how often the offer can still be bought; null means without limit.</summary>
    public int? RemainingOf(IExchangeOffer offer) =>
        offer.LimitCount == 0 ? null : Math.Max(offer.LimitCount - contest.Record.ExchangeDicLimit.GetValueOrDefault(offer.ID), 0);

    /// <summary>Returns the ID of the text that says why the offer can't be bought now; null if it can.</summary>
    public string? RefusalTextId(IExchangeOffer offer)
    {
        if (contest.IsOver && EventOnlyItems.Contains(offer.ItemId)) return EventIsOver;
        if (IsLocked(offer)) return StillLocked;
        if (RemainingOf(offer) == 0) return TextId.AllGone;
        if (Points < offer.ExchangePoint) return TooFewPoints;
        if (Owns(offer.ItemId)) return AlreadyOwned;
        return null;
    }

    /// <summary>Returns how many times the player can take the offer at once.</summary>
    public int MaxTimes(IExchangeOffer offer)
    {
        if (RefusalTextId(offer) is not null) return 0;
        long remaining = RemainingOf(offer) ?? int.MaxValue;
        // A free offer without a limit can only be taken once at a time.
        long affordable = offer.ExchangePoint > 0 ? Points / offer.ExchangePoint : RemainingOf(offer) ?? 1;
        return (int)Math.Min(remaining, affordable);
    }

    /// <summary>Takes an offer a number of times. Returns the granted rewards, or null if that isn't possible.</summary>
    public IReadOnlyList<RewardFlight>? Exchange(IExchangeOffer offer, int times)
    {
        if (times < 1 || times > MaxTimes(offer)) return null;
        if (!UserModel.Instance.TryPay((long)offer.ExchangePoint * times, currency, reason)) return null;
        contest.Record.ExchangeDicLimit[offer.ID] = contest.Record.ExchangeDicLimit.GetValueOrDefault(offer.ID) + times;
        var rewards = RewardFlight.Grant([new(offer.ItemId, offer.ItemCount * times)], reason);
        contest.SaveData();
        OnBought(offer.ItemId);
        return rewards;
    }
}
