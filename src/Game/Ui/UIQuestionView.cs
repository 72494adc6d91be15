namespace Tumbletray.Game;

/// <summary>
/// A question with two answers: <c>UIQuestionView.OnShow("ID…", "ID…", onYes: WearHat, sceneName: "mirror", picture: "hat")</c>. Closing it
/// means "no". The answer that continues is green. If "yes" abandons or gives up something, it is red and "no" is green.
/// </summary>
public sealed class UIQuestionView : UIPopUp
{
    readonly TextI18N question;
    readonly PopUpPanel panel;
    readonly TextButton yes, no;
    Question content = null!;

    sealed record Question(
        string TitleId, string TextId, object[] Args, Action OnYes, string SceneName, string Picture, string YesId, string NoId, bool IsWarning);

    /// <param name="sceneName">The name of the <see cref="PopUpScene"/> on which <paramref name="picture"/> stands.</param>
    /// <param name="isWarning">Whether "yes" abandons or gives up something. It is then red.</param>
    public static void OnShow(string titleId, string textId, Action onYes, string sceneName, string picture,
        string yesId = TextId.Yes, string noId = TextId.No, bool isWarning = false, params object[] args) =>
        UIManager.Instance.Show<UIQuestionView>(view =>
            view.content = new(titleId, textId, args, onYes, sceneName, picture, yesId, noId, isWarning));

    public UIQuestionView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel("", OnCloseClick)
        {
            // This picture is drawn ahead of time, so the question before the first purchase opens without delay.
            Scene = SceneOf(Checkout.SceneName, Checkout.PictureName), Size = new(900, 1070),
            Content =
            [
                question = new TextI18N("", TextStyles.OnPanel with { Size = 52 })
                {
                    IsPlainText = true, Anchor = Anchor.Bottom, Size = new(780, 180), Offset = new(0, 330),
                },
                no = new TextButton(TextId.No, OnCloseClick)
                {
                    Style = ButtonStyle.Blue, IgnoresEarlyTaps = true, Anchor = Anchor.Bottom, Size = new(370, 160),
                },
                yes = new TextButton(TextId.Yes, OnYesTapped) { IgnoresEarlyTaps = true, Anchor = Anchor.Bottom, Size = new(370, 160) },
            ],
        },
    ];

    public override void OnCloseClick()
    {
        if (HasAppeared) Close();
    }

    protected override void Refresh()
    {
        panel.Title.SetText(content.TitleId);
        question.SetText(content.TextId, content.Args);
        yes.Text.SetText(content.YesId);
        no.Text.SetText(content.NoId);
        // The green answer is always on the right.
        const float left = -196, right = 196;
        if (content.IsWarning)
        {
            SetStyle(yes, ButtonStyle.Red, left);
            SetStyle(no, ButtonStyle.Green, right);
        }
        else
        {
            SetStyle(no, ButtonStyle.Blue, left);
            SetStyle(yes, ButtonStyle.Green, right);
        }
        panel.Scene = SceneOf(content.SceneName, content.Picture);
    }

    static PopUpScene SceneOf(string sceneName, string picture) =>
        new(sceneName, groundDistance: 450) { Figures = [PopUpScene.Figure(picture, size: 370)] };

    static void SetStyle(TextButton button, ButtonStyle style, float x)
    {
        button.Style = style;
        button.Offset = new(x, 120);
    }

    void OnYesTapped()
    {
        if (!HasAppeared) return;
        var onYes = content.OnYes;
        Close();
        onYes();
    }
}
