namespace Tumbletray.Game;

/// <summary>A season begins, or one is over and the player gets what was left of it.</summary>
public sealed class UIGatePassContinue : UIEffectPanel
{
    readonly TextI18N tipLabel;
    readonly Image charm, unClockPic;
    readonly Button go, claim;
    PassResult? result;

    internal bool IsNew => result is null;

    /// <param name="result">Of the season that is over, already granted; null for a new one.</param>
    public static void OnShow(PassResult? result, Action next) => UIManager.Instance.Show<UIGatePassContinue>(view => view.result = result, next);

    public UIGatePassContinue() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID1087", OnCloseClick)
        {
            Size = new(860, 1060),
            Content =
            [
                new ShiningRays { Offset = new(0, 160) },
                charm = new Image { Offset = new(0, 170), Size = new(420) }.Repeat(static charm => new Sequence().Append(charm.TurnTo(6, 1.2f, Ease.InOutSine).From(-6).Loop(2, back: true))),
                unClockPic = new Image { Sprite = Things.Portrait("lock"), Offset = new(130, 50), Size = new(170) },
                new TimeFinshedAni(() => result is null ? PassModel.Instance.SecondsLeft : 0) { Anchor = Anchor.Top, Offset = new(0, -20) },
                tipLabel = new TextI18N("", Lettering.Reading with { Size = 50 }) { Anchor = Anchor.Bottom, Offset = new(0, 300), Size = new(720, 150) },
                go = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnClickContinue) { Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 180) },
                claim = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID11", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 180) },
            ],
        },
    ];

    protected override void Refresh()
    {
        bool isOver = result is not null;
        charm.Sprite = Things.LargePortrait(PassLook.Now.Charm);
        (unClockPic.Active, claim.Active, go.Active) = (isOver, isOver, !isOver);
        tipLabel.SetKeyId(isOver ? "ID885" : "ID888");
    }

    void OnClickContinue()
    {
        var callBack = HandOn();
        Close();
        UIGatePass.OnShow(callBack);
    }

    /// <summary>The box of coins first, then everything else.</summary>
    public override void OnCloseClick()
    {
        var (callBack, left) = (HandOn(), result);
        Close();
        if (left is null) callBack();
        else if (left.Box > 0) UIRewardBoxView.OnShow([new(1000, left.Box)], ResChangeType.WendlePassPay, ShowRest, isGiveReward: false);
        else ShowRest();

        void ShowRest() => UIResultAwardView.OnShow(left.Rewards, ResChangeType.WendlePass, callBack, AwardType.GatePass, isAddReward: false);
    }

    [PictureScene("pass-begins")]
    static void Picture(Host host)
    {
        UIGatePass.Begin(host);
        OnShow(null, () => { });
    }

    [PictureScene("pass-over")]
    static void Over(Host host)
    {
        UIGatePass.Begin(host);
        OnShow(new([new(1000, 800), new(1002, 3)], 400), () => { });
    }
}

/// <summary>How the pass works, in four pictures.</summary>
public sealed class UIGatePassDetail : UIEffectPanel
{
    readonly Image[] tips;

    public static void OnShow() => UIManager.Instance.Show<UIGatePassDetail>();

    public UIGatePassDetail() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID30225", OnCloseClick)
        {
            Size = new(960, 1240),
            Content = [new Stack { Vertical = true, Gap = 26, Children = tips = [Tip("star", "ID31803"), Tip("key", "ID31804"), Tip("chest_open_gold", "ID31805"), Tip("coins", "ID971")] }],
        },
    ];

    static Image Tip(string thing, string textId) => new(Skins.Card)
    {
        Size = new(840, 236),
        Children =
        [
            new Image { Sprite = Things.Portrait(thing), Anchor = Anchor.Left, Size = new(184), Offset = new(124, 6) },
            new TextI18N(textId, Lettering.Reading with { Size = 46 }) { Inset = new(240, 16, 36, 24), SmallestSize = 28 },
        ],
    };

    protected override void Refresh()
    {
        for (int i = 0; i < tips.Length; i++) tips[i].ScaleTo(1, 0.25f, Ease.OutBack).From(0).Delay(0.12f * i);
    }

    [PictureScene("pass-help")]
    static void Picture(Host host)
    {
        UIGatePass.Begin(host);
        OnShow();
    }
}
