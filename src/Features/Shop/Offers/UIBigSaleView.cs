namespace Tumbletray.Game;

/// <summary>The page of the big sale, with a shopkeeper and all packs.</summary>
public sealed partial class UIBigSaleView : UIPage
{
    const string TakeYourPick = "ID34001";

    readonly Stack packList;

    /// <summary>The packs from the cheapest to the best, which is at the top of the page.</summary>
    internal IEnumerable<SalePack> Rows => packList.Children.OfType<SalePack>().Reverse();

    public static void OnShow() => OnShow(static () => { });

    public static void OnShow(Action onClosed)
    {
        if (BigSale.Offer is null) onClosed();
        else UIManager.Instance.Show<UIBigSaleView>(onClosed: onClosed);
    }

    public UIBigSaleView() : base("shop", 0xF2495C, TextId.SpecialOffer, secondsLeft: static () => BigSale.Offer?.SecondsLeft ?? 0) => Content =
    [
        new Image { Sprite = Things.LargeSpriteOf("shopkeeper"), Anchor = Anchor.Bottom, Size = new(450), Offset = new(-280, 200) }
            .Repeat(Reactions.SlowPulse),
        // The counter is wider than the screen, so that its round ends are hidden.
        new Image(Skins.Tray) { Anchor = Anchor.BottomStretch, Size = new(120, 170), Offset = new(0, 36) },
        new Image(Skins.Grain)
        {
            Anchor = Anchor.Bottom, Size = new(1080, 90), Offset = new(0, 56), IsBackground = true, RepeatDistance = 1080,
            // The joint to the next piece of wood, which is visible only if the window is wider than the screen.
            Children = [new ColourRect(0xB5662A) { Anchor = Anchor.RightStretch, Size = new(8, 0), Offset = new(8, 0) }],
        },
        new SpeechBubble(TakeYourPick) { Anchor = Anchor.Bottom, Size = new(560, 200), Offset = new(216, 270) },
        packList = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -366), Vertical = true, Gap = 30 },
    ];

    protected override void Refresh()
    {
        Statistics.ShopOpened(StatisticsSubject.storeNode_store);
        Schedule.Instance.CountAsSeen(ScheduleNode.ps_singleChoice);
        // Counts as today's offer, so that the treasure island and the coin card don't open by themselves as well.
        OfferModel.Instance.MarkOfferAsOpened();
        // Skip packs without contents.
        ScheduleOccurrence[] packs = [.. BigSale.Offer?.Parts.Where(static pack => pack.Rewards.Count > 0) ?? []];
        var rows = packs.Select((pack, index) => new SalePack(pack, index, isBest: index == packs.Length - 1, () => Buy(pack)));
        packList.Children = [.. rows.Reverse()];
        for (int i = 0; i < packs.Length; i++) packList.Children[i].ScaleTo(1, 0.35f, Ease.OutBack).From(0).Delay(0.07f * i);
    }

    void Buy(ScheduleOccurrence pack) => Checkout.Buy(pack, () =>
    {
        // This sale is over for the player. Read the schedule again, which may have another one.
        Schedule.Instance.Reload(ScheduleNode.ps_singleChoice);
        UIRewardsView.OnShow(pack.Rewards, ChangeReason.BigSale, Close);
    });
}
