namespace Tumbletray.Game;

/// <summary>
/// The page between a level won during a duel and the win screen. The fewer attempts the level took, the more hits the player lands. A tap
/// skips the animation.
/// </summary>
public sealed partial class UIArenaPassView : UIPage
{
    /// <summary>The number of hits for a level won at the first attempt.</summary>
    const int MaxHits = 3;

    const float StartDelay = 0.55f, HitInterval = 0.42f, EndPause = 0.9f;

    const string WonOnFirstTry = "ID1123";

    readonly DuelRing ring;
    readonly TextI18N attemptText;
    readonly Label pointsText;
    LevelWinInDuel win = new(ScoreBefore: 0, OpponentScoreBefore: 0, Points: 0, Attempt: 0);

    public static void OnShow(LevelWinInDuel win, Action next) => UIManager.Instance.Show<UIArenaPassView>(view => view.win = win, next);

    public UIArenaPassView() : base("arena", 0xC7392F, TextId.Congratulations)
    {
        CloseBtn.Active = false;
        Content =
        [
            new Image { Sprite = Things.LargeSpriteOf("gong"), Size = new(400), Offset = new(0, 546) },
            new Countdown(static () => ArenaModel.Instance.DuelSecondsLeft, TextStyles.OnOrange with { Size = 74 }) { Size = new(240, 90), Offset = new(0, 526) },
            ring = new DuelRing(),
            new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 200), Vertical = true, Gap = 6,
                Children =
                [
                    attemptText = new TextI18N(WonOnFirstTry, TextStyles.OnScene with { Size = 60 }) { Size = new(980, 90), Wrap = false },
                    pointsText = new Label("", TextStyles.Golden with { Size = 150 }) { Wrap = false },
                ],
            },
            new GameButton { Anchor = Anchor.Fill, ReactsToEscape = true, Tapped = OnCloseClick },
        ];
    }

    protected override void Refresh()
    {
        // There is a text for each attempt.
        const int firstTextId = 1123;
        ring.Show(win.ScoreBefore, win.OpponentScoreBefore, hasOpponent: true);
        attemptText.SetText($"ID{firstTextId + win.Attempt}");
        pointsText.Text = $"+{win.Points}";
        pointsText.ScaleTo(1, 0.35f, Ease.OutBack).From(0).Delay(0.2f);
        StopRoutines();
        Run(Fight());
    }

    IEnumerator<Wait> Fight()
    {
        yield return StartDelay;
        // First comes what the opponent has scored during the level.
        if (ArenaModel.Instance.Data.OtherScore - win.OpponentScoreBefore is > 0 and var opponentPoints)
        {
            ring.Hit(isByPlayer: false, opponentPoints);
            yield return HitInterval;
        }
        // Attempts are counted from 0. After the third, a win brings no points and doesn't show this page.
        int hits = MaxHits - win.Attempt;
        // The points are divided among the hits.
        for (int i = 0; i < hits; i++)
        {
            int pointsBefore = win.Points * i / hits;
            int pointsAfter = win.Points * (i + 1) / hits;
            ring.Hit(isByPlayer: true, pointsAfter - pointsBefore);
            yield return HitInterval;
        }
        yield return EndPause;
        Close();
    }
}
