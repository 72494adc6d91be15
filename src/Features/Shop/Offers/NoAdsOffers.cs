namespace Tumbletray.Game;

/// <summary>Temporary discounts on the removal of ads, alone or with coins.</summary>
public sealed class NoAdsOffers : Singleton<NoAdsOffers>, IModel, IHallButton, IHallPopUps, ILevelSteps
{
    /// <summary>The item that removes ads for good.</summary>
    const int AdRemovalId = 1013;

    /// <summary>The name by which the schedule opens the pop-up with the discount.</summary>
    const string DiscountPopUp = "removeads_coin_discount";

    internal static ScheduleOccurrence? Offer =>
        Schedule.Instance.GetOffer(ScheduleNode.ps_removeadsCoin) ?? Schedule.Instance.GetOffer(ScheduleNode.ps_removeads);

    public void Init() { }

    /// <summary>Grants what was paid for: the removal of ads and all other rewards of the offer.</summary>
    internal static void Grant(ScheduleOccurrence offer, ChangeReason reason, Action? next = null) =>
        UIRewardBoxView.OnShow([new(AdRemovalId, 1), .. offer.Rewards], reason, next, chest: UIRewardBoxView.ChestNumberOf("chest_silver"));

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 80, "noads", Open)
    {
        IsShown = static () => Offer is not null, SecondsLeft = static () => Offer?.SecondsLeft ?? 0,
        Badge = static () => Offer?.GetInfos().GetValueOrDefault("percent_off") is { } off ? I18N.Format(TextId.PercentOff, off) : null,
    };

    static void Open() => UIRemoveAdView.OnShow(Offer, ChangeReason.RemoveAdGift, static () => { });

    /// <summary>Announces the ad that is due after a won level, together with an offer to remove ads.</summary>
    void ILevelSteps.AddSteps(LevelMoment moment, AsyncQueue queue)
    {
        if (moment == LevelMoment.AdBreak) queue.Add(UIAdBreakView.OnShow);
    }

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        PopUp("removeads", ChangeReason.RemoveAdGift, static () => Schedule.Instance.GetOffer(ScheduleNode.ps_removeads)),
        PopUp("removeads_coin", ChangeReason.NoAdGift, static () => Schedule.Instance.GetOffer(ScheduleNode.ps_removeadsCoin)),
        // The schedule has no node for this offer, so it is found by the name of the pop-up.
        PopUp(DiscountPopUp, ChangeReason.RemoveAdOffer, static () => Schedule.Instance.OccurrenceOfPopUp(DiscountPopUp)),
    ];

    static HallPopUp PopUp(string name, ChangeReason reason, Func<ScheduleOccurrence?> findOffer) =>
        new(name, next => UIRemoveAdView.OnShow(findOffer(), reason, next))
        {
            // Not for players who have bought the removal of ads.
            IsDue = static () => !UserModel.Instance.HasRemovedAds, Kind = PopUpKind.Offer,
        };
}
