namespace Tumbletray.Game;

/// <summary>
/// The invitation to an event: its land with what it is about and the time left, one sentence, what there is to win and one green button.
/// An event says what is its own:
/// <code>
/// public sealed class UISkyRaceStart : UIEventStart
/// {
///     public UISkyRaceStart() : base("ID1174", new Stage("clouds", 560) { Crowd = [Stage.Standing("paperplane", 420)] }) => Sentence.SetKeyId("ID944");
///
///     public static void OnShow(Action? closed = null) => UIManager.Instance.Show&lt;UISkyRaceStart&gt;(closed: closed);
///
///     protected override long SecondsLeft => SkyRaceModel.Instance.RoundLeft;
///
///     protected override void Begin(Action next) => …
/// }
/// </code>
/// Whoever closes it, or finds that the time has run out, goes on to what comes next.
/// </summary>
public abstract class UIEventStart : UIEffectPanel
{
    const float Wide = 960, Foot = 280, PrizesHigh = 190, SentenceHigh = 150, Gap = 24;

    /// <summary>The button leaves so much room to what comes along with it.</summary>
    const float Aside = 100;

    readonly PopUpPanel panel;
    readonly ButtonGift gift;

    /// <param name="titleId">The event's name.</param>
    /// <param name="stage">Its land; how much room the picture takes stands there.</param>
    protected UIEventStart(string titleId, Stage stage)
    {
        Children =
        [
            PopUpBk(),
            PopUp = panel = new PopUpPanel(titleId, OnCloseClick)
            {
                Stage = stage,
                Content =
                [
                    Prizes = new Stack { Anchor = Anchor.Bottom, Offset = new(0, Foot + PrizesHigh / 2), Gap = Gap },
                    Sentence = new TextI18N("", Lettering.Reading with { Size = 46 })
                    {
                        Anchor = Anchor.Bottom, Size = new(800, SentenceHigh), SmallestSize = 34,
                    },
                    new TimeFinshedAni(() => SecondsLeft) { Anchor = Anchor.TopLeft, Offset = new(140, -10), Scale = new(0.9f) },
                    StartBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID32", OnStartClick)
                    {
                        Anchor = Anchor.Bottom, Size = new(560, 190), Offset = new(0, 124),
                    },
                    gift = new ButtonGift { Anchor = Anchor.Bottom, Offset = new(336, 124) },
                ],
            },
        ];
        Room = stage.Floor;
        this.EachSecond(ShowCall);
    }

    protected override bool EntersAgain => true;

    /// <summary>How high the land is that the event's picture has.</summary>
    protected float Room { get; init; }

    /// <summary>Hidden while it says nothing.</summary>
    protected TextI18N Sentence { get; }

    /// <summary>What there is to win, side by side; set it in <see cref="Refresh"/>.</summary>
    protected Stack Prizes { get; }

    protected TextButton StartBtn { get; }

    /// <summary>What the button says while there is time. Afterwards it only leads on.</summary>
    protected virtual string CallId => "ID32";

    protected TextI18N Title => panel.Title;

    /// <summary>The ribbon's colour where the event has another one than its land.</summary>
    protected Accent Accent { init => panel.Accent = value; }

    /// <summary>For what the event lays on its land itself.</summary>
    protected RectNode Body => panel.Body;

    protected abstract long SecondsLeft { get; }

    /// <summary>What comes along with the first start of a round, shown beside the button.</summary>
    protected virtual PropsClass? Gift => null;

    /// <summary>The player has accepted, and this view is gone.</summary>
    /// <param name="next">To be called exactly once, when the event's own views have been left.</param>
    protected abstract void Begin(Action next);

    protected override void Refresh()
    {
        gift.Show(Gift);
        ShowCall();
        Sentence.Active = Sentence.Text != "";
        Prizes.Active = Prizes.Children.Count > 0;
        float prizes = Prizes.Active ? PrizesHigh + Gap : 0, sentence = Sentence.Active ? SentenceHigh + Gap : 0;
        Sentence.Offset = new(0, Foot + prizes + SentenceHigh / 2);
        panel.Size = new(Wide, Room + 150 + sentence + prizes + Foot);
    }

    void ShowCall()
    {
        bool isOver = SecondsLeft < 1;
        gift.Active &= !isOver;
        StartBtn.Offset = new(gift.Active ? -Aside : 0, StartBtn.Offset.Y);
        StartBtn.Text.SetKeyId(isOver ? "ID54" : CallId);
    }

    void OnStartClick()
    {
        if (SecondsLeft < 1)
        {
            UITipView.OnShow(I18N.GetText("ID524"));
            Close();
            return;
        }
        var next = HandOn();
        Close();
        Begin(next);
    }
}
