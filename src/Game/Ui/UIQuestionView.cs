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
    (string TitleId, string TextId, object[] Args, Action Yes, string Place, string Thing, string YesId, string NoId, bool Warns) content;

    /// <summary>Whether the pop-up has popped in. Until then a tap is no answer, since it may be the second half of a double tap.</summary>
    bool hasAppeared;

    /// <param name="stageName">The name of the <see cref="PopUpScene"/> on which <paramref name="picture"/> stands.</param>
    /// <param name="isWarning">Whether "yes" abandons or gives up something. It is then red.</param>
    public static void OnShow(string titleId, string textId, Action onYes, string stageName, string picture,
        string yesId = TextId.Yes, string noId = TextId.No, bool isWarning = false, params object[] args) =>
        UIManager.Instance.Show<UIQuestionView>(view => view.content = (titleId, textId, args, onYes, stageName, picture, yesId, noId, isWarning));

    public UIQuestionView() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel(TextId.Yes, OnCloseClick)
        {
            // This picture is drawn ahead of time, so the question before the first purchase opens without delay.
            Stage = StageOf(Checkout.SceneryName, Checkout.PictureName), Size = new(900, 1070),
            Content =
            [
                question = new TextI18N(TextId.Yes, TextStyles.OnPanel with { Size = 52 })
                {
                    Plain = true, Anchor = Anchor.Bottom, Size = new(780, 180), Offset = new(0, 330),
                },
                no = new TextButton(Skins.BlueButton, TextStyles.OnBlue, TextId.No, OnCloseClick) { Anchor = Anchor.Bottom, Size = new(370, 160) },
                yes = new TextButton(Skins.GreenButton, TextStyles.OnGreen, TextId.Yes, OnYesClick) { Anchor = Anchor.Bottom, Size = new(370, 160) },
            ],
        },
    ];

    protected override void OnEnter()
    {
        hasAppeared = false;
        base.OnEnter();
    }

    protected override void OnAniFinshed() => hasAppeared = true;

    public override void OnCloseClick()
    {
        if (hasAppeared) Close();
    }

    protected override void Refresh()
    {
        panel.Title.SetKeyId(content.TitleId);
        question.SetKeyId(content.TextId, content.Args);
        yes.Text.SetKeyId(content.YesId);
        no.Text.SetKeyId(content.NoId);
        var (green, other) = content.Warns ? (no, yes) : (yes, no);
        SetStyle(green, Skins.GreenButton, TextStyles.OnGreen, 196);
        if (content.Warns) SetStyle(other, Skins.RedButton, TextStyles.OnRed, -196);
        else SetStyle(other, Skins.BlueButton, TextStyles.OnBlue, -196);
        panel.Stage = StageOf(content.Place, content.Thing);
    }

    static PopUpScene StageOf(string place, string thing) => new(place, 450) { Figures = [PopUpScene.Figure(thing, 370)] };

    static void SetStyle(TextButton button, Sprite skin, TextStyle letters, float x)
    {
        button.Sprite = skin;
        button.Offset = new(x, 120);
        button.Text.Style = letters with { Size = button.Text.Style.Size };
    }

    void OnYesClick()
    {
        if (!hasAppeared) return;
        var agreed = content.Yes;
        Close();
        agreed();
    }
}
