namespace Tumbletray.Game;

/// <summary>Sells three of a booster that the player has run out of. The level waits meanwhile.</summary>
public sealed class UIBuyPro : UIEffectPanel
{
    const int Pack = 3;

    readonly PopUpPanel panel;
    readonly TextI18N des;
    readonly Image itemIcon;
    LevelItemConfigDB booster = null!;

    internal PriceButton BuyBtn { get; }

    /// <param name="closed">Called when the view has closed, whether or not the player has bought anything.</param>
    public static void OnShow(LevelItemType type, Action? closed = null)
    {
        if (LevelItemController.Instance.GetLevelItemConfigDB(type) is { } row) UIManager.Instance.Show<UIBuyPro>(view => view.booster = row, closed);
    }

    public UIBuyPro()
    {
        Children =
        [
            PopUpBk(),
            new TopBar { Anchor = Anchor.Top, Offset = TopBar.Place },
            PopUp = panel = new PopUpPanel("", OnCloseClick)
            {
                Stage = new("table", 540), Size = new(860, 1170),
                Content =
                [
                    itemIcon = new Image { Anchor = Anchor.Top, Offset = new(0, -250), Size = new(400), KeepsShape = true },
                    new Label($"x{Pack}", Lettering.OnOrange with { Size = 110 }) { Anchor = Anchor.Top, Offset = new(218, -236) },
                    des = new TextI18N("", Lettering.Reading with { Size = 52 })
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 360), Size = new(720, 150), SmallestSize = 36,
                    },
                    BuyBtn = new PriceButton(null, OnBuyBtn) { Anchor = Anchor.Bottom, Offset = new(0, 130), Size = new(560, 190) },
                ],
            },
        ];
        this.HoldsLevel();
    }

    protected override void Refresh()
    {
        panel.Title.SetKeyId(booster.PropName);
        des.SetKeyId(booster.PropDes);
        BuyBtn.Price = booster.PropPrice;
        ResLoadMgr.Instance.LoadPro(itemIcon, booster.ProId);
        itemIcon.ScaleTo(1, 0.5f, Ease.OutElastic).From(0.4f);
    }

    void OnBuyBtn()
    {
        if (!BuyBtn.TryPay(ResChangeType.BuyProps)) return;
        VanteoEventMark.EventBuyBooster(booster.ProId, BuyBtn.Price);
        UserModel.Instance.OnReciveReward(booster.ProId, Pack, ResChangeType.LevelBuyProps);
        OnCloseClick();
    }

    [PictureScene("buy-booster")]
    static void Picture(Host host) => LevelScenes.Show(host, 12, () => OnShow(LevelItemType.LevelItemType_Refresh));
}
