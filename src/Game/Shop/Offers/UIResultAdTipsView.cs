/*
 * Announces the film after a won level, plays it, and then hands out coins beside an offer to
 * remove ads. One panel serves both halves: Refresh shows the announcement and starts CountDown,
 * which plays the film and switches to the coins through Show. The coin button, the close click
 * and a finished purchase all end in OnGetAward, which pays the coins, closes the page and calls
 * `next`. Coins and offers are read afresh from the pop_n_lvComplete entry at each use.
 */
namespace Tumbletray.Game;

/// <summary>
/// Between two levels a film is announced, and whoever has seen it gets some coins for it. Those who don't want any more of them are told
/// how to be rid of them.
/// </summary>
public sealed class UIResultAdTipsView : UIEffectPanel
{
    /// <summary>
    /// Notice is the number the countdown starts from; NoAds is the prop that leads the reward box
    /// after a purchase.
    /// </summary>
    const int Notice = 2, NoAds = 1013;

    readonly PopUpPanel panel;
    readonly TextI18N tipsText;
    readonly Image award, clapper;
    readonly Label awardGold, before, percent, addGold;
    readonly RectNode buyItem, discount, coins;
    readonly Button getBtn;
    /// <summary>
    /// Does nothing until OnShow sets it, so a page shown without it, as in Picture, can still be
    /// closed.
    /// </summary>
    Action next = () => { };

    internal Button GetAwardBtn => getBtn;

    static KXOPSItem? Tips => VanteoSdkManager.Instance.GetPosItem(KXCOPSNode.pop_n_lvComplete);

    /// <summary>
    /// The entry's parts go by position: 0 holds the film's coins, 1 and 2 are packs for sale. Null
    /// if the entry or the part is missing.
    /// </summary>
    static KXOPSItem? Part(int place) => Tips?.GetKXOPSItemList().ElementAtOrDefault(place);

    /// <summary>
    /// Adds up the amounts of all rewards in part 0 without looking at their kind, and OnGetAward
    /// pays the sum as coins. That part must therefore hold nothing but coins. Without the part it
    /// is 0.
    /// </summary>
    static int Coins => Part(0)?.Rewards.Sum(static reward => reward.PropNum) ?? 0;

    /// <summary>With coins and for less, if there is such an offer today.</summary>
    static KXOPSItem? Offer => new[] { Part(2), Part(1) }.FirstOrDefault(static offer => offer is { IsOffered: true });

    /// <summary>Shows the film that is due after a won level, if there is one, and goes on.</summary>
    public static void OnShow(Action next)
    {
        // Without a film or without the entry there is nothing to announce, so the ad manager gets
        // `next` directly and this page is left out.
        if (!ADManager.Instance.HasInterstitial(KXCOPSNode.n_lvComplete) || Tips is null) ADManager.Instance.ShowInterstitial(KXCOPSNode.n_lvComplete, next);
        else UIManager.Instance.Show<UIResultAdTipsView>(view => view.next = next);
    }

