namespace Tumbletray.Game;

/// <summary>Which game this is, and what becomes of what the player does in it. A touch on the version copies it, for whoever asks.</summary>
public sealed class UIAboutView : UIEffectPanel
{
    public static void OnShow() => UIManager.Instance.Show<UIAboutView>();

    public UIAboutView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID32200", OnCloseClick)
        {
            Size = new(900, 1040),
            Content =
            [
                new Image { Sprite = Things.LargePortrait("biscuit"), Anchor = Anchor.Top, Size = new(330), Offset = new(0, -160) },
                new Label("Tumbletray", Lettering.OnOrange with { Size = 104 }) { Plain = true, Anchor = Anchor.Top, Offset = new(0, -390) },
                new ButtonAnimation(Skins.Dot, Copy)
                {
                    Anchor = Anchor.Top, Size = new(300, 110), Offset = new(0, -510),
                    Children = [new Label($"V {GameVersion.Text}", Lettering.Reading with { Size = 48 }) { Offset = new(0, 2) }],
                },
                new TextI18N("ID32204", Lettering.Reading with { Size = 42 }) { Anchor = Anchor.Bottom, Size = new(760, 250), Offset = new(0, 150) },
            ],
        },
    ];

    static void Copy()
    {
        Host.Current.Input.Clipboard = $"Tumbletray {GameVersion.Text}";
        UITipView.OnShow(I18N.GetText("ID163"));
    }

    [PictureScene("about")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}
