namespace Tumbletray.Game;

/// <summary>One question with two answers: <c>UIQuestionView.OnShow("ID…", "ID…", leave)</c>. Closing it is a "no".</summary>
public sealed class UIQuestionView : UIEffectPanel
{
    readonly TextI18N question;
    readonly Image picture;
    readonly PopUpPanel panel;
    readonly TextButton yes, no;
    (string TitleId, string TextId, object[] Args, Action Yes, string? Thing, string YesId, string NoId) about;

    /// <param name="thing">What it is about, as a picture.</param>
    public static void OnShow(string titleId, string textId, Action yes, string? thing = null, string yesId = "ID30201", string noId = "ID30202", params object[] args) =>
        UIManager.Instance.Show<UIQuestionView>(view => view.about = (titleId, textId, args, yes, thing, yesId, noId));

    public UIQuestionView() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("ID30201", OnCloseClick)
        {
            Content =
            [
                picture = new Image { Anchor = Anchor.Top, Size = new(300), Offset = new(0, -150) },
                question = new TextI18N("ID30201", Lettering.Reading with { Size = 46 }) { Plain = true, Anchor = Anchor.Bottom, Size = new(760, 170), Offset = new(0, 330) },
                no = new TextButton(Skins.BlueButton, Lettering.OnBlue, "ID30202", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(370, 160), Offset = new(-196, 120) },
                yes = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30201", Agree) { Anchor = Anchor.Bottom, Size = new(370, 160), Offset = new(196, 120) },
            ],
        },
    ];

    protected override void Refresh()
    {
        panel.Title.SetKeyId(about.TitleId);
        question.SetKeyId(about.TextId, about.Args);
        yes.Text.SetKeyId(about.YesId);
        no.Text.SetKeyId(about.NoId);
        picture.Active = about.Thing is not null;
        if (about.Thing is { } thing) picture.Sprite = Things.Portrait(thing);
        panel.Size = new(900, picture.Active ? 950 : 640);
    }

    void Agree()
    {
        var agreed = about.Yes;
        Close();
        agreed();
    }
}