    public UIResultAdTipsView() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("ID1097")
        {
            Size = new(900, 1330),
            Content =
            [
                clapper = new Image { Sprite = Things.LargePortrait("clapperboard"), Anchor = Anchor.Top, Size = new(360), Offset = new(0, -220) }.Repeat(Reactions.Beat),
                tipsText = new TextI18N("ID1032", Lettering.Reading with { Size = 56 }) { Anchor = Anchor.Top, Size = new(760, 100), Offset = new(0, -470) },
                award = new Image { Sprite = Things.LargePortrait("coins"), Anchor = Anchor.Top, Size = new(320), Offset = new(0, -170) },
                awardGold = new Label("", Lettering.OnOrange with { Size = 100 }) { Anchor = Anchor.Top, Offset = new(0, -340) },
                getBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID11", OnGetAward) { IsWayOut = true, Anchor = Anchor.Top, Size = new(520, 170), Offset = new(0, -480) },
                buyItem = new Image(Skins.Card)
                {
                    Anchor = Anchor.Bottom, Size = new(800, 420), Offset = new(0, 210),
                    Children =
                    [
                        new Image { Sprite = Things.Portrait("noads"), Size = new(220), Offset = new(-250, 70) },
                        coins = new Image
                        {
                            Sprite = Things.Portrait("coins"), Size = new(160), Offset = new(-40, 90), Children = [addGold = new Label("", Lettering.OnOrange with { Size = 60 }) { Offset = new(0, -80) }],
                        },
                        discount = new RectNode("discount")
                        {
                            Anchor = Anchor.Fill,
                            Children =
                            [
                                before = new Label("", Lettering.Reading with { Size = 56 }) { Offset = new(230, 100) },
                                new Block(0xE8304A) { Anchor = Anchor.Centre, Size = new(180, 8), Offset = new(230, 100), Angles = new(0, 0, 6) },
                                new Image(Skins.RedButton)
                                {
                                    Anchor = Anchor.TopRight, Size = new(190, 92), Offset = new(-60, 0), Angles = new(0, 0, -6), Children = [percent = new Label("", Lettering.OnRed with { Size = 50 }) { Offset = new(0, 8) }],
                                },
                            ],
                        },
                        BuyBtn = new PriceButton(null, OnBuy) { Anchor = Anchor.Bottom, Size = new(440, 140), Offset = new(0, 96) },
                    ],
                },
            ],
        },
    ];

    PriceButton BuyBtn { get; }

    protected override void Refresh()
    {
        Show(isSeen: false);
        Run(CountDown());
    }

    void Show(bool isSeen)
    {
        // The two halves exclude each other. OnCloseClick relies on getBtn being active in the
        // second half only.
        clapper.Active = tipsText.Active = !isSeen;
        award.Active = awardGold.Active = getBtn.Active = isSeen;
        awardGold.Text = $"+{Coins}";
        buyItem.Active = isSeen && Offer is not null;
        // The height follows the content: 760 for the announcement, 860 for the coins alone, 1280
        // with the offer below them.
        panel.Size = new(900, buyItem.Active ? 1280 : isSeen ? 860 : 760);
        if (!buyItem.Active || Offer is not { } offer) return;
        // The infos are texts by key: "9.99" and "50" would become "$9.99" and "-50%". Without
        // price_before the whole discount group is hidden, so a bare "$" is not seen.
        var infos = offer.GetInfos();
        (before.Text, percent.Text, addGold.Text, BuyBtn.Money) =
            ($"${infos.GetValueOrDefault("price_before")}", $"-{infos.GetValueOrDefault("discount")}%", $"+{offer.Rewards.Sum(static reward => reward.PropNum)}", offer.Price);
        (coins.Active, discount.Active) = (offer.Rewards.Count > 0, infos.ContainsKey("price_before"));
        buyItem.ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(0.3f);
    }

    IEnumerator<Wait> CountDown()
    {
        // With a Notice of 2 the text counts 2, 1, and the film follows after the last wait.
        for (int left = Notice; left > 0; left--)
        {
            tipsText.Args = [left];
            yield return 1;
        }
        // The coins come into view only from the film's callback, so they can't be collected
        // before it has run.
        ADManager.Instance.ShowInterstitial(KXCOPSNode.n_lvComplete, () => Show(isSeen: true));
    }

    /// <summary>They come along to the hall and land there.</summary>
    void OnGetAward()
    {
        // Several ways lead here. Once the page is no longer active, a late call must neither pay
        // the coins nor call `next` a second time.
        if (!IsAcitive()) return;
        // With no coins the flight and the payment are skipped, but the page still closes and the
        // game goes on.
        if (Coins > 0)
        {
            UIFlyRewardView.Bring(RewardFlight.Launch(RewardType.RewardType_Coin, Coins));
            UserModel.Instance.OnAddCurrency(Coins, RewardType.RewardType_Coin, ResChangeType.ResultAdInster);
        }
        Close();
        next();
    }

    void OnBuy()
    {
        // The offer is looked up again at the tap; if it is no longer offered, nothing is bought.
        if (Offer is { } offer)
            Checkout.Buy(offer, () =>
            {
                // OnGetAward is the box's callback, so a buyer also gets the film's coins and the
                // game goes on from there. The event tells listeners of the purchase without
                // waiting for that.
                UIRewardBoxView.OnShow([new(NoAds, 1), .. offer.Rewards], ResChangeType.NoAdGift, OnGetAward, pifu: 7);
                EventGlobal.DispatchEvent(EventEnum.UpdateFreeAd);
            });
    }

    public override void OnCloseClick()
    {
        // During the announcement the click does nothing: leaving then would close the page
        // without `next` being called.
        if (getBtn.Active) OnGetAward();
    }

    [PictureScene("film-coins")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(40);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        UIManager.Instance.Show<UIResultAdTipsView>();
        var view = UIManager.Instance.GetUIPanle<UIResultAdTipsView>()!;
        // The countdown has to be stopped first, or it would go on to start a film behind the
        // picture.
        view.StopRoutines();
        view.Show(isSeen: true);
    }
}
