/*
 * Lets the player exchange event points for items. UIContestExchange<T> arranges the shop's offers
 * into titles and lines of cards, and a tap on a card goes to Ask, which shows why the offer can't
 * be bought or opens UIExchangeSure. There, Choose keeps the count, price and slider in step, and
 * Buy makes the exchange. On success the pop-up closes and calls back to the page, which reads the
 * shop again through ShowOffers.
 */
namespace Tumbletray.Game;

/// <summary>The exchange shop page. Locked offers stand below a title that says what unlocks them.</summary>
public sealed class UIContestExchange<T> : UIListPage where T : Singleton<T>, IContest, new()
{
    /// <summary>
    /// Used both to cut the offers into lines and to create the cards of a line. The two must
    /// agree, because ExchangeLine leaves out offers for which it has no card.
    /// </summary>
    const int InALine = 3;

    readonly ListView<RectNode> lines;
    /// <summary>
    /// One label for each entry of Look.Purse, at the same index.
    /// </summary>
    readonly Label[] held;
    (float Unlock, IExchangeOffer[] Offers)[] rows = [];

    static IContest Contest => Singleton<T>.Instance;

    static Harbour Harbour => Contest.Harbour;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIContestExchange<T>>(closed: closed);

    public UIContestExchange()
        : base(Harbour.Look.Place, Harbour.Look.Colour, "ID30216", headerHeight: 130, secondsLeft: static () => Contest.RoundLeft)
    {
        // Created before the header, whose pills take these labels as children.
        held = [.. Harbour.Look.Purse.Select(static _ => new Label("", Lettering.OnBlue with { Size = 52 }) { Ticking = true, Offset = new(34, 3) })];
        Header.Children =
        [
            new Stack
            {
                Gap = 70,
                Children = [.. Harbour.Look.Purse.Select((type, i) =>
                {
                    var icon = new Image { Anchor = Anchor.Left, Size = new(112), Offset = new(10, 4) };
                    ResLoadMgr.Instance.LoadPro(icon, ItemContoller.Instance.GetPropId(type));
                    return new Image(Skins.Pill) { Size = new(270, 92), Children = [held[i], icon] };
                })],
            },
        ];
        // An empty Offers array marks a title, and anything else is a line of cards. KindOf and
        // HeightOf both use this test, and NewLine and Fill depend on its result.
        lines = List.Add(new ListView<RectNode>(NewLine, Fill)
        {
            Anchor = Anchor.Fill,
            KindOf = i => rows[i].Offers.Length == 0 ? 0 : 1,
            HeightOf = i => rows[i].Offers.Length == 0 ? 136 : ExchangeCard.High,
            Gap = 16, Margin = 12,
        });
    }

    protected override void Refresh()
    {
        lines.ScrollTo(0);
        ShowOffers();
    }

    /// <summary>Updates the offers without scrolling, so the list stays in place after an exchange.</summary>
    void ShowOffers()
    {
        for (int i = 0; i < held.Length; i++) held[i].Text = I18N.Amount(UserModel.Instance.Held(Harbour.Look.Purse[i]));
        var shop = Harbour.Exchange;
        // Offers that aren't locked get key 0 and so come first. Locked ones are grouped by Unlock
        // rounded up, lowest first: 1.2 and 2 share the key 2, while 2.5 goes under 3. Within a
        // group the shop's order is kept.
        rows =
        [
            .. shop.Offers
                .GroupBy(offer => shop.IsLocked(offer) ? MathF.Ceiling(offer.Unlock) : 0)
                .OrderBy(static group => group.Key)
                .SelectMany(static group =>
                {
                    // Seven offers become lines of 3, 3 and 1.
                    var cut = group.Chunk(InALine).Select(line => (group.Key, line));
                    // Only locked groups get a title. It carries the Unlock of the group's first
                    // offer as it is, not the rounded key.
                    return group.Key > 0 ? cut.Prepend((group.First().Unlock, [])) : cut;
                }),
        ];
        // Set after rows is replaced, since the list's callbacks look up their index in rows.
        lines.Count = rows.Length;
    }

    /// <summary>
    /// The kind comes from KindOf. A new kind of line needs a case there, here, in HeightOf and in
    /// Fill.
    /// </summary>
    static RectNode NewLine(int kind) => kind == 0 ? new ExchangeTitle() : new ExchangeLine(InALine, Harbour.Look, Ask);

