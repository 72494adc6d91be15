namespace Tumbletray.Game;

/// <summary>
/// A question with two answers: <c>UIQuestionView.OnShow("ID…", "ID…", wear, "mirror", "hat")</c>. Closing it means "no". The answer that
/// continues is green. If "yes" abandons or gives up something, it <c>warns</c>: then "yes" is red and "no" is green.
/// </summary>
public sealed class UIQuestionView : UIEffectPanel
{
    readonly TextI18N question;
    readonly PopUpPanel panel;
    readonly TextButton yes, no;
    (string TitleId, string TextId, object[] Args, Action Yes, string Place, string Thing, string YesId, string NoId, bool Warns) about;

    /// <summary>Whether the pop-up has popped in. Until then a tap is no answer, since it may be the second half of a double tap.</summary>
    bool isSeen;

    /// <param name="place">The name of the <see cref="Stage"/> on which <paramref name="thing"/> stands.</param>
    /// <param name="warns">Whether "yes" abandons or gives up something. It is then red.</param>
    public static void OnShow(string titleId, string textId, Action yes, string place, string thing,
        string yesId = "ID30201", string noId = "ID30202", bool warns = false, params object[] args) =>
        UIManager.Instance.Show<UIQuestionView>(view => view.about = (titleId, textId, args, yes, place, thing, yesId, noId, warns));

    public UIQuestionView() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("ID30201", OnCloseClick)
        {
            // This picture is drawn ahead of time, so the question before the first purchase opens without delay.
            Stage = StageOf(Checkout.Place, Checkout.Thing), Size = new(900, 1070),
            Content =
            [
                question = new TextI18N("ID30201", Lettering.Reading with { Size = 52 })
                {
                    Plain = true, Anchor = Anchor.Bottom, Size = new(780, 180), Offset = new(0, 330),
                },
                no = new TextButton(Skins.BlueButton, Lettering.OnBlue, "ID30202", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(370, 160) },
                yes = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30201", Agree) { Anchor = Anchor.Bottom, Size = new(370, 160) },
            ],
        },
    ];

    protected override void OnEnter()
    {
        isSeen = false;
        base.OnEnter();
    }

    protected override void OnAniFinshed() => isSeen = true;

    public override void OnCloseClick()
    {
        if (isSeen) Close();
    }

    protected override void Refresh()
    {
        panel.Title.SetKeyId(about.TitleId);
        question.SetKeyId(about.TextId, about.Args);
        yes.Text.SetKeyId(about.YesId);
        no.Text.SetKeyId(about.NoId);
        var (green, other) = about.Warns ? (no, yes) : (yes, no);
        Dress(green, Skins.GreenButton, Lettering.OnGreen, 196);
        if (about.Warns) Dress(other, Skins.RedButton, Lettering.OnRed, -196);
        else Dress(other, Skins.BlueButton, Lettering.OnBlue, -196);
        panel.Stage = StageOf(about.Place, about.Thing);
    }

    static Stage StageOf(string place, string thing) => new(place, 450) { Crowd = [Stage.Standing(thing, 370)] };

    static void Dress(TextButton button, Sprite skin, TextStyle letters, float place)
    {
        (button.Sprite, button.Offset) = (skin, new(place, 120));
        button.Text.Style = letters with { Size = button.Text.Style.Size };
    }

    void Agree()
    {
        if (!isSeen) return;
        var agreed = about.Yes;
        Close();
        agreed();
    }
}
