namespace Tumbletray.Game;

/// <summary>One question with two answers: <c>UIQuestionView.OnShow("ID…", "ID…", leave, "camp", "team")</c>. Closing it is a "no".</summary>
public sealed class UIQuestionView : UIEffectPanel
{
    readonly TextI18N question;
    readonly PopUpPanel panel;
    readonly TextButton yes, no;
    (string TitleId, string TextId, object[] Args, Action Yes, string Place, string Thing, string YesId, string NoId) about;

    /// <param name="place">The <see cref="Stage"/> on which the thing stands that it is about.</param>
    public static void OnShow(string titleId, string textId, Action yes, string place, string thing, string yesId = "ID30201", string noId = "ID30202", params object[] args) =>
        UIManager.Instance.Show<UIQuestionView>(view => view.about = (titleId, textId, args, yes, place, thing, yesId, noId));

    public UIQuestionView() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("ID30201", OnCloseClick)
        {
            Size = new(900, 1070),
            Content =
            [
                question = new TextI18N("ID30201", Lettering.Reading with { Size = 52 }) { Plain = true, Anchor = Anchor.Bottom, Size = new(780, 180), Offset = new(0, 310) },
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
        panel.Stage = new(about.Place, 450) { Crowd = [Stage.Standing(about.Thing, 370)] };
    }

    void Agree()
    {
        var agreed = about.Yes;
        Close();
        agreed();
    }
}
