namespace Tumbletray.Game;

/// <summary>How a makeover goes, in three pictures that unfold one after another.</summary>
public sealed class UIHonmeClothTipView : UIEffectPanel
{
    static readonly (string Thing, string TextId)[] rows = [("buildstar", "ID32400"), ("paintroller", "ID32401"), ("chest_blue", "ID32402")];

    readonly RectNode[] tips;

    public static void OnShow() => UIManager.Instance.Show<UIHonmeClothTipView>();

    public UIHonmeClothTipView()
    {
        tips = Array.ConvertAll(rows, static row => (RectNode)new Image(Skins.BlueCard)
        {
            Size = new(820, 290),
            Children = [new Image { Sprite = Things.Portrait(row.Thing), Anchor = Anchor.Left, Size = new(230), Offset = new(150, 6) }, new TextI18N(row.TextId, Lettering.Reading with { Size = 46 }) { Anchor = Anchor.Right, Size = new(500, 230), Offset = new(-290, 4) }],
        });
        Children =
        [
            PopUpBk(),
            PopUp = new PopUpPanel("ID30319", OnCloseClick) { Size = new(940, 1180), Content = [new Stack { Vertical = true, Gap = 28, Children = tips }] },
        ];
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        for (int i = 0; i < tips.Length; i++)
        {
            tips[i].Scale = new(0, 1, 1);
            var tip = tips[i];
            After(0.2f * i + 0.1f, () => tip.ScaleTo(1, 0.25f, Ease.OutBack));
        }
    }

    [PictureScene("makeover-help")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}