    void Fill(RectNode line, int i)
    {
        // The cast below holds because NewLine creates an ExchangeLine for each kind other than 0.
        if (line is ExchangeTitle title) title.Show(rows[i].Unlock);
        else ((ExchangeLine)line).Show(rows[i].Offers, Harbour.Exchange);
    }

    /// <summary>
    /// WhyNot returns the id of a text, or null when the offer can be bought. The callback looks
    /// the page up again after the exchange and does nothing if the page is no longer found.
    /// </summary>
    static void Ask(IExchangeOffer offer)
    {
        if (Harbour.Exchange.WhyNot(offer) is { } reason) UITipView.OnShow(I18N.GetText(reason));
        else UIExchangeSure.OnShow(Harbour, offer, static () => UIManager.Instance.GetUIPanle<UIContestExchange<T>>()?.ShowOffers());
    }
}

/// <summary>The title above a group of locked offers. It says what unlocks them.</summary>
sealed class ExchangeTitle : RectNode
{
    readonly TextI18N words;

    public ExchangeTitle() => Children =
    [
        new Image(Skins.Tip)
        {
            Size = new(720, 84),
            Children =
            [
                new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.Left, Size = new(96), Offset = new(20, 6) },
                words = new TextI18N("ID1438", Lettering.OnScene with { Size = 42 }) { Inset = new(84, 6, 30, 10), Wrap = false },
            ],
        },
    ];

    public void Show(float unlock) => words.SetKeyId("ID1438", unlock);
}

/// <summary>
/// A line with a fixed number of equally wide cards. The cards are created once and then filled
/// with whichever offers the line has to show.
/// </summary>
sealed class ExchangeLine : RectNode
{
    readonly ExchangeCard[] cards;

    /// <summary>
    /// Card i reaches from i/count to (i+1)/count of the width, so the middle one of three covers
    /// about 0.33 to 0.67. The conversion to float matters, because whole-number division would
    /// give 0 for each left edge. The negative width leaves a gap between cards.
    /// </summary>
    public ExchangeLine(int count, HarbourLook look, Action<IExchangeOffer> touched) => Children = cards =
    [
        .. Enumerable.Range(0, count).Select(i =>
            new ExchangeCard(look, touched) { Anchor = Anchor.Stretch((float)i / count, 0, (i + 1f) / count, 1), Size = new(-18, 0) }),
    ];

    public void Show(IExchangeOffer[] offers, ExchangeShop shop)
    {
        for (int i = 0; i < cards.Length; i++)
        {
            // With a single offer, the first card is shown and the others are hidden. Hidden cards
            // keep their old content until they are needed again.
            cards[i].Active = i < offers.Length;
            if (i < offers.Length) cards[i].Show(offers[i], shop);
        }
    }
}

/// <summary>An exchange offer with its price and how often it can still be bought.</summary>
sealed class ExchangeCard : ButtonAnimation
{
    public const float High = 388;

    readonly UIAwardLay thing;
    readonly TextI18N left, none, discount;
    readonly RectNode price, badge;
    readonly Label cost;
    readonly Image locked, tick;
    /// <summary>
    /// The offer shown now. The tap handler is created once and reads this field at the time of the
    /// tap, so a refilled card passes on its new offer. Before the first Show it is null and a tap
    /// does nothing.
    /// </summary>
    IExchangeOffer? offer;

