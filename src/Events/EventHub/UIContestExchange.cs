/*
 * Sells an event's offers for its currency, from a scrolling page of cards to a pop-up that sets
 * how often to take one. ShowOffers turns the shop's offers into lineContents, and the list calls
 * KindOf, NewLine and Fill to draw each entry as a title or a line of cards. A tapped card hands
 * its offer to AskForAmount, which shows the reason for a refusal or opens UIExchangeAmount with a
 * callback. When Buy receives rewards, it runs that callback, and ShowOffers reads balances,
 * limits and locks from the models again.
 */
namespace Tumbletray.Game;

/// <summary>The exchange shop page. Locked offers stand below a title that says what unlocks them.</summary>
public sealed class UIContestExchange<T> : UIListPage where T : Singleton<T>, IContest, new()
{
    /// <summary>
    /// Used both to cut the offers into chunks and to create the cards of a line. The two must
    /// agree, because ExchangeLine fills only as many offers as it has cards and would drop the
    /// rest silently.
    /// </summary>
    const int OffersPerLine = 3;

    /// <summary>The kinds of lines in the list.</summary>
    const int TitleKind = 0, OffersKind = 1;

    readonly ListView<RectNode> lines;
    /// <summary>
    /// Runs parallel to Hub.Theme.Currencies: the label at index i shows the player's amount of the
    /// currency at index i.
    /// </summary>
    readonly Label[] currencyLabels;

    /// <summary>The content of each line: a title if it has no offers. <c>Unlock</c> is what the player needs for the offers below it.</summary>
    (float Unlock, IExchangeOffer[] Offers)[] lineContents = [];

    static IContest Contest => Singleton<T>.Instance;

    static EventHub Hub => Contest.Hub;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIContestExchange<T>>(onClosed: onClosed);

    public UIContestExchange()
        : base(Hub.Theme.PageSceneryName, Hub.Theme.Colour, TextId.Exchange, headerHeight: 130, secondsLeft: static () => Contest.RoundSecondsLeft)
    {
        // The labels must exist before the header is built, because the lambda below puts
        // currencyLabels[i] into the pill of currency i.
        currencyLabels = [.. Hub.Theme.Currencies.Select(static _ => new Label("", TextStyles.OnBlue with { Size = 52 }) { IsCounter = true, Offset = new(34, 3) })];
        Header.Children =
        [
            new Stack
            {
                Gap = 70,
                Children = [.. Hub.Theme.Currencies.Select((type, i) =>
                {
                    var icon = new Image { Anchor = Anchor.Left, Size = new(112), Offset = new(10, 4) };
                    AssetLoader.Instance.LoadItemIcon(icon, ItemTable.Instance.GetItemId(type));
                    return new Image(Skins.Pill) { Size = new(270, 92), Children = [currencyLabels[i], icon] };
                })],
            },
        ];
        lines = List.Add(new ListView<RectNode>(NewLine, Fill)
        {
            Anchor = Anchor.Fill, KindOf = KindOf, HeightOf = line => KindOf(line) == TitleKind ? 136 : ExchangeCard.CardHeight, Gap = 16, Margin = 12,
        });
    }

    /// <summary>
    /// An empty array can mark a title because Chunk never yields an empty chunk, so a line of
    /// offers has at least one.
    /// </summary>
    int KindOf(int line) => lineContents[line].Offers.Length == 0 ? TitleKind : OffersKind;

    protected override void Refresh()
    {
        // Only a refresh of the page goes back to the top. The callback after an exchange calls
        // ShowOffers directly and skips this step.
        lines.ScrollTo(0);
        ShowOffers();
    }

