namespace Tumbletray.Game;

/// <summary>
/// The weekly league's hall: six cups on a stair, the one that is being played for alive in the middle, and below them the hundred
/// names as boards on a shelf. A garland marks the place from which one rises.
/// </summary>
public sealed class UIWeekRankView : UIPage
{
    const float RowHeight = 164;

    static readonly int[] multipliers = [1, 2, 4, 6, 10];

    readonly RankList<BoardRow> list;

    public UIWeekRankView() : base("weekrank", 0xE8562A, "ID30311", EventSample.SecondsLeft, EventSample.Help) => Content =
    [
        // The living cup on its carpet, with light behind it.
        new Image(Bits.Glow) { Anchor = Anchor.Top, Tint = new(1, 0.96f, 0.7f, 0.8f), Size = new(640), Offset = new(-86, -520) },
        new FootShadow(330) { Offset = new(-70, -716) }, Cup(),
        Prize(),
        Streak(WeekRankSample.Wins),
        list = new RankList<BoardRow>(static () => new(), static (row, i) => row.Show(i + 1), RowHeight + 20) { Inset = new(36, 1096, 36, 250) },
        new Image(Trophies.Shade) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, 76), Offset = new(0, -1080) },
        // The cabinet's edge, over which the boards go on.
        new Image(Skins.Tray) { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(80, 300), Offset = new(0, -40), Tint = 0xD0703C },
        new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 126) },
    ];

    static Image Cup() => new Image(Things.LargePortrait("cupfriend")) { Anchor = Anchor.Top, Size = new(370), Offset = new(-86, -570) }.Hop(30, 0.3f, pause: 1.2f);

    /// <summary>What waits on the next step.</summary>
    static Image Prize() => new Image(Skins.Bubble)
    {
        Anchor = Anchor.Top, Size = new(290, 116), Offset = new(200, -389),
        Children =
        [
            new Image(Skins.Pointer) { Anchor = Anchor.Bottom, Offset = new(0, -8) },
            new Stack
            {
                Gap = 10, Offset = new(0, 3),
                Children = [new Image(Things.Portrait("coin")) { Size = new(70) }, new Label($"{WeekRankSample.Coins}", Lettering.Reading with { Size = 44, Weight = TextWeight.Black }), new Image(Things.Portrait("magnet")) { Size = new(78) }],
            },
        ],
    }.Wander(0, 7, 1.1f);

    /// <summary>What the next win counts, as lights on the floor: each win in a row leads to the next.</summary>
    static Stack Streak(int now) => new()
    {
        Anchor = Anchor.Top, Offset = new(0, -992), Gap = 24,
        Children = [.. multipliers.Select((times, i) => new Image(i == now ? Skins.OrangeButton : Skins.Pill)
        {
            Size = i == now ? new(232, 116) : new(128, 84), Alpha = i < now ? 0.75f : 1,
            Children = [new Image(Things.Portrait("flame")) { Size = new(104), Offset = new(-62, 12), Active = i == now }, new Label($"x{times}", (i == now ? Lettering.OnOrange : Lettering.OnBlue) with { Size = i == now ? 66 : 44 }) { Offset = new(i == now ? 34 : 0, 6) }],
        })],
    };

    protected override void OnEnter()
    {
        base.OnEnter();
        list.Show(100, WeekRankSample.Now - 1);
        list.ScrollTo(WeekRankSample.Now, 0);
    }

    /// <summary>Somebody's board on its shelf; below the last who rises hangs a garland.</summary>
    sealed class BoardRow : RectNode
    {
        readonly PlayerRow board;
        readonly Image line;
        readonly RectNode climbed;

        public BoardRow() => Children =
        [
            new Image(Skins.Tray) { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(0, 50), Offset = new(0, -8) },
            board = new PlayerRow("cup_gold") { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1) },
            climbed = new Image(Skins.GreenButton)
            {
                Anchor = Anchor.TopRight, Size = new(150, 84), Offset = new(-330, -80),
                Children = [new Image(Things.Portrait("arrow")) { Size = new(54), Offset = new(-36, 4), Angles = new(0, 0, -90) }, new Label($"{WeekRankSample.Before - WeekRankSample.Now}", Lettering.OnGreen with { Size = 48 }) { Offset = new(24, 6) }],
            },
            line = new Image(Accent.Of(0x2FA84A).Ribbon) { Anchor = Anchor.Bottom, Size = new(620, 70), Offset = new(0, 0), Children = [new TextI18N("ID1287", Lettering.OnGreen with { Size = 38 }, WeekRankSample.LastToRise) { Offset = new(0, 5) }] },
        ];

        public void Show(int place)
        {
            bool isOwn = place == WeekRankSample.Now;
            board.Show(place, WeekRankSample.At(place), isOwn);
            (climbed.Active, line.Active) = (isOwn, place == WeekRankSample.LastToRise);
        }
    }

    [PictureScene("week-rank")]
    static void Picture(Host host) => EventScenes.Show<UIWeekRankView>(host);
}