    public ExchangeCard(HarbourLook look, Action<IExchangeOffer> touched)
    {
        (Sprite, Clicked) = (Skins.Card, () =>
        {
            if (offer is not null) touched(offer);
        });
        var points = new Image { Size = new(66) };
        // Prices are shown in the first currency of the purse, the same for each offer, so the
        // icon is loaded once here and not in Show.
        ResLoadMgr.Instance.LoadPro(points, ItemContoller.Instance.GetPropId(look.Purse[0]));
        Children =
        [
            thing = new UIAwardLay(width: 184) { Anchor = Anchor.Top, Offset = new(0, -112) },
            left = new TextI18N("ID1344", Lettering.Reading with { Size = 36 })
            {
                Anchor = Anchor.BottomStretch, Size = new(-24, 44), Offset = new(0, 150), Wrap = false, SmallestSize = 28,
            },
            price = new Image(Skins.GreenButton)
            {
                Anchor = Anchor.BottomStretch, Size = new(-48, 92), Offset = new(0, 70),
                Children =
                [
                    new Stack
                    {
                        Gap = 14, Offset = new(0, 8),
                        Children = [points, cost = new Label("", Lettering.OnGreen with { Size = 50 }) { Ticking = true }],
                    },
                ],
            },
            none = new TextI18N("ID1343", Lettering.Reading with { Size = 38, Weight = TextWeight.Black })
            {
                Anchor = Anchor.BottomStretch, Size = new(-30, 90), Offset = new(0, 72), SmallestSize = 28,
            },
            locked = new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.BottomRight, Size = new(110), Offset = new(-44, 138) },
            tick = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Bottom, Size = new(110), Offset = new(0, 64) },
            badge = new Image(Skins.RedButton)
            {
                Anchor = Anchor.TopLeft, Size = new(184, 80), Offset = new(102, -18), Angles = new(0, 0, 6),
                Children = [discount = new TextI18N("", Lettering.OnRed with { Size = 38 }) { Inset = new(12, 4, 12, 16), SmallestSize = 28 }],
            },
        ];
    }

    public void Show(IExchangeOffer offer, ExchangeShop shop)
    {
        this.offer = offer;
        // Locked comes before the other states. LeftOf returns null for an offer without a limit,
        // which isn't equal to 0, so such an offer is never gone. An offer can be gone and owned
        // at once, and then the tick is shown instead of the sold-out text.
        bool isLocked = shop.IsLocked(offer), isGone = !isLocked && shop.LeftOf(offer) == 0, isOwned = !isLocked && shop.Owns(offer.ItemId);
        Sprite = isLocked || isGone || isOwned ? Skins.BlueCard : Skins.Card;
        thing.Init(new(offer.ItemId, offer.ItemCount));
        // An owned item is faded only if it is also gone.
        thing.Alpha = isLocked || isGone ? 0.55f : 1;
        left.Active = !isLocked && !isGone && shop.LeftOf(offer) is not null;
        // The 0 is only a filler for offers without a limit, whose text is hidden by the line
        // above.
        left.SetKeyId("ID1344", shop.LeftOf(offer) ?? 0);
        (price.Active, none.Active, locked.Active, tick.Active) = (!isGone && !isOwned, isGone && !isOwned, isLocked, isOwned);
        // The price is faded while the offer can't be bought.
        price.Alpha = shop.WhyNot(offer) is null ? 1 : 0.55f;
        cost.Text = I18N.Amount(offer.ExchangePoint);
        // The discount is only displayed. The price above is ExchangePoint as it stands, with
        // nothing taken off here.
        badge.Active = offer.Discount > 0;
        discount.SetKeyId("ID986", offer.Discount);
    }
}

/// <summary>The pop-up in which the player chooses how many to exchange.</summary>
public sealed class UIExchangeSure : UIEffectPanel
{
    /// <summary>
    /// Used for the item's place in the constructor and for the stage in Refresh, so that both move
    /// together when it changes.
    /// </summary>
    const float Land = 470;

    readonly PopUpPanel panel;
    readonly RectNode place;
    readonly Image thing;
    readonly Label amount, count, cost;
    readonly TextI18N left;
    readonly Slider slider;
    readonly RectNode choice;
    readonly Image points;
    (Harbour Harbour, IExchangeOffer Offer, Action Changed) about;
    /// <summary>
    /// The highest count that the shop allows, and the count chosen now. Choose keeps times at 1 or
    /// more, even when most is 0.
    /// </summary>
    int most = 1, times = 1;

    protected override bool EntersAgain => true;

    /// <summary>
    /// The delegate has to fill about before Refresh reads it, since its parts are null by default.
    /// </summary>
    public static void OnShow(Harbour harbour, IExchangeOffer offer, Action changed) =>
        UIManager.Instance.Show<UIExchangeSure>(view => view.about = (harbour, offer, changed));