    /// <summary>Updates the offers without scrolling, so the list stays in place after an exchange.</summary>
    void ShowOffers()
    {
        for (int i = 0; i < currencyLabels.Length; i++) currencyLabels[i].Text = I18N.FormatNumber(UserModel.Instance.AmountOf(Hub.Theme.Currencies[i]));
        var shop = Hub.Exchange;
        // Open offers are group 0, which comes first and has no title. Locked ones are grouped by what unlocks them, rounded up.
        // The title shows the exact value of the group's first offer.
        lineContents =
        [
            .. shop.Offers
                .GroupBy(offer => shop.IsLocked(offer) ? MathF.Ceiling(offer.Unlock) : 0)
                .OrderBy(static group => group.Key)
                .SelectMany(static group =>
                {
                    // Seven offers in a group become lines of 3, 3 and 1.
                    var offerLines = group.Chunk(OffersPerLine).Select(line => (group.Key, line));
                    // Locked offers with Unlock 12.3 and 12.9 both get the key 13 and share one
                    // title. GroupBy keeps the shop's order, so the title says 12.3 if that offer
                    // comes first there.
                    return group.Key > 0 ? offerLines.Prepend((group.First().Unlock, [])) : offerLines;
                }),
        ];
        // Set this after lineContents, since KindOf and Fill index that array by line. Keep the
        // assignment even if the number of lines is unchanged: it is the only step here that tells
        // the list about new contents.
        lines.Count = lineContents.Length;
    }

    static RectNode NewLine(int kind) => kind == TitleKind ? new ExchangeTitle() : new ExchangeLine(OffersPerLine, Hub.Theme, AskForAmount);

    /// <summary>
    /// The cast relies on the list passing a line that NewLine made for the kind KindOf gives for
    /// i. A third kind would need a branch here, in NewLine and in HeightOf.
    /// </summary>
    void Fill(RectNode line, int i)
    {
        if (line is ExchangeTitle title) title.Show(lineContents[i].Unlock);
        else ((ExchangeLine)line).Show(lineContents[i].Offers, Hub.Exchange);
    }

    static void AskForAmount(IExchangeOffer offer)
    {
        // RefusalTextId returns null if the offer can be taken, otherwise the text that says why
        // not. Faded cards stay tappable so that the player can read this reason.
        if (Hub.Exchange.RefusalTextId(offer) is { } reason) UIToast.OnShow(I18N.GetText(reason));
        else UIExchangeAmount.OnShow(Hub, offer, static () => UIManager.Instance.GetView<UIContestExchange<T>>()?.ShowOffers());
    }
}

/// <summary>The title above a group of locked offers. It says what unlocks them.</summary>
sealed class ExchangeTitle : RectNode
{
    const string CatchToUnlock = "ID1438";

    readonly TextI18N text;

    public ExchangeTitle() => Children =
    [
        new Image(Skins.Tip)
        {
            Size = new(720, 84),
            Children =
            [
                new Image { Sprite = Things.SpriteOf("lock"), Anchor = Anchor.Left, Size = new(96), Offset = new(20, 6) },
                text = new TextI18N(CatchToUnlock, TextStyles.OnScene with { Size = 42 }) { Inset = new(84, 6, 30, 10), Wrap = false },
            ],
        },
    ];

    public void Show(float unlock) => text.SetText(CatchToUnlock, unlock);
}

/// <summary>
/// Shows up to one chunk of offers side by side. The cards are created once and refilled by Show,
/// so a line can be reused for other offers.
/// </summary>
sealed class ExchangeLine : RectNode
{
    readonly ExchangeCard[] cards;

    public ExchangeLine(int count, HubTheme theme, Action<IExchangeOffer> onTapped) => Children = cards =
    [
        .. Enumerable.Range(0, count).Select(i =>
            new ExchangeCard(theme, onTapped) { Anchor = Anchor.Stretch((float)i / count, 0, (i + 1f) / count, 1), Size = new(-18, 0) }),
    ];

    public void Show(IExchangeOffer[] offers, ExchangeShop shop)
    {
        for (int i = 0; i < cards.Length; i++)
        {
            // A short last line hides its spare cards, so the remaining ones keep their column
            // instead of spreading out.
            cards[i].Active = i < offers.Length;
            if (i < offers.Length) cards[i].Show(offers[i], shop);
        }
    }
}

