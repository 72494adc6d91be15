namespace Tumbletray.Game;

/// <summary>
/// After a won level the cup carries the player's board up the trophy case, past one name after the other. Whoever has been passed hangs
/// askew and looks up.
/// </summary>
public sealed class UIPassLvWeekRank : UIPage
{
    /// <summary>So many of those who were passed are in sight.</summary>
    const int Passed = 4;

    /// <summary>From one shelf to the next.</summary>
    const float Shelf = 216, OwnAt = 836;

    public UIPassLvWeekRank() : base("weekclimb", 0xE8562A, "ID30311", EventSample.SecondsLeft)
    {
        CloseBtn.Active = false;
        Content =
        [
            .. Enumerable.Range(1, Passed).Reverse().Select(Board),
            Rope(-446), Rope(446),
            new FootShadow(380) { Offset = new(-176, -738) },
            new Image(Things.LargePortrait("cupfriend")) { Anchor = Anchor.Top, Size = new(440), Offset = new(-190, -560) },
            new Stack
            {
                Anchor = Anchor.Top, Offset = new(210, -560), Vertical = true, Gap = -10,
                Children =
                [
                    new Label($"{WeekRankSample.Before}", Lettering.OnOrange with { Size = 84, Fill = 0xFFE2B0 }), new Image(Things.Portrait("arrow")) { Size = new(110), Angles = new(0, 0, -90) },
                    new Label($"{WeekRankSample.Now}", Lettering.OnOrange with { Size = 190 }),
                ],
            },
            new Image(Bits.Glow) { Anchor = Anchor.Top, Tint = new(1, 0.95f, 0.6f, 1), Size = new(1300, 520), Offset = new(0, -OwnAt) },
            Own(),
            new RectNode { Anchor = Anchor.Top, Offset = new(0, -OwnAt), Components = [new Particles(Bursts.Glitter)] },
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(600, 190), Offset = new(0, 190) },
        ];
    }

    /// <summary>Two ropes pull the board up.</summary>
    static Image Rope(float x) => new(Bits.Rope) { Anchor = Anchor.Top, Pivot = new(0.5f, 0), Offset = new(x, -OwnAt) };

    static PlayerRow Own()
    {
        var board = new PlayerRow("cup_gold") { Anchor = Anchor.Top, Size = new(900, PlayerRow.High), Scale = new(1.14f), Offset = new(0, -OwnAt) };
        board.Show(WeekRankSample.Now, WeekRankSample.At(WeekRankSample.Now), isOwn: true);
        return board;
    }

    /// <summary>Hangs on one hook, the more askew the shorter ago it was passed.</summary>
    static PlayerRow Board(int behind)
    {
        var board = new PlayerRow("cup_gold") { Anchor = Anchor.Top, Size = new(900, PlayerRow.High), Offset = new(0, -OwnAt - 46 - behind * Shelf), Angles = new(0, 0, behind < Passed ? behind - 5.5f : 0) };
        int place = WeekRankSample.Now + behind;
        board.Show(place, WeekRankSample.At(place), isOwn: false);
        return board;
    }

    [PictureScene("week-rank-climb")]
    static void Picture(Host host) => EventScenes.Show<UIPassLvWeekRank>(host);
}
