/*
 * Shows the progress towards the welcome-back gift and hands the gift out on closing. Refresh
 * reads the wins from WelcomeBackModel, fills the bar from the count last seen to the current one
 * and picks the button's text. The panel's close action and the continue button both lead to
 * OnCloseClick, which claims the gift and passes the result on to UIRewardBoxView.
 */
namespace Tumbletray.Game;

/// <summary>The cat welcomes players who have been away. Three wins earn them a gift.</summary>
public sealed partial class UIWelcomBack : UIPopUp
{
    const float FillSeconds = 1, PanelHeight = 1300;

    const string WelcomeBack = "ID31810", BiscuitMissedYou = "ID31811";

    readonly ProgressBar bar;
    readonly TextI18N missedMakeoverText;
    readonly TextButton continueButton;

    /// <summary>Whether the bar is filling. The view stays open until the player has seen that.</summary>
    bool isAnimating;

    static WelcomeBackModel Welcome => WelcomeBackModel.Instance;

    public static void OnShow(Action onClosed) => UIManager.Instance.Show<UIWelcomBack>(onClosed: onClosed);

    public UIWelcomBack() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(WelcomeBack, OnCloseClick)
        {
            Scene = new("garden", groundDistance: 560), Size = new(900, PanelHeight),
            Content =
            [
                new Image { Sprite = Things.LargeSpriteOf("biscuit"), Anchor = Anchor.Top, Size = new(440), Offset = new(0, -264) }
                    .Repeat(Reactions.SlowPulse),
                new TextI18N(BiscuitMissedYou, TextStyles.OnPanel with { Size = 50 })
                {
                    Anchor = Anchor.Top, Offset = new(0, -650), Size = new(760, 140), SmallestSize = 32,
                },
                bar = new ProgressBar { Anchor = Anchor.Top, Offset = new(-50, -812), Size = new(560, 76) },
                new Image { Sprite = Things.SpriteOf("gift"), Anchor = Anchor.Top, Size = new(170), Offset = new(290, -796) }
                    .Repeat(Reactions.Beat),
                missedMakeoverText = new TextI18N("", TextStyles.OnPanel with { Size = 40 })
                {
                    Anchor = Anchor.Top, Offset = new(0, -950), Size = new(780, 110), SmallestSize = 32,
                },
                continueButton = new TextButton(TextId.Continue, OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 180),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        int wins = Math.Min(Welcome.Data.SucTime, WelcomeBackModel.NeededWins);
        // BeforeOpenSuc is -1 until the first opening, so it is raised to 0 here. With 2 wins and
        // -1 saved, the bar starts at 0 and fills to 2 of 3.
        int shownWins = Math.Clamp(Welcome.Data.BeforeOpenSuc, 0, wins);
        // Overwrites BeforeOpenSuc with the current wins, so shownWins has to be read before this;
        // otherwise the bar would have nothing left to fill.
        Welcome.SaveOpenSuc();
        bool isEarned = wins >= WelcomeBackModel.NeededWins;
        ShowMissedMakeover(MakeoverModel.Instance.TakeMissedTextId());
        continueButton.Text.SetText(isEarned ? TextId.Claim : TextId.Continue);
        bar.Show(shownWins, WelcomeBackModel.NeededWins);
        isAnimating = wins > shownWins;
        After(0.3f, () => bar.Show(wins, WelcomeBackModel.NeededWins, FillSeconds));
        // Runs 1.3 seconds after the refresh, when the bar has had its full second to fill, and
        // lets OnCloseClick work again.
        After(0.3f + FillSeconds, () => isAnimating = false);
    }

    /// <summary>Shows the news that a makeover wasn't finished in time; null for none.</summary>
    void ShowMissedMakeover(string? textId)
    {
        missedMakeoverText.Active = textId is not null;
        missedMakeoverText.SetText(textId ?? "");
        // The panel grows from 1300 to 1420 to make room for the text.
        PopUp!.Size = new(900, missedMakeoverText.Active ? PanelHeight + 120 : PanelHeight);
    }

    public override void OnCloseClick()
    {
        if (isAnimating) return;
        // Returns an empty list while the gift isn't earned, so this path serves both Claim and
        // Continue. A claim also resets the saved progress, so the gift can't be granted twice.
        var gift = Welcome.ClaimGift();
        var next = CloseForNextView();
        // Without a gift, this only continues with "next".
        UIRewardBoxView.OnShow(gift, next, chest: UIRewardBoxView.ChestNumberOf("chest_red"));
    }
}