/// <summary>An exchange offer with its price and how often it can still be bought.</summary>
sealed class ExchangeCard : GameButton
{
    public const float CardHeight = 388;

    readonly RewardCell reward;
    readonly TextI18N remaining, soldOut, discount;
    readonly RectNode priceTag, badge;
    readonly Label cost;
    readonly Image lockIcon, tick;
    /// <summary>
    /// Null until the first Show; a tap before that does nothing.
    /// </summary>
    IExchangeOffer? offer;

    public ExchangeCard(HubTheme theme, Action<IExchangeOffer> onTapped)
    {
        Sprite = Skins.Card;
        // Reads the field at the time of the tap, so a refilled card passes on the offer it shows
        // now.
        Tapped = () =>
        {
            if (offer is not null) onTapped(offer);
        };
        var pointsIcon = new Image { Size = new(66) };
        // Prices are shown in the theme's first currency, so a theme needs at least one. The
        // pop-up uses the same one.
        AssetLoader.Instance.LoadItemIcon(pointsIcon, ItemTable.Instance.GetItemId(theme.Currencies[0]));
        Children =
        [
            reward = new RewardCell(width: 184) { Anchor = Anchor.Top, Offset = new(0, -112) },
            remaining = new TextI18N(ExchangeShop.ItemsLeft, TextStyles.OnPanel with { Size = 36 })
            {
                Anchor = Anchor.BottomStretch, Size = new(-24, 44), Offset = new(0, 150), Wrap = false, SmallestSize = 28,
            },
            priceTag = new Image(Skins.GreenButton)
            {
                Anchor = Anchor.BottomStretch, Size = new(-48, 92), Offset = new(0, 70),
                Children =
                [
                    new Stack
                    {
                        Gap = 14, Offset = new(0, 8),
                        Children = [pointsIcon, cost = new Label("", TextStyles.OnGreen with { Size = 50 }) { IsCounter = true }],
                    },
                ],
            },
            soldOut = new TextI18N(TextId.AllGone, TextStyles.OnPanel with { Size = 38, Weight = TextWeight.Black })
            {
                Anchor = Anchor.BottomStretch, Size = new(-30, 90), Offset = new(0, 72), SmallestSize = 28,
            },
            lockIcon = new Image { Sprite = Things.SpriteOf("lock"), Anchor = Anchor.BottomRight, Size = new(110), Offset = new(-44, 138) },
            tick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Bottom, Size = new(110), Offset = new(0, 64) },
            badge = new Image(Skins.RedButton)
            {
                Anchor = Anchor.TopLeft, Size = new(184, 80), Offset = new(102, -18), Angles = new(0, 0, 6),
                Children = [discount = new TextI18N("", TextStyles.OnRed with { Size = 38 }) { Inset = new(12, 4, 12, 16), SmallestSize = 28 }],
            },
        ];
    }

    /// <summary>
    /// Derives the look of the card from three states. Locked comes first and rules out the other
    /// two. An offer that is both owned and sold out shows the tick and not the sold-out text.
    /// </summary>
    public void Show(IExchangeOffer offer, ExchangeShop shop)
    {
        this.offer = offer;
        bool isLocked = shop.IsLocked(offer);
        // RemainingOf returns null for an offer without a limit. Comparing null with 0 gives
        // false, so such an offer never counts as sold out.
        bool isSoldOut = !isLocked && shop.RemainingOf(offer) == 0;
        bool isOwned = !isLocked && shop.Owns(offer.ItemId);
        Sprite = isLocked || isSoldOut || isOwned ? Skins.BlueCard : Skins.Card;
        reward.Init(new(offer.ItemId, offer.ItemCount));
        reward.Alpha = isLocked || isSoldOut ? 0.55f : 1;
        remaining.Active = !isLocked && !isSoldOut && !isOwned && shop.RemainingOf(offer) is not null;
        // The fallback to 0 is not seen, because the line above hides the text when there is no
        // limit.
        remaining.SetText(ExchangeShop.ItemsLeft, shop.RemainingOf(offer) ?? 0);
        // A locked offer keeps its price tag, so the player can see what it will cost.
        priceTag.Active = !isSoldOut && !isOwned;
        soldOut.Active = isSoldOut && !isOwned;
        lockIcon.Active = isLocked;
        tick.Active = isOwned;
        // The price is faded while the offer can't be bought.
        priceTag.Alpha = shop.RefusalTextId(offer) is null ? 1 : 0.55f;
        cost.Text = I18N.FormatNumber(offer.ExchangePoint);
        badge.Active = offer.Discount > 0;
        discount.SetText(TextId.PercentOff, offer.Discount);
    }
}

