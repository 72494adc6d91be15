namespace Tumbletray.Game;

/// <summary>A few sentences to read, with a picture: <c>UINoteView.OnShow("ID…", "ID…", "heart")</c>.</summary>
public sealed class UINoteView : UIEffectPanel
{
    readonly PopUpPanel panel;
    readonly TextI18N text;
    (string TitleId, string TextId, string Thing) about;

    public static void OnShow(string titleId, string textId, string thing, Action? closed = null) =>
        UIManager.Instance.Show<UINoteView>(view => view.about = (titleId, textId, thing), closed);

    public UINoteView() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("ID34906", OnCloseClick)
        {
            Size = new(900, 1180),
            Content =
            [
                text = new TextI18N("ID31610", Lettering.Reading with { Size = 48 })
                {
                    Anchor = Anchor.Bottom, Size = new(740, 300), Offset = new(0, 372), SmallestSize = 34,
                },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 110),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        panel.Title.SetKeyId(about.TitleId);
        text.SetKeyId(about.TextId);
        panel.Stage = new("garden", 450) { Crowd = [Stage.Standing(about.Thing, 370)] };
    }

    [PictureScene("note")]
    static void Picture(Host host)
    {
        HallScenes.Stand(host);
        VanteoSdkManager.Instance.OpenHelpRpa();
    }
}
