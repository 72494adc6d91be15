namespace Tumbletray.Game;

/// <summary>
/// The island of the treasure hunt: the first ten of fifty stand on its sand, all others in the water. The tide line lies in the
/// ranking itself.
/// </summary>
public sealed class UITreasureRankView : UIPage
{
    const int Winners = 10;

    static readonly int[] points = [1, 2, 4, 6, 10];

    static readonly string[] chests = ["chest_gold", "chest_silver", "chest_red"];

    public UITreasureRankView() : base("treasurehunt", 0x18A999, "ID1088", EventSample.SecondsLeft, EventSample.Help)
    {
        Content =
        [
            new RectNode { Offset = TreasureBeach.SpotOf(new(-0.3f, 1.4f, -2.7f)), Components = [new Particles(Drifts.Twinkle with { Around = new(360, 160), Rate = 5, Burst = 8 })] },
            .. Enumerable.Range(0, points.Length).Select(slot => new Label($"{points[slot]}", Lettering.Over(0x6A3A18) with { Size = 56 + slot * 8, Fill = slot == TreasureHuntSample.Wins ? 0xFFE65C : Colour.White })
            {
                Offset = TreasureBeach.SpotOf(TreasureBeach.NumberOn(slot)),
            }),
            Parrot(),
            new Image(TreasureBeach.Surf) { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(120, 900), Offset = new(0, -381) }.Wander(0, 9, 2.2f),
            .. Enumerable.Range(0, 4).Select(static i => Row(TreasureHuntSample.First + i, 8 - i * 176 - (i > 2 ? 84 : 0))),
            new Label("The first 10 of 50 win a chest", Lettering.Reading with { Size = 44, Fill = 0x7A4A1C }) { Plain = true, Offset = new(-40, -556) },
            new Image { Sprite = Things.Portrait("crab"), Size = new(112), Offset = new(405, -560) }.Wander(-55, 0, 2.6f),
            new Image(Skins.Bubble)
            {
                Size = new(262, 176), Offset = new(396, 478),
                Children =
                [
                    new Image(Skins.Pointer) { Anchor = Anchor.Left, Offset = new(-10, 6), Angles = new(0, 0, -90) },
                    new Label("Next win", Lettering.Reading with { Size = 36 }) { Plain = true, Offset = new(0, 42) },
                    new Stack { Offset = new(0, -22), Gap = 16, Children = [new Label($"+{points[TreasureHuntSample.Wins]}", Lettering.Over(0x1F7A6E) with { Size = 72, Fill = 0xFFE65C }), new Image { Sprite = Things.Portrait("shell"), Size = new(70) }] },
                ],
            },
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 150) },
        ];
    }

    static Image Parrot() => new Image(TreasureBeach.Parrot(390)) { Pivot = new(0.5f, 0.17f), Offset = TreasureBeach.SpotOf(TreasureBeach.SeatOf(TreasureHuntSample.Wins)) }.Stretch(pause: 3.2f);

    static PlayerRow Row(int place, float y)
    {
        var row = new PlayerRow("shell") { Size = new(1000, PlayerRow.High), Offset = new(0, y - PlayerRow.High / 2), Alpha = place > Winners ? 0.8f : 1 };
        if (place <= Winners) row.End.Add(new Image { Sprite = Things.Portrait(place <= 3 ? chests[place - 1] : "chest"), Size = new(128) });
        row.Show(place, TreasureHuntSample.At(place), isOwn: place == TreasureHuntSample.Own);
        return row;
    }

    [PictureScene("treasure-hunt")]
    static void Picture(Host host) => EventScenes.Show<UITreasureRankView>(host);
}