/// <summary>The pop-up in which the player chooses how many to exchange.</summary>
public sealed class UIExchangeAmount : UIPopUp
{
    /// <summary>
    /// Given to the panel's scene and also used to place the preview, at -470 + 120 = -350, so that
    /// both move together when it changes.
    /// </summary>
    const float GroundDistance = 470;

    readonly PopUpPanel panel;
    readonly RectNode preview;
    readonly Image icon;
    readonly Label amount, timesLabel, cost;
    readonly TextI18N remaining;
    readonly Slider slider;
    readonly RectNode amountControls;
    readonly Image pointsIcon;
    (EventHub Hub, IExchangeOffer Offer, Action OnBought) purchase;
    /// <summary>
    /// Refresh sets both for each purchase. SetTimes keeps times at 1 or more, even if maxTimes is
    /// 0.
    /// </summary>
    int maxTimes = 1, times = 1;

    protected override bool ReplaysEntrance => true;

    /// <summary>
    /// Refresh and SetTimes read purchase, so it has to be set in this callback, before the view is
    /// refreshed.
    /// </summary>
    public static void OnShow(EventHub hub, IExchangeOffer offer, Action onBought) =>
        UIManager.Instance.Show<UIExchangeAmount>(view => view.purchase = (hub, offer, onBought));

