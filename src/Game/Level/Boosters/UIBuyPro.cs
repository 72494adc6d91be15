namespace Tumbletray.Game;

/// <summary>Sells three of a booster that the player has run out of. The level waits meanwhile.</summary>
public sealed class UIBuyPro : UIEffectPanel
{
    const int Pack = 3;

    readonly PopUpPanel panel;
    readonly TextI18N des;
    readonly Image itemIcon;
    readonly TopBar balance;
    readonly Label coinNum;
    readonly RectNode price;
    LevelItemConfigDB booster = null!;

    internal Button BuyBtn { get; }

    /// <param name="closed">Comes next, whether the player has bought them or not.</param>
    public static void OnShow(LevelItemType type, Action? closed = null)
    {
        if (LevelItemController.Instance.GetLevelItemConfigDB(type) is { } row) UIManager.Instance.Show<UIBuyPro>(view => view.booster = row, closed);
    }

    public UIBuyPro()
    {
        Children =
        [
            PopUpBk(),
            balance = new TopBar { Anchor = Anchor.Top, Offset = TopBar.Place },
            PopUp = panel = new PopUpPanel("", OnCloseClick)
            {
                Size = new(860, 1080),
                Content =
                [
                    new Image(Bits.Rays) { Anchor = Anchor.Top, Offset = new(0, -250), Size = new(760), Tint = new(1, 0.92f, 0.6f, 0.8f) }
                        .Repeat(static rays => new Sequence().Append(rays.TurnTo(360, 30, Ease.Linear).From(0))),
                    itemIcon = new Image { Anchor = Anchor.Top, Offset = new(0, -250), Size = new(400), KeepsShape = true },
                    new Label($"x{Pack}", Lettering.OnOrange with { Size = 110 }) { Anchor = Anchor.Top, Offset = new(190, -390) },
                    des = new TextI18N("", Lettering.Reading with { Size = 52 }) { Anchor = Anchor.Bottom, Offset = new(0, 360), Size = new(720, 150), SmallestSize = 36 },
                    BuyBtn = new ButtonAnimation(Skins.GreenButton, OnBuyBtn)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 130), Size = new(560, 190),
                        Children =
                        [
                            price = new Stack
                            {
                                Offset = new(0, 8), Gap = 14,
                                Children = [new Image { Sprite = Things.Portrait("coin"), Size = new(104) }, coinNum = new Label("", Lettering.OnGreen with { Size = 84 })],
                            },
                        ],
                    },
                ],
            },
        ];
        this.HoldsLevel();
    }

    protected override void Refresh()
    {
        panel.Title.SetKeyId(booster.PropName);
        des.SetKeyId(booster.PropDes);
        coinNum.Text = $"{booster.PropPrice}";
        ResLoadMgr.Instance.LoadPro(itemIcon, booster.ProId);
        itemIcon.ScaleTo(1, 0.5f, Ease.OutElastic).From(0.4f);
    }

    void OnBuyBtn()
    {
        if (!UserModel.Instance.OnTryCostCurrency(booster.PropPrice, RewardType.RewardType_Coin, ResChangeType.BuyProps))
        {
            price.ShakePosition(new(14, 0, 0), 0.4f);
            balance.GoldIcon.Pulse();
            return;
        }
        UserModel.Instance.OnReciveReward(booster.ProId, Pack, ResChangeType.LevelBuyProps);
        OnCloseClick();
    }

    [PictureScene("buy-booster")]
    static void Picture(Host host) => LevelScenes.Show(host, 12, () => OnShow(LevelItemType.LevelItemType_Refresh));
}
