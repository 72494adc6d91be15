/*
 * Lists an event's packs and lets the player take them. ShowPacks sets the number of cards from
 * Hub.Packs, and the list fills each PackCard with the pack at its index. Both buttons of a card
 * lead to the page's Take, which turns down a finished event or a used-up pack with a toast and
 * otherwise hands the pack to Hub.Packs. When that calls back with rewards, the cards are filled
 * from the packs' new state and the rewards are shown.
 */
namespace Tumbletray.Game;

/// <summary>The page with an event's packs: free, for a video or for money.</summary>
public sealed class UIContestPacks<T> : UIListPage where T : Singleton<T>, IContest, new()
{
    readonly ListView<PackCard> cards;
    readonly Spinner spinner;

    static IContest Contest => Singleton<T>.Instance;

    static EventHub Hub => Contest.Hub;

    public static void OnShow(Action? onClosed = null) => ContestPages.OpenIfRunning<UIContestPacks<T>>(Contest, onClosed);

    /// <summary>
    /// The countdown follows the packs' own time left, not that of the contest's round.
    /// </summary>
    public UIContestPacks()
        : base(Hub.Theme.PageSceneryName, Hub.Theme.Colour, TextId.Packs, headerHeight: 20, secondsLeft: static () => Hub.Packs.SecondsLeft)
    {
        // The index is looked up in Hub.Packs.Packs at the time a card is filled, so the list's
        // Count must come from the same collection, as it does in ShowPacks.
        cards = List.Add(new ListView<PackCard>(_ => new(Take), static (card, i) => card.Show(Hub.Packs.Packs[i], Hub))
        {
            Anchor = Anchor.Fill, RowHeight = PackCard.CardHeight, Gap = 48, Margin = 40,
        });
        spinner = List.Add(new Spinner { Active = false });
    }

    protected override void Refresh()
    {
        // Reported here and not in ShowPacks, which also runs after a pack is taken and would
        // count the shop as opened again.
        Statistics.ShopOpened(Hub.Packs.AnalyticsName);
        cards.ScrollTo(0);
        ShowPacks();
    }

    void ShowPacks()
    {
        cards.Count = Hub.Packs.Packs.Count;
        // An empty list is treated as still loading, so the spinner stays until a call finds
        // packs.
        spinner.Active = cards.Count == 0;
    }

    void Take(PackCard card)
    {
        // Pack is null until the card is first shown. The local variable also keeps the tapped
        // pack if the card is refilled with another one.
        if (card.Pack is not { } pack) return;
        // Checked on each tap, because the event can end while the page is open. It comes before
        // the used-up check, so a finished event is the reason given for any pack.
        if (Contest.IsOver) UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
        else if (pack.IsUsedUp) UIToast.OnShow(I18N.GetText(TextId.AllGone));
        else Hub.Packs.Take(pack, rewards =>
        {
            // Runs only when Hub.Packs calls back, which for a video or a payment may be later
            // than the tap. It updates the use counts and ticks before the rewards cover the page.
            ShowPacks();
            UIRewardsView.OnShow(rewards, fliesRewards: false);
        });
    }
}

/// <summary>A pack with its rewards, its price and how often it has been taken.</summary>
sealed class PackCard : Image
{
    public const float CardHeight = 296;

    const string UsesToday = "ID1345", UsesInRound = "ID1351", FishingGift = "ID1446";

    readonly TextI18N name, uses;
    readonly Image ribbon, tick;
    readonly Stack rewards;
    readonly PriceButton price;
    readonly Button video;

