/*
 * Sells the golden pass and celebrates the purchase. The offer is made by UIGatePassActive, which
 * UILevelGatePass, a strip for the screen of a lost level, opens with its own callback and reason.
 * After a purchase the panel closes and hands the callback to UIGatePassBuySuc, which has it
 * called when the celebration closes. A player who leaves the offer without buying never triggers
 * the callback.
 */
namespace Tumbletray.Game;

/// <summary>Sells the golden pass and shows its advantages.</summary>
public sealed class UIGatePassActive : UIEffectPanel
{
    readonly TextI18N reason;
    readonly PriceButton price;
    /// <summary>
    /// Replaced on each OnShow, also by null, so that no callback is left from an earlier offer.
    /// </summary>
    Action? bought;
    int _failType;

    internal PriceButton BuyBtn => price;

    /// <param name="buyCall">Called when the player has bought the pass and has seen what comes with it.</param>
    /// <param name="failType">Why the player has just lost a level: 1 for a full tray, 2 for running out of time; 0 if this isn't about a
    /// level.</param>
    public static void OnShow(Action? buyCall = null, int failType = 0) =>
        UIManager.Instance.Show<UIGatePassActive>(view => (view.bought, view._failType) = (buyCall, failType));

    public UIGatePassActive()
    {
        // Assigned deep inside the tree below and filled after it, once the whole panel exists.
        FrameCom face;
        Children =
        [
            PopUpBk(),
            PopUp = new PopUpPanel("ID31802", OnCloseClick)
            {
                Stage = new(PassLook.Now.Place, 480), Size = new(960, 1590),
                Content =
                [
                    new Image { Sprite = Things.LargePortrait("chest_open_gold"), Anchor = Anchor.Top, Offset = new(0, -250), Size = new(350) },
                    new TimeFinshedAni(static () => PassModel.Instance.SecondsLeft) { Anchor = Anchor.Top, Offset = new(0, -24) },
                    reason = new TextI18N("", Lettering.Reading with { Size = 44 })
                    {
                        Anchor = Anchor.Top, Offset = new(0, -596), Size = new(800, 120), SmallestSize = 28,
                    },
                    new Stack
                    {
                        Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -680), Vertical = true, Gap = 18,
                        Children =
                        [
                            Perk(new Image { Sprite = Things.Portrait("heart"), Size = new(128) }, "ID31806", PassModel.PremiumLives),
                            Perk(face = new FrameCom { Size = new(124) }, "ID31807"),
                            Perk(new Image { Sprite = Things.Portrait("noads"), Size = new(128) }, "ID20013"),
                        ],
                    },
                    price = new PriceButton(null, OnActivePassBtn) { Anchor = Anchor.Bottom, Offset = new(0, 100), Size = new(520, 180) },
                ],
            },
        ];
        // A preview: the player's own look, but with frame 1 and no badge. The copy made by "with"
        // leaves the real look as it is.
        face.Show(PlayerLook.Own with { Frame = 1, Badge = 0 });
    }

    /// <summary>
    /// Places the picture itself, so callers give only its size. The args fill the gaps in the
    /// text, as the number of lives does.
    /// </summary>
    static Image Perk(RectNode picture, string textId, params object[] args)
    {
        (picture.Anchor, picture.Offset) = (Anchor.Left, new(96, 4));
        var words = new TextI18N(textId, Lettering.Reading with { Size = 46 }, args) { Inset = new(184, 10, 30, 16), SmallestSize = 28 };
        return new(Skins.Card) { Size = new(800, 148), Children = [picture, words] };
    }

    protected override void Refresh()
    {
        VanteoEventMark.ShowPurchase(KXCString.storeNode_passport);
        CommonModel.Instance.IsTodayGatePassAcitive = true;
        // Any value other than 0 and 1 gets the text for running out of time.
        reason.SetKeyId(_failType switch { 0 => "ID31805", 1 => "ID974", _ => "ID973" });
        // Set each time the panel is shown, as the button is built without a price.
        price.Money = Checkout.Money(PassModel.PremiumPrice);
    }

    void OnActivePassBtn()
    {
        if (!PassModel.Instance.IsActExsit()) UITipView.OnShow(I18N.GetText("ID524"));
        // Without a purchase the panel stays open and the callback isn't used.
        if (!PassModel.Instance.UnLockPay()) return;
        // Kept in a local before closing, so that nothing that happens on the way out can change
        // which callback the celebration receives.
        var next = bought;
        OnCloseClick();
        UIGatePassBuySuc.OnShow(next);
    }

    [PictureScene("pass-offer")]
    static void Picture(Host host)
    {
        UIGatePass.BeginAtHome(host);
        OnShow(failType: 1);
    }
}

/// <summary>Celebrates the purchase of the golden pass. Its immediate advantages fly to their places.</summary>
public sealed class UIGatePassBuySuc : UIEffectPanel
{
    /// <summary>
    /// Seconds between the tips. They start to grow at 0, 0.2 and 0.4, and as each takes 0.4, the
    /// last is done at 0.8.
    /// </summary>
    const float Gap = 0.2f;

    /// <summary>
    /// The order counts: the constructor writes the number of lives on the first and puts the
    /// player's frame into the second, and OnCloseClick picks each target by index.
    /// </summary>
    readonly Image[] tips;
    readonly FrameCom face;
    readonly RectNode burst;
    /// <summary>
    /// Set by the first tap, so that further taps during the flight don't start it again. Refresh
    /// clears it.
    /// </summary>
    bool isInClose;

    public override PlaneType PlaneType => PlaneType.Destory;

    public static void OnShow(Action? closeCall = null) => UIManager.Instance.Show<UIGatePassBuySuc>(closed: closeCall);

