namespace Tumbletray.Game;

/// <summary>
/// The page after a won level that has improved the player's place. Two ropes pull the player's board up the trophy case, past the boards
/// of overtaken players, which then hang askew. The page closes by itself within three seconds, or at once on a tap.
/// </summary>
public sealed partial class UIPassLvWeekRank : UIPage
{
    /// <summary>The maximum number of boards to pass. After a longer climb, only the last ones are shown.</summary>
    const int MaxPassed = 12;

    /// <summary>The number of overtaken boards that hang askew at the end.</summary>
    const int TiltedBoards = 4;

    /// <summary>The distance between two shelves, and the distance of the player's board from the top edge.</summary>
    const float ShelfDistance = 216, OwnBoardY = 836;

    /// <summary>The additional distance between the player's board, which is larger, and its neighbours.</summary>
    const float OwnBoardMargin = 46;

    const float StartDelay = 0.2f, ClimbSeconds = 1.4f, CheerSeconds = 0.35f, EndPause = 0.85f;

    readonly RectNode boards;
    readonly PlayerRow ownBoard;
    readonly Image cup;
    readonly Label oldPlace, newPlace;

    /// <summary>The boards of the overtaken players, in the order in which the player passes them.</summary>
    PlayerRow[] passedBoards = [];

    (int From, int To) places;

    static WeekRankModel WeekRank => WeekRankModel.Instance;

    protected override bool ReplaysEntrance => true;

    /// <param name="from">The player's place before the win.</param>
    /// <param name="to">The player's place now.</param>
    public static void OnShow(int from, int to, Action next) => UIManager.Instance.Show<UIPassLvWeekRank>(view => view.places = (from, to), next);

    public UIPassLvWeekRank() : base("weekclimb", 0xE8562A, TextId.WeeklyCup, static () => WeekRank.RoundSecondsLeft)
    {
        CloseBtn.Active = false;
        Content =
        [
            boards = new RectNode("boards") { Anchor = Anchor.Top },
            CreateRope(-446), CreateRope(446),
            new FootShadow(380) { Anchor = Anchor.Top, Offset = new(-176, -738) },
            cup = new Image { Anchor = Anchor.Top, Size = new(440), Offset = new(-190, -560) },
            new Stack
            {
                Anchor = Anchor.Top, Offset = new(210, -560), Vertical = true, Gap = -10,
                Children =
                [
                    oldPlace = new Label("", TextStyles.OnOrange with { Size = 84, Fill = 0xFFE2B0 }),
                    new Image(Things.SpriteOf("arrow")) { Size = new(110), Angles = new(0, 0, -90) },
                    newPlace = new Label("", TextStyles.OnOrange with { Size = 190 }) { IsCounter = true },
                ],
            },
            new Image(EffectSprites.Glow) { Anchor = Anchor.Top, Tint = new(1, 0.95f, 0.6f, 1), Size = new(1300, 520), Offset = new(0, -OwnBoardY) },
            ownBoard = new PlayerRow("star") { Anchor = Anchor.Top, Size = new(900, PlayerRow.RowHeight), Offset = new(0, -OwnBoardY) },
            new Button { Anchor = Anchor.Fill, ReactsToEscape = true, Tapped = OnCloseClick },
        ];
    }

    /// <summary>Creates one of the two ropes that pull up the player's board.</summary>
    static Image CreateRope(float x) => new(EffectSprites.Rope) { Anchor = Anchor.Top, Pivot = new(0.5f, 0), Offset = new(x, -OwnBoardY) };

    protected override void Refresh()
    {
        StopRoutines();
        var players = WeekRank.Sort();
        bool hasClimbed = places.To >= 1 && places.To <= players.Count && places.From > places.To;
        if (!hasClimbed)
        {
            Close();
            return;
        }
        cup.Sprite = Things.LargeSpriteOf(Trophies.CupCharacters[WeekRank.Data.Stage]);
        oldPlace.Text = newPlace.Text = $"{places.From}";
        int passed = Math.Min(Math.Min(places.From, players.Count) - places.To, MaxPassed);
        boards.Children = passedBoards = [.. Enumerable.Range(places.To + 1, passed).Reverse().Select(place =>
        {
            var board = new PlayerRow("star") { Size = new(900, PlayerRow.RowHeight) };
            board.Show(place, players[place - 1].Row);
            return board;
        })];
        ownBoard.Scale = new(1.1f);
        var player = players[places.To - 1].Row;
        ownBoard.Show(places.From, player, isOwn: true);
        PlaceBoards(progress: 0);
        Run(PlayClimb(player));
    }

    /// <summary>
    /// Places the other boards at a moment of the climb, from 0 to 1. They start above the player's board and end below it.
    /// </summary>
    void PlaceBoards(float progress)
    {
        int passed = passedBoards.Length;
        for (int i = 0; i < passed; i++)
        {
            // How many shelves this board is below the player's; negative above it.
            float shelvesBelow = passed - i - (1 - progress) * (passed + 1);
            passedBoards[i].Offset = new(0, -OwnBoardY - OwnBoardMargin * Math.Clamp(shelvesBelow, -1, 1) - shelvesBelow * ShelfDistance);
            // Boards above the player's fade in as they come nearer.
            passedBoards[i].Alpha = shelvesBelow >= 0 ? 1 : Math.Clamp(1.7f + shelvesBelow, 0, 0.8f);
        }
    }

    IEnumerator<Wait> PlayClimb(RankData player)
    {
        yield return StartDelay;
        int shownPlace = places.From;
        this.TweenNumber(0, 1, ClimbSeconds, progress =>
        {
            PlaceBoards(progress);
            int place = places.From - (int)MathF.Round((places.From - places.To) * progress);
            if (place == shownPlace) return;
            // Plays about ten sounds during the climb, because one for each place would rattle.
            if (place % Math.Max((places.From - places.To) / 10, 1) == 0) SoundManager.Instance.PlaySound("WeekrankUp.mp3");
            shownPlace = place;
            UpdateRank(place, player);
        }, Ease.InOutQuad);
        yield return ClimbSeconds;
        SoundManager.Instance.PlaySound("weekRankTop.mp3");
        ownBoard.Add(new RectNode { Components = [new Particles(ParticleEffects.Glitter)] });
        new Sequence().Append(ownBoard.ScaleTo(1.19f, CheerSeconds / 2, Ease.OutQuad)).Append(ownBoard.ScaleTo(1.1f, CheerSeconds / 2, Ease.OutBack));
        newPlace.Pulse();
        // The later a board was passed, the more it tilts.
        foreach (var (i, board) in passedBoards.Reverse().Take(TiltedBoards).Index()) board.TurnTo(i - TiltedBoards - 0.5f, CheerSeconds, Ease.OutBack);
        yield return CheerSeconds + EndPause;
        Close();
    }

    /// <summary>Shows the player's board with the place that it has reached.</summary>
    void UpdateRank(int place, RankData player)
    {
        newPlace.Text = $"{place}";
        ownBoard.Show(place, player, isOwn: true);
    }
}