    /// <summary>
    /// Both buttons pass on the card and not a pack, since the card is created before it has one
    /// and may be refilled later.
    /// </summary>
    public PackCard(Action<PackCard> take) : base(Skins.Row) => Children =
    [
        rewards = new Stack { Anchor = Anchor.Left, Pivot = new(0, 0.5f), Gap = 14, Offset = new(34, -10) },
        price = new PriceButton(null, () => take(this)) { Anchor = Anchor.Right, Size = new(300, 148), Offset = new(-176, 0) },
        video = new GameButton(Skins.PurpleButton, () => take(this))
        {
            Anchor = Anchor.Right, Size = new(330, 148), Offset = new(-186, 0),
            Children =
            [
                new Image { Sprite = Things.SpriteOf("video"), Anchor = Anchor.Left, Size = new(100), Offset = new(74, 10) },
                new TextI18N(TextId.Watch, TextStyles.OnPurple with { Size = 56 }) { Inset = new(126, 8, 22, 28), Wrap = false, SmallestSize = 28 },
            ],
        },
        tick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Right, Size = new(150), Offset = new(-176, 4) },
        uses = new TextI18N(UsesToday, TextStyles.OnPanel with { Size = 36 })
        {
            Anchor = Anchor.BottomRight, Size = new(340, 50), Offset = new(-180, 46), Wrap = false, SmallestSize = 28,
        },
        ribbon = new Image(Skins.Title)
        {
            Anchor = Anchor.TopLeft, Pivot = new(0, 0.5f), Size = new(500, 84), Offset = new(30, -10),
            Children =
            [
                name = new TextI18N(FishingGift, TextStyles.OnOrange with { Size = 42 })
                {
                    Inset = new(24, 4, 24, 18), Wrap = false, SmallestSize = 28,
                },
            ],
        },
    ];

    public EventPack? Pack { get; private set; }

    /// <summary>
    /// Sets everything that depends on the pack, including what is hidden, because the card may
    /// have shown another pack before.
    /// </summary>
    public void Show(EventPack pack, EventHub hub)
    {
        Pack = pack;
        var accent = Accent.Of(hub.Theme.Colour);
        ribbon.Sprite = accent.Ribbon;
        name.Style = accent.TextStyle with { Size = 42 };
        name.SetText(hub.Theme.NameIdOfPack(pack), ToRoman(pack.Number));
        // Packs that cost no money are golden, like the player's own row on a leaderboard.
        if (pack.IsUsedUp) Sprite = Skins.BlueCard;
        else Sprite = pack.Kind == PackKind.Paid ? Skins.Row : Skins.GoldRow;
        // More than two rewards get smaller cells to leave room for the buttons. With gaps of 14,
        // three cells of 208 would take 652, while three of 186 take 586.
        float cellSize = pack.Rewards.Count > 2 ? 186 : 208;
        // An item that can only be owned once is ticked off if the player already has it.
        rewards.Children = [.. pack.Rewards.Select(reward => new RewardCell(reward, cellSize) { IsClaimed = hub.Exchange.Owns(reward.ItemId) })];
        rewards.Alpha = pack.IsUsedUp ? 0.5f : 1;
        // Without a price, the button says "Free".
        price.MoneyPrice = pack.Kind == PackKind.Paid ? pack.Offer.Price : null;
        bool isVideo = pack.Kind == PackKind.Video;
        // Exactly one of the price button, the video button and the tick is active: the tick for a
        // used-up pack, otherwise the button that fits its kind.
        price.Active = !pack.IsUsedUp && !isVideo;
        video.Active = !pack.IsUsedUp && isVideo;
        tick.Active = pack.IsUsedUp;
        // A pack whose MaxUses is 0 shows no counter. Otherwise one use out of three reads "1/3".
        uses.Active = pack.MaxUses > 0;
        uses.SetText(pack.IsPerRound ? UsesInRound : UsesToday, $"{pack.UseCount}/{pack.MaxUses}");
    }

    /// <summary>Converts a number to a Roman numeral. Returns an empty text for 0, and the last numeral for higher numbers.</summary>
    static string ToRoman(int number)
    {
        string[] numerals = ["", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX", "X", "XI", "XII", "XIII", "XIV", "XV"];
        // The array has 16 entries, so 16 is clamped to index 15 and gives "XV", and a negative
        // number gives the empty text. The limit follows the array's length if numerals are added.
        return numerals[Math.Clamp(number, 0, numerals.Length - 1)];
    }
}
