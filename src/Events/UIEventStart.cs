namespace Tumbletray.Game;

/// <summary>
/// The invitation to an event: a picture, the time left, one sentence, the rewards and a green start button. Each event has a
/// subclass with its own content:
/// <code>
/// public sealed class UISkyRaceStartView : UIEventStart
/// {
///     public UISkyRaceStartView() : base(SkyRaceModel.SkyRace, new("clouds", 560) { Figures = [PopUpScene.Figure("paperplane", 420)] }) =>
///         Sentence.SetText(WinFasterThanOthers);
///
///     public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show&lt;UISkyRaceStartView&gt;(onClosed: onClosed);
///
///     protected override long SecondsLeft => SkyRaceModel.Instance.RoundSecondsLeft;
///
///     protected override void OnAccepted(Action next) => …
/// }
/// </code>
/// If the player closes the view, or the time has run out, <c>onClosed</c> is called without <see cref="OnAccepted"/>.
/// </summary>
public abstract class UIEventStart : UIPopUp
{
    const float PanelWidth = 960, FooterHeight = 280, RewardsHeight = 190, SentenceHeight = 150, Gap = 24;

    /// <summary>The height of the panel's parts above and below its content.</summary>
    const float PanelEdges = 150;

    /// <summary>How far the button moves to the left to make room for a gift.</summary>
    const float ButtonShift = 100;

    readonly PopUpPanel panel;
    readonly ButtonGift gift;

    /// <param name="titleId">The text id of the event's name.</param>
    /// <param name="scene">The picture at the top. Its height determines the height of the panel.</param>
    protected UIEventStart(string titleId, PopUpScene scene)
    {
        Children =
        [
            DarkBackground(),
            PopUp = panel = new PopUpPanel(titleId, OnCloseClick)
            {
                Scene = scene,
                Content =
                [
                    Rewards = new Stack { Anchor = Anchor.Bottom, Offset = new(0, FooterHeight + RewardsHeight / 2), Gap = Gap },
                    Sentence = new TextI18N("", TextStyles.OnPanel with { Size = 46 })
                    {
                        Anchor = Anchor.Bottom, Size = new(800, SentenceHeight), SmallestSize = 34,
                    },
                    new CountdownClock(() => SecondsLeft) { Anchor = Anchor.TopLeft, Offset = new(140, -10), Scale = new(0.9f) },
                    StartBtn = new TextButton(TextId.Start, OnStartTapped)
                    {
                        Anchor = Anchor.Bottom, Size = new(560, 190), Offset = new(0, 124),
                    },
                    gift = new ButtonGift { Anchor = Anchor.Bottom, Offset = new(336, 124) },
                ],
            },
        ];
        PictureHeight = scene.GroundDistance;
        this.EachSecond(UpdateStartButton);
    }

    protected override bool ReplaysEntrance => true;

    /// <summary>The height that the picture takes up in the panel. By default it ends at the scene's ground.</summary>
    protected float PictureHeight { get; init; }

    /// <summary>The sentence below the picture. Hidden while its text is empty.</summary>
    protected TextI18N Sentence { get; }

    /// <summary>
    /// The rewards, side by side. Fill this in the constructor, or in <see cref="Refresh"/> before calling the base method, which sets the
    /// panel's height.
    /// </summary>
    protected Stack Rewards { get; }

    protected TextButton StartBtn { get; }

    /// <summary>The text id of the start button. When the time is up, the button has a different text and only closes the view.</summary>
    protected virtual string StartTextId => TextId.Start;

    protected TextI18N Title => panel.Title;

    /// <summary>The colour of the title's ribbon. By default it is the accent colour of the <see cref="PopUpScene"/>.</summary>
    protected Accent Accent { init => panel.Accent = value; }

    /// <summary>The panel's body, for things that an event places on the picture.</summary>
    protected RectNode Body => panel.Body;

    protected abstract long SecondsLeft { get; }

    /// <summary>The gift for the first start in a round, shown beside the button. Null if there is none.</summary>
    protected virtual ItemAmount? Gift => null;

    /// <summary>Called when the player has accepted and this view has closed.</summary>
    /// <param name="next">Must be called exactly once, after the player has left the event's own views.</param>
    protected abstract void OnAccepted(Action next);

    protected override void Refresh()
    {
        gift.SetReward(Gift);
        UpdateStartButton();
        Sentence.Active = Sentence.Text != "";
        Rewards.Active = Rewards.Children.Count > 0;
        float rewardsHeight = Rewards.Active ? RewardsHeight + Gap : 0;
        float sentenceHeight = Sentence.Active ? SentenceHeight + Gap : 0;
        Sentence.Offset = new(0, FooterHeight + rewardsHeight + SentenceHeight / 2);
        panel.Size = new(PanelWidth, PictureHeight + PanelEdges + sentenceHeight + rewardsHeight + FooterHeight);
    }

    void UpdateStartButton()
    {
        bool isOver = SecondsLeft < 1;
        gift.Active &= !isOver;
        StartBtn.Offset = new(gift.Active ? -ButtonShift : 0, StartBtn.Offset.Y);
        StartBtn.Text.SetText(isOver ? TextId.Continue : StartTextId);
    }

    void OnStartTapped()
    {
        if (SecondsLeft < 1)
        {
            UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
            Close();
            return;
        }
        OnAccepted(CloseForNextView());
    }
}