    public UIExchangeAmount()
    {
        Children =
        [
            DarkBackground(),
            PopUp = panel = new PopUpPanel(TextId.Exchange, OnCloseClick)
            {
                Size = new(920, 1320),
                Content =
                [
                    preview = new RectNode("place")
                    {
                        Anchor = Anchor.Top, Offset = new(0, -GroundDistance + 120),
                        Children =
                        [
                            icon = new Image { Size = new(400), Offset = new(0, 124), KeepsAspectRatio = true },
                            amount = new Label("", TextStyles.OnScene with { Size = 84 }) { Offset = new(0, -74) },
                        ],
                    },
                    remaining = new TextI18N(ExchangeShop.ItemsLeft, TextStyles.OnPanel with { Size = 42 })
                    {
                        Anchor = Anchor.Bottom, Size = new(700, 60), Offset = new(0, 606), Wrap = false,
                    },
                    amountControls = new RectNode("choice")
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 410),
                        Children =
                        [
                            StepButton("–", x: -340, change: -1), StepButton("+", x: 340, change: 1),
                            new TextButton(TextId.Max, () => SetTimes(maxTimes))
                            {
                                Style = ButtonStyle.Blue, Size = new(190, 100), Offset = new(307, 112),
                            },
                            new Image(Skins.Pill)
                            {
                                Size = new(200, 92), Offset = new(0, 84),
                                Children = [timesLabel = new Label("1", TextStyles.OnBlue with { Size = 60 }) { IsCounter = true, Offset = new(0, 3) }],
                            },
                            slider = new Slider(Skins.Track, Skins.Bar, new Image(Skins.OrangeButton) { Size = new(84, 88) })
                            {
                                Size = new(480, 58), Offset = new(0, -40),
                            },
                        ],
                    },
                    new TextButton(TextId.Exchange, Buy) { Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 90) },
                    new Stack
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 236), Gap = 12,
                        Children =
                        [
                            pointsIcon = new Image { Size = new(90) },
                            cost = new Label("", TextStyles.OnScene with { Size = 64 }) { IsCounter = true },
                        ],
                    },
                ],
            },
        ];
        // Maps the slider's 0 to 1 onto 1 to maxTimes. With a maximum of 5, a progress of 0.6
        // gives 1 + round(2.4) = 3, and SetTimes then moves the slider to the exact step, 0.5.
        slider.Changed += progress => SetTimes(1 + (int)MathF.Round(progress * (maxTimes - 1)));
    }

    /// <summary>
    /// Reads times when tapped and leaves the limits to SetTimes: "–" at 1 asks for 0 and stays at
    /// 1.
    /// </summary>
    GameButton StepButton(string sign, float x, int change) => new(Skins.BlueButton, () => SetTimes(times + change))
    {
        Size = new(124, 128), Offset = new(x, -34),
        Children = [new Label(sign, TextStyles.OnBlue with { Size = 80 }) { Offset = new(0, 10) }],
    };

    protected override void Refresh()
    {
        var (hub, offer, _) = purchase;
        // Must come before SetTimes, which uses maxTimes both as the limit and to place the
        // slider.
        maxTimes = hub.Exchange.MaxTimes(offer);
        panel.Scene = new(hub.Theme.PopUpSceneName, GroundDistance);
        // Loaded on each refresh and not in the constructor, because the event is known only once
        // purchase is set.
        AssetLoader.Instance.LoadItemIcon(pointsIcon, ItemTable.Instance.GetItemId(hub.Theme.Currencies[0]));
        remaining.Active = offer.LimitCount > 0;
        // Unlike on the card, this is also limited by the player's points.
        remaining.SetText(ExchangeShop.ItemsLeft, maxTimes);
        // With at most one exchange possible there is nothing to choose, so only the price and the
        // exchange button remain.
        amountControls.Active = maxTimes > 1;
        SetTimes(1);
        preview.ScaleTo(1, 0.35f, Ease.OutBack).From(0.6f);
    }

    /// <summary>Chooses how many times to take the offer, within the limits, and shows the total amount and price.</summary>
    void SetTimes(int wantedTimes)
    {
        // Math.Clamp throws if the maximum is below the minimum, which the inner Max prevents when
        // maxTimes is 0. With a maximum of 5, a wish for 6 gives 5.
        times = Math.Clamp(wantedTimes, 1, Math.Max(maxTimes, 1));
        ItemAmount total = new(purchase.Offer.ItemId, purchase.Offer.ItemCount * times);
        AssetLoader.Instance.LoadRewardIcon(icon, total.ItemId);
        amount.Text = RewardCell.FormatAmount(total);
        timesLabel.Text = $"{times}";
        // The cast comes before the product, so it is computed as a long: 50,000 points taken
        // 50,000 times is 2.5 billion, more than an int can hold.
        cost.Text = I18N.FormatNumber((long)purchase.Offer.ExchangePoint * times);
        // The slider is full if there is no choice, which also avoids dividing by zero. Otherwise
        // this reverses the mapping in the slider's handler: 3 of 5 gives 2 / 4 = 0.5.
        slider.Value = maxTimes > 1 ? (times - 1f) / (maxTimes - 1) : 1;
    }

    /// <summary>Makes the exchange. Ignores taps while the pop-up is closing, so a double tap doesn't buy twice.</summary>
    void Buy()
    {
        // Exchange returns null if nothing was exchanged. The pop-up then stays open, and neither
        // the callback nor the rewards view runs.
        if (!IsOpen || purchase.Hub.Exchange.Exchange(purchase.Offer, times) is not { } rewards) return;
        Close();
        // Updates the page below, where the exchange may have changed the balance, the remaining
        // count and which offers can be afforded.
        purchase.OnBought();
        UIRewardsView.OnShow(rewards, fliesRewards: false);
    }
}