    public UIGatePassBuySuc()
    {
        Children =
        [
            Place("party"),
            new Image(Bits.Rays) { Size = new(1900), Offset = new(0, Festival.Top.Y + 130), Tint = Festival.Beams }.Repeat(Reactions.Turn),
            burst = new RectNode("burst") { Anchor = Anchor.Top, Offset = new(0, 60) },
            new TextI18N("ID31802", Lettering.OnOrange with { Size = 120, Fill = 0xFFF7B8, FillBelow = 0xFFC02E })
            {
                Offset = new(0, 60), Size = new(960, 170), Wrap = false,
            },
            new Stack { Gap = 12, Offset = Festival.Top + new Vector2(0, 110), Children = tips = [Perk("heart"), Perk(""), Perk("noads")] },
            new TextI18N("ID30222", Lettering.OnScene with { Size = 56 }) { Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(900, 90) }
                .Repeat(UIResultAwardView.Breathe),
            new Button { Anchor = Anchor.Fill, IsWayOut = true, Clicked = OnCloseClick },
        ];
        tips[0].Add(new Label($"{PassModel.PremiumLives}", Lettering.OnRed with { Size = 110 }) { Offset = new(0, 6) });
        tips[1].Add(face = new FrameCom { Anchor = Anchor.Fill });
    }

    /// <summary>
    /// An empty name gives a tip without a picture of its own, for the frame that is added to it
    /// later.
    /// </summary>
    static Image Perk(string thing) => new() { Sprite = thing == "" ? null : Things.LargePortrait(thing), Size = new(232) };

    protected override void Refresh()
    {
        isInClose = false;
        face.Show(PlayerLook.Own);
        SoundManager.Instance.PlaySound("buyPassSuc.mp3");
        // Removes confetti from an earlier showing, which would otherwise pile up under the new.
        burst.DestroyChildren();
        burst.Add(new Particles(Bursts.Confetti));
        for (int i = 0; i < tips.Length; i++)
        {
            (tips[i].Alpha, tips[i].Scale) = (1, Vector3.Zero);
            tips[i].ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(i * Gap);
        }
    }

    public override void OnCloseClick()
    {
        if (isInClose) return;
        isInClose = true;
        for (int i = 0; i < tips.Length; i++)
        {
            var tip = tips[i];
            // The lives fly to where unlimited lives are shown; the other two tips share the
            // magnet's place.
            var to = UtilsTools.Instance.GetObjByRewardId(i == 0 ? Prop.UnlimitedLives : Prop.Magnet);
            // The bow bends through a point 0.6 to the right of the middle: from x = -1 to x = 2
            // the middle is 0.5, so it passes by 1.1.
            var aside = (tip.WorldPosition + to.WorldPosition) / 2 + new Vector3(0.6f, 0, 0);
            tip.MoveInBow(aside, to.WorldPosition, 0.6f, Ease.InQuad).Delay(i * 0.08f);
            tip.ScaleTo(0.4f, 0.6f, Ease.InQuad).Delay(i * 0.08f);
            // Begins 0.04 seconds before the tip lands, so that it vanishes on arrival and not on
            // the way.
            tip.FadeTo(0, 0.12f).Delay(0.56f + i * 0.08f);
        }
        // The last tip starts at 0.16 and lands at 0.76. More tips or longer delays need a longer
        // wait here, or the view closes in mid-flight.
        After(0.8f, Close);
    }

    [PictureScene("pass-bought")]
    static void Picture(Host host)
    {
        UIGatePass.Begin(host);
        PassModel.Instance.UnLockPay();
        OnShow();
    }
}

/// <summary>
/// Sells the golden pass on the screen that offers to continue a lost level, because the pass continues it, too. It isn't shown on the
/// player's first day.
/// </summary>
sealed class UILevelGatePass : Image
{
    readonly TextI18N des;
    /// <summary>
    /// Does nothing until Init has run, so it is never null.
    /// </summary>
    Action buyCall = () => { };
    int failType;

    public UILevelGatePass() : base(Skins.OwnRow)
    {
        Size = new(810, 160);
        Children =
        [
            new Image { Sprite = Things.Portrait(PassLook.Now.Charm), Anchor = Anchor.Left, Size = new(140), Offset = new(80, 6) },
            des = new TextI18N("ID973", Lettering.Reading with { Size = 40 }) { Inset = new(152, 12, 298, 22), SmallestSize = 28 },
            BuyBtn = new PriceButton(null, OnBuyBtn) { Anchor = Anchor.Right, Size = new(244, 112), Offset = new(-142, 4) },
        ];
    }

    internal PriceButton BuyBtn { get; }

    /// <param name="buyCall">Called when the player has bought the pass.</param>
    public void Init(Action buyCall, int failType)
    {
        (this.buyCall, this.failType) = (buyCall, failType);
        // Decided anew at each Init, so a strip that was hidden once can come back.
        Active = PassModel.Instance.IsPremiumOffered && CommonModel.Instance.LoginDay > 1;
        // Unlike the panel, the strip has no text of its own for 0: everything but 1 reads as
        // running out of time.
        des.SetKeyId(failType == 1 ? "ID974" : "ID973");
        BuyBtn.Money = Checkout.Money(PassModel.PremiumPrice);
    }

    /// <summary>
    /// Only passes the callback on. It runs when the celebration has closed, so whatever the caller
    /// does with it waits until then.
    /// </summary>
    void OnBuyBtn() => UIGatePassActive.OnShow(buyCall, failType);

    [PictureScene("continue-pass")]
    static void Picture(Host host)
    {
        var level = LevelScenes.Start(host, 20);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        PassModel.Instance.StartPass();
        // On day 1 Init would hide the strip.
        CommonModel.Instance.LoginDay = 2;
        LevelScenes.Fill(level, 1, 1, 1, 1, 1, 1, 1);
    }
}
