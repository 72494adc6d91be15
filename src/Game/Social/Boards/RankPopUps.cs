/*
 * Two pop-ups about rankings: one explains rules in lines of picture and text, the other sets a
 * season's best on a podium. Both build their nodes once, in the constructor, and leave what
 * varies to Refresh. A static OnShow hands UIManager a callback that puts the data into a field of
 * the view; Refresh reads that field, so the callback has to run first. The Picture methods open
 * each pop-up after GameStart.Skip.
 */
namespace Tumbletray.Game;

/// <summary>How something is ranked, one line after another.</summary>
public sealed class UIRankTipView : UIEffectPanel
{
    /// <summary>
    /// Its length also sets how many lines the constructor builds, so a change here changes how
    /// many rules every caller must pass.
    /// </summary>
    static readonly (string Thing, string TextId)[] ranks = [("flag_green", "ID33008"), ("team", "ID33009"), ("master_gold", "ID33010")];

    readonly PopUpPanel panel;
    readonly (RectNode Line, Image Picture, TextI18N Text)[] lines;
    (string TitleId, (string Thing, string TextId)[] Rules) about;

    public static void OnShow() => OnShow("ID30015", ranks);

    /// <param name="rules">Three of them.</param>
    public static void OnShow(string titleId, params (string Thing, string TextId)[] rules) => UIManager.Instance.Show<UIRankTipView>(view => view.about = (titleId, rules));

    public UIRankTipView()
    {
        // Only the number of entries matters here; pictures and texts stay empty until Refresh
        // fills them.
        lines = [.. ranks.Select(static _ =>
        {
            var picture = new Image { Anchor = Anchor.Left, Size = new(210), Offset = new(110, 0) };
            var text = new TextI18N("", Lettering.Reading with { Size = 46 }) { Align = TextAlign.Start, Inset = new(240, 0, 0, 0) };
            // The parts are kept beside their line so that Refresh can change them without
            // searching the tree.
            return (new RectNode { Size = new(820, 240), Children = [picture, text] }, picture, text);
        })];
        Children =
        [
            PopUpBk(),
            PopUp = panel = new PopUpPanel("ID30015", OnCloseClick)
            {
                Size = new(940, 1020), Content = [new Stack { Vertical = true, Gap = 20, Children = [.. lines.Select(static line => line.Line)] }],
            },
        ];
    }

    protected override void Refresh()
    {
        // Replaces the title from the constructor, as a caller may bring its own.
        panel.Title.SetKeyId(about.TitleId);
        // Counts the lines, not the rules: a fourth rule would not be shown, and with two the
        // index would run out of range.
        for (int i = 0; i < lines.Length; i++)
        {
            lines[i].Picture.Sprite = Things.Portrait(about.Rules[i].Thing);
            lines[i].Text.SetKeyId(about.Rules[i].TextId);
            // The lines grow one after another: delays of 0.1, 0.3 and 0.5 seconds, so the last is
            // full after 0.75.
            lines[i].Line.ScaleTo(1, 0.25f, Ease.OutBack).From(0).Delay(0.1f + i * 0.2f).Unscaled();
        }
    }

    [PictureScene("ranks-help")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}

/// <summary>Last month's three best, shown once when the new month has begun.</summary>
public sealed class UIMastersResultView : UIEffectPanel
{
    readonly Podium podium;
    readonly SeasonLabel month;
    (long End, List<RankData> Best) season;

    public static void OnShow(long end, List<RankData> best, Action? closed = null) => UIManager.Instance.Show<UIMastersResultView>(view => view.season = (end, best), closed);

    public UIMastersResultView() => Children =
    [
        PopUpBk(),
        Scenery.Rays(new Colour(1, 0.85f, 0.4f, 0.35f)),
        PopUp = new RectNode("masters")
        {
            Size = new(1040, 1300),
            Children =
            [
                new Image(Skins.Title) { Anchor = Anchor.Top, Size = new(760, 150), Offset = new(0, -80), Children = [new TextI18N("ID1086", Lettering.OnOrange with { Size = 76 }) { Inset = new(40, 8, 40, 28), Wrap = false }] },
                month = new SeasonLabel(Lettering.OnScene with { Size = 60 }) { Anchor = Anchor.Top, Offset = new(0, -210) },
                podium = new Podium { Offset = new(0, -40) },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick) { IsWayOut = true, Anchor = Anchor.Bottom, Size = new(560, 170), Offset = new(0, 110) },
            ],
        },
    ];

    protected override void Refresh()
    {
        month.End = season.End;
        // Runs at each Refresh, not in OnShow, so the rows are worked out when the pop-up is
        // filled.
        podium.Show(LeaderBoardService.Instance.AsNow(season.Best));
        podium.Rise();
        SoundManager.Instance.PlaySound("weekRankTop.mp3");
    }

    [PictureScene("masters")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        // Levels fall with the place, 363, 326 and 289, so the list is already in order; the
        // frames are 1, 2 and 0.
        OnShow(1767225600, [.. Enumerable.Range(1, 3).Select(static i => new RankData { Name = $"{i * 37}", Icon = $"{i * 3}", HeadFrame = i % 3, Level = 400 - i * 37 })]);
    }
}
