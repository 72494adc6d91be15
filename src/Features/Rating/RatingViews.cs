namespace Tumbletray.Game;

/// <summary>
/// The base class for views that ask what the player thinks of the game and reply with a note. The view only closes when that note has been
/// closed.
/// </summary>
public abstract class RatingView : UIPopUp
{
    protected override void Refresh() => PopUp!.Alpha = 1;

    /// <summary>Thanks players who like the game, and offers help to the others.</summary>
    protected void ShowReply(bool likesGame)
    {
        PopUp!.Alpha = 0;
        if (likesGame) Schedule.Instance.ThankForRating(Close);
        else Schedule.Instance.ShowHelp(Close);
    }
}

/// <summary>Asks whether the player likes the game, and offers help if not.</summary>
public sealed partial class UIGameRateView : RatingView
{
    public static void OnShow(Action onClosed) => UIManager.Instance.Show<UIGameRateView>(onClosed: onClosed);

    internal Button YesButton { get; }

    public UIGameRateView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.DoYouLikeTheGame, OnCloseClick)
        {
            Scene = new("garden", groundDistance: 566) { Figures = [PopUpScene.Figure("biscuit", 450)] }, Size = new(900, 990),
            Content =
            [
                new TextButton(TextId.No, () => ShowReply(likesGame: false))
                {
                    Style = ButtonStyle.Blue, Anchor = Anchor.Bottom, Size = new(370, 170), Offset = new(-196, 120),
                },
                YesButton = new TextButton(TextId.Yes, () => ShowReply(likesGame: true))
                {
                    Anchor = Anchor.Bottom, Size = new(370, 170), Offset = new(196, 120),
                },
            ],
        },
    ];
}

/// <summary>Asks for one to five stars. The reply to five stars is a thank-you, the reply to fewer is an offer of help.</summary>
public sealed partial class UIGameRatingView : RatingView
{
    const int Stars = 5, LastStar = Stars - 1;

    const string TapYourStars = "ID31608";

    readonly GameButton[] starButtons;
    readonly TextI18N hint;

    /// <summary>The index of the last lit star.</summary>
    int chosenStar;

    /// <summary>Confirms the chosen stars. Hidden until the player has chosen.</summary>
    internal Button ContinueButton { get; }

    internal IReadOnlyList<Button> StarButtons => starButtons;

    public static void OnShow(Action onClosed) => UIManager.Instance.Show<UIGameRatingView>(onClosed: onClosed);

    public UIGameRatingView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.DoYouLikeTheGame, OnCloseClick)
        {
            Scene = new("garden", groundDistance: 450) { Figures = [PopUpScene.Figure("biscuit", 380)] }, Size = new(940, 1100),
            Content =
            [
                .. starButtons = [.. Enumerable.Range(0, Stars).Select(i => new GameButton
                {
                    Tapped = () => ChooseStar(i), Anchor = Anchor.Bottom, Size = new(156), Offset = new((i - LastStar / 2f) * 160, 360),
                    Children = [new Image { Sprite = Things.SpriteOf("star"), Size = new(156) }],
                })],
                hint = new TextI18N(TapYourStars, TextStyles.OnPanel with { Size = 50 }) { Anchor = Anchor.Bottom, Size = new(740, 90), Offset = new(0, 190) },
                ContinueButton = new TextButton(TextId.Continue, () => ShowReply(likesGame: chosenStar == LastStar))
                {
                    Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 110),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        base.Refresh();
        ContinueButton.Active = false;
        hint.Active = true;
        LightStars(last: -1);
    }

    void ChooseStar(int star)
    {
        chosenStar = star;
        if (!ContinueButton.Active) ContinueButton.ScaleTo(1, 0.3f, Ease.OutBack).From(0.4f);
        ContinueButton.Active = true;
        hint.Active = false;
        LightStars(star);
    }

    /// <summary>Lights the stars up to an index; -1 lights none.</summary>
    void LightStars(int last)
    {
        for (int i = 0; i < Stars; i++)
        {
            var star = (Image)starButtons[i].Children[0];
            star.Tint = i <= last ? Colour.White : new Colour(0.62f, 0.68f, 0.82f, 0.5f);
            if (i <= last) star.ScaleTo(1, 0.35f, Ease.OutBack).From(0.6f).Delay(i * 0.05f);
        }
    }
}
