/*
 * Looks up a booster's row, presents it in a pop-up and trades one payment for a pack. OnShow
 * stores the row in the view, Refresh copies it into the controls that the constructor left blank,
 * and OnBuyTapped charges, grants and closes. The row must be set before Refresh runs or the
 * button is tapped, because both read it.
 */
namespace Tumbletray.Game;

/// <summary>Sells three of a booster that the player has run out of. The level waits meanwhile.</summary>
public sealed partial class UIBuyPro : UIPopUp
{
    /// <summary>
    /// Feeds both the label and the grant, so the number shown is the number given. One payment of
    /// the row's price covers the whole pack.
    /// </summary>
    const int PackSize = 3;

    readonly PopUpPanel panel;
    readonly TextI18N description;
    readonly Image itemIcon;
    LevelItemConfigDB booster = null!;

    internal PriceButton BuyButton { get; }

    /// <param name="onClosed">Called when the view has closed, whether or not the player has bought anything.</param>
    public static void OnShow(BoosterType type, Action? onClosed = null)
    {
        // Without a row for this type nothing opens, and onClosed isn't called either.
        if (BoosterTables.Instance.GetLevelItemConfigDB(type) is { } row) UIManager.Instance.Show<UIBuyPro>(view => view.booster = row, onClosed);
    }

    public UIBuyPro()
    {
        Children =
        [
            DarkBackground(),
            new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
            PopUp = panel = new PopUpPanel("", OnCloseClick)
            {
                Scene = new("table", groundDistance: 540), Size = new(860, 1170),
                Content =
                [
                    itemIcon = new Image { Anchor = Anchor.Top, Offset = new(0, -250), Size = new(400), KeepsAspectRatio = true },
                    new Label($"x{PackSize}", TextStyles.OnOrange with { Size = 110 }) { Anchor = Anchor.Top, Offset = new(218, -236) },
                    description = new TextI18N("", TextStyles.OnPanel with { Size = 52 })
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 360), Size = new(720, 150), SmallestSize = 36,
                    },
                    BuyButton = new PriceButton(textId: null, OnBuyTapped) { Anchor = Anchor.Bottom, Offset = new(0, 130), Size = new(560, 190) },
                ],
            },
        ];
        this.PauseLevelWhileActive();
    }

    protected override void Refresh()
    {
        panel.Title.SetText(booster.PropName);
        description.SetText(booster.PropDes);
        BuyButton.Price = booster.PropPrice;
        AssetLoader.Instance.LoadItemIcon(itemIcon, booster.ProId);
        itemIcon.ScaleTo(1, 0.5f, Ease.OutElastic).From(0.4f);
    }

    void OnBuyTapped()
    {
        // If the payment fails, nothing is granted and the view stays open.
        if (!BuyButton.TryPay(ChangeReason.BuyProps)) return;
        Statistics.BoosterBought(booster.ProId, BuyButton.Price);
        UserModel.Instance.Grant(booster.ProId, PackSize, ChangeReason.LevelBuyProps);
        OnCloseClick();
    }
}