    public UIExchangeSure()
    {
        Children =
        [
            PopUpBk(),
            PopUp = panel = new PopUpPanel("ID30216", OnCloseClick)
            {
                Size = new(920, 1320),
                Content =
                [
                    place = new RectNode("place")
                    {
                        Anchor = Anchor.Top, Offset = new(0, -Land + 120),
                        Children =
                        [
                            thing = new Image { Size = new(400), Offset = new(0, 124), KeepsShape = true },
                            amount = new Label("", Lettering.OnScene with { Size = 84 }) { Offset = new(0, -74) },
                        ],
                    },
                    left = new TextI18N("ID1344", Lettering.Reading with { Size = 42 })
                    {
                        Anchor = Anchor.Bottom, Size = new(700, 60), Offset = new(0, 606), Wrap = false,
                    },
                    choice = new RectNode("choice")
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 410),
                        Children =
                        [
                            Step("–", -340, -1), Step("+", 340, 1),
                            new TextButton(Skins.BlueButton, Lettering.OnBlue, "ID1197", () => Choose(most)) { Size = new(190, 100), Offset = new(307, 112) },
                            new Image(Skins.Pill)
                            {
                                Size = new(200, 92), Offset = new(0, 84),
                                Children = [count = new Label("1", Lettering.OnBlue with { Size = 60 }) { Ticking = true, Offset = new(0, 3) }],
                            },
                            slider = new Slider(Skins.Track, Skins.Bar, new Image(Skins.OrangeButton) { Size = new(84, 88) })
                            {
                                Size = new(480, 58), Offset = new(0, -40),
                            },
                        ],
                    },
                    new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30216", Buy)
                    {
                        Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 90),
                    },
                    new Stack
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 236), Gap = 12,
                        Children =
                        [
                            points = new Image { Size = new(90) },
                            cost = new Label("", Lettering.OnScene with { Size = 64 }) { Ticking = true },
                        ],
                    },
                ],
            },
        ];
        // Turns the slider's 0 to 1 into a count from 1 to most. With most at 5, a part of 0.6
        // gives 2.4, rounded to 2, so the count is 3. Choose then moves the slider to 0.5, which
        // maps to 3 again.
        slider.Changed += part => Choose(1 + (int)MathF.Round(part * (most - 1)));
    }

    /// <summary>
    /// Adds to the count held at the time of the tap. Choose limits the result, so a step below 1
    /// or above most changes nothing.
    /// </summary>
    ButtonAnimation Step(string sign, float x, int by) => new(Skins.BlueButton, () => Choose(times + by))
    {
        Size = new(124, 128), Offset = new(x, -34),
        Children = [new Label(sign, Lettering.OnBlue with { Size = 80 }) { Offset = new(0, 10) }],
    };

    protected override void Refresh()
    {
        var (harbour, offer, _) = about;
        // Has to come before Choose, which limits the count by it.
        most = harbour.Exchange.Most(offer);
        panel.Stage = new(harbour.Look.Stage, Land);
        ResLoadMgr.Instance.LoadPro(points, ItemContoller.Instance.GetPropId(harbour.Look.Purse[0]));
        left.Active = offer.LimitCount > 0;
        left.SetKeyId("ID1344", most);
        // With one or none to buy there is nothing to choose, and the count stays 1.
        choice.Active = most > 1;
        // Clears the count left from an earlier offer and fills in the picture, amount, price and
        // slider for this one.
        Choose(1);
        place.ScaleTo(1, 0.35f, Ease.OutBack).From(0.6f);
    }

    /// <summary>
    /// The buttons, the slider and Refresh all set the count through this method, so what is shown
    /// matches what Buy exchanges.
    /// </summary>
    void Choose(int count)
    {
        // Math.Clamp throws if the upper limit is below the lower one, so a most of 0 is raised to
        // 1.
        times = Math.Clamp(count, 1, Math.Max(most, 1));
        // An offer of 5 items taken 3 times shows 15. The price below is multiplied as a long, so
        // that a large total doesn't overflow an int.
        PropsClass wanted = new(about.Offer.ItemId, about.Offer.ItemCount * times);
        ResLoadMgr.Instance.LoadPro(thing, wanted.PropID, isGoldChange: true);
        amount.Text = UIAwardLay.AmountOf(wanted);
        (this.count.Text, cost.Text) = ($"{times}", I18N.Amount((long)about.Offer.ExchangePoint * times));
        // The reverse of the slider handler: with most at 5, counts 1, 3 and 5 give 0, 0.5 and 1.
        // When most is 1 the division would be by zero, so the bar is simply full.
        slider.Value = most > 1 ? (times - 1f) / (most - 1) : 1;
    }

    /// <summary>Makes the exchange. Ignores taps while the pop-up is closing, so a double tap doesn't buy twice.</summary>
    void Buy()
    {
        // The order matters: Exchange isn't called at all unless the pop-up is active. If it
        // returns null, the pop-up stays open and the page isn't updated.
        if (!IsAcitive() || about.Harbour.Exchange.Exchange(about.Offer, times) is not { } rewards) return;
        Close();
        about.Changed();
        UIResultAwardView.OnShow(rewards, isEndFly: false);
    }
}
