namespace Tumbletray.Game;

/// <summary>
/// The page after a won level that has improved the player's place. Two ropes pull the player's board up the trophy case, past the boards
/// of overtaken players, which then hang askew. The page closes by itself within three seconds, or at once on a tap.
/// </summary>
public sealed class UIPassLvWeekRank : UIPage
{
    /// <summary>The maximum number of boards to pass. After a longer climb, only the last ones are shown.</summary>
    const int Most = 12, InSight = 4;

    /// <summary>The distance between two shelves, and the distance of the player's board from the top edge.</summary>
    const float Shelf = 216, OwnAt = 836;

    const float Appears = 0.2f, Climb = 1.4f, Cheer = 0.35f, Stay = 0.85f;

    readonly RectNode boards;
    readonly PlayerRow own;
    readonly Image cup;
    readonly Label was, now;
    PlayerRow[] names = [];
    (int From, int To) way;

    static WeekRankModel League => WeekRankModel.Instance;

    protected override bool EntersAgain => true;

    /// <param name="from">The player's place before the win.</param>
    /// <param name="to">The player's place now.</param>
    public static void OnShow(int from, int to, Action next) => UIManager.Instance.Show<UIPassLvWeekRank>(view => view.way = (from, to), next);

    public UIPassLvWeekRank() : base("weekclimb", 0xE8562A, "ID30311", static () => League.RoundLeft)
    {
        CloseBtn.Active = false;
        Content =
        [
            boards = new RectNode("boards") { Anchor = Anchor.Top },
            Rope(-446), Rope(446),
            new FootShadow(380) { Anchor = Anchor.Top, Offset = new(-176, -738) },
            cup = new Image { Anchor = Anchor.Top, Size = new(440), Offset = new(-190, -560) },
            new Stack
            {
                Anchor = Anchor.Top, Offset = new(210, -560), Vertical = true, Gap = -10,
                Children =
                [
                    was = new Label("", Lettering.OnOrange with { Size = 84, Fill = 0xFFE2B0 }),
                    new Image(Things.Portrait("arrow")) { Size = new(110), Angles = new(0, 0, -90) },
                    now = new Label("", Lettering.OnOrange with { Size = 190 }) { Ticking = true },
                ],
            },
            new Image(Bits.Glow) { Anchor = Anchor.Top, Tint = new(1, 0.95f, 0.6f, 1), Size = new(1300, 520), Offset = new(0, -OwnAt) },
            own = new PlayerRow("star") { Anchor = Anchor.Top, Size = new(900, PlayerRow.High), Offset = new(0, -OwnAt) },
            new Button { Anchor = Anchor.Fill, IsWayOut = true, Clicked = OnCloseClick },
        ];
    }

    /// <summary>Creates one of the two ropes that pull up the player's board.</summary>
    static Image Rope(float x) => new(Bits.Rope) { Anchor = Anchor.Top, Pivot = new(0.5f, 0), Offset = new(x, -OwnAt) };

    protected override void Refresh()
    {
        StopRoutines();
        var rows = League.Sort();
        if (way.To < 1 || way.To > rows.Count || way.From <= way.To)
        {
            Close();
            return;
        }
        cup.Sprite = Things.LargePortrait(Trophies.Friends[League.Data.Stage]);
        was.Text = now.Text = $"{way.From}";
        int passed = Math.Min(Math.Min(way.From, rows.Count) - way.To, Most);
        boards.Children = names = [.. Enumerable.Range(1, passed).Reverse().Select(behind =>
        {
            var board = new PlayerRow("star") { Size = new(900, PlayerRow.High) };
            board.Show(way.To + behind, rows[way.To + behind - 1].Row);
            return board;
        })];
        own.Scale = new(1.1f);
        own.Show(way.From, rows[way.To - 1].Row, isOwn: true);
        Put(0);
        Run(Rise(rows[way.To - 1].Row));
    }

    /// <summary>
    /// Places the other boards at a moment of the climb, from 0 to 1. They start above the player's board and end below it.
    /// </summary>
    void Put(float part)
    {
        int passed = names.Length;
        for (int i = 0; i < passed; i++)
        {
            float behind = passed - i - (1 - part) * (passed + 1);
            names[i].Offset = new(0, -OwnAt - 46 * Math.Clamp(behind, -1, 1) - behind * Shelf);
            // Boards above the player's fade in as they come nearer.
            names[i].Alpha = behind >= 0 ? 1 : Math.Clamp(1.7f + behind, 0, 0.8f);
        }
    }

    IEnumerator<Wait> Rise(RankData who)
    {
        yield return Appears;
        int shown = way.From;
        this.Count(0, 1, Climb, part =>
        {
            Put(part);
            int place = way.From - (int)MathF.Round((way.From - way.To) * part);
            if (place == shown) return;
            // Plays about ten sounds during the climb, because one for each place would rattle.
            if (place % Math.Max((way.From - way.To) / 10, 1) == 0) SoundManager.Instance.PlaySound("WeekrankUp.mp3");
            shown = place;
            now.Text = $"{place}";
            own.Show(place, who, isOwn: true);
        }, Ease.InOutQuad);
        yield return Climb;
        SoundManager.Instance.PlaySound("weekRankTop.mp3");
        own.Add(new RectNode { Components = [new Particles(Bursts.Glitter)] });
        new Sequence().Append(own.ScaleTo(1.19f, Cheer / 2, Ease.OutQuad)).Append(own.ScaleTo(1.1f, Cheer / 2, Ease.OutBack));
        now.Pulse();
        // The later a board was passed, the more it tilts.
        foreach (var (i, board) in names.Reverse().Take(InSight).Index()) board.TurnTo(i - 4.5f, Cheer, Ease.OutBack);
        yield return Cheer + Stay;
        Close();
    }

    [PictureScene("week-rank-climb")]
    static void Picture(Host host) => UIWeekRankView.Begin(host, 2, place: 18, static () => OnShow(27, League.GetLastRank(), static () => { }));
}
