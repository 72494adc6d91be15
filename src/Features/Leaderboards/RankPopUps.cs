namespace Tumbletray.Game;

/// <summary>Explains the rules of the leaderboards.</summary>
public sealed partial class UIRankTipView : UIPictureHelpView
{
    public static void OnShow() => Explain<UIRankTipView>(
        TextId.Ranks,
        ("stars", "flag_green", "ID33008"), // Every level you win this month counts.
        ("stars", "team", "ID33009"), // Every member’s wins count for the team.
        ("stars", "master_gold", "ID33010")); // When the month is over, the best three win a medal.
}

/// <summary>Shows last month's masters, once after a new month has begun.</summary>
public sealed partial class UIMastersResultView : UIPopUp
{
    readonly Podium podium;
    readonly MonthLabel month;
    readonly RectNode confetti;
    (long End, List<RankData> Best) shownMonth;

    /// <param name="end">When the month ended, in seconds since 1970.</param>
    public static void OnShow(long end, List<RankData> best, Action? onClosed = null) =>
        UIManager.Instance.Show<UIMastersResultView>(view => view.shownMonth = (end, best), onClosed);

    public UIMastersResultView() => Children =
    [
        SceneryBackground("leaderboard"),
        new Image(EffectSprites.Rays) { Size = new(2100), Tint = new(1, 0.78f, 0.24f, 0.6f) }.Repeat(Reactions.Turn),
        new Image(EffectSprites.Glow) { Size = new(1700, 1300), Tint = new(1, 0.76f, 0.3f, 0.7f) },
        confetti = new RectNode("burst") { Anchor = Anchor.Top, Offset = new(0, 60) },
        PopUp = new RectNode("masters")
        {
            Size = new(1040, 1300),
            Children =
            [
                new Image(Skins.Title)
                {
                    Anchor = Anchor.Top, Size = new(760, 150), Offset = new(0, -80),
                    Children = [new TextI18N(TextId.TheMasters, TextStyles.OnOrange with { Size = 76 }) { Inset = new(40, 8, 40, 28), Wrap = false }],
                },
                month = new MonthLabel(TextStyles.OnScene with { Size = 60 }) { Anchor = Anchor.Top, Offset = new(0, -210) },
                podium = new Podium { Offset = new(0, -40) },
                new TextButton(TextId.Continue, OnCloseClick)
                {
                    ReactsToEscape = true, Anchor = Anchor.Bottom, Size = new(560, 170), Offset = new(0, 110),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        month.End = shownMonth.End;
        podium.Show(LeaderBoardService.Instance.WithCurrentLooks(shownMonth.Best));
        podium.PlayEntrance();
        confetti.DestroyChildren();
        confetti.Add(new Particles(ParticleEffects.Confetti));
        SoundManager.Instance.PlaySound("weekRankTop.mp3");
    }
}
