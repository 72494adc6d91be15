namespace Tumbletray.Game;

/// <summary>
/// At the end of the pier. The rod is the pointer while the player aims, and the gauge while a fish is on the line; the dial around
/// the reel tells both.
/// </summary>
public sealed class UIFishView : UIPage
{
    /// <summary>Where the reel is, from the middle of the screen.</summary>
    static readonly Vector2 reelAt = new(0, -700);

    static readonly Vector3 front = Vector3.Zero;

    readonly RectNode place;
    readonly BentRod rod;
    readonly ReelDial dial;
    readonly RectNode handle, moment, ghosts;
    readonly TextButton button;

    public UIFishView() : base("fishing", 0x2FA4CF, "ID30313", EventSample.SecondsLeft, EventSample.Help)
    {
        Content =
        [
            place = new RectNode("place") { Anchor = Anchor.Fill },
            moment = new RectNode("moment") { Anchor = Anchor.Fill },
            ghosts = new RectNode("ghosts") { Offset = reelAt },
            dial = new ReelDial { Offset = reelAt },
            rod = new BentRod { Offset = reelAt },
            new Image(Things.Portrait("reel", 330, front)) { Offset = reelAt },
            handle = new Image(Things.Portrait("reelhandle", 330, front)) { Offset = reelAt },
            button = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID6", static () => { }) { Offset = new(0, -970), Size = new(460, 160) },
        ];
    }

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIFishView>(closed: closed);

    protected override void Refresh() { }

    protected override void OnExit() => FishModel.Instance.Leave();

    /// <summary>The pointer swings, and the heron expects nothing.</summary>
    void ShowAim()
    {
        button.Text.Text = "Cast!";
        dial.ShowAim(target: -10);
        rod.Tip = new(170, 880);
        rod.Lean = new(80, 470);
        rod.Hook = new(170, 660);
        // Where it was a moment ago.
        ghosts.Children = [.. Enumerable.Range(1, 3).Select(i => new BentRod { Tip = new(170 + i * 66, 880 - i * 10), Lean = new(80 + i * 35, 470), Alpha = 0.42f - i * 0.1f })];
        Put(isDawn: true).Children =
        [
            Light(-92, -104, 440), Shadow("fighter_oldwhiskers_lively", 370, 70, -92, -100), Shadow("fighter_moonkoi_lively", 240, -40, 190, 20), Shadow("fighter_moonkoi_lively", 170, 60, -120, 130),
            .. Rival(FishSample.First, -70, 215, 210), .. Rival(FishSample.Second, 290, 110, 300),
        ];
        moment.Children =
        [
            .. Heron("judge_bored", FishSample.Calm),
            new Image(Things.Portrait("float")) { Size = new(110), Offset = reelAt + rod.Hook.Value - new Vector2(0, 44) },
            new Cord(new(-620, 800), new(-405, 692), new(-145, 748), new(155, 700), new(400, 686), new(620, 800)),
            Water(-405, 170, "oldwhiskers", 0x6FE0B0, "ID20501", isOpen: true), Water(-145, 290, "riverpike", 0x6CC4FF, "ID20502", isOpen: true),
            Water(155, 190, "ghoststurgeon", 0xB0A8F4, "ID20503", isOpen: false), Water(400, 160, "goldenmarlin", 0xFFB48C, "ID20504", isOpen: false),
            new Image(Skins.Pill) { Size = new(220, 76), Anchor = Anchor.Top, Offset = new(-70, -86), Children = [new Image(Things.Portrait("bait")) { Size = new(100), Anchor = Anchor.Left, Offset = new(16, 4) }, new Label($"{FishSample.Baits}", Lettering.OnBlue with { Size = 44 }) { Offset = new(26, 3) }] },
            Side("bait", -420, -880, $"x{FishSample.BaitsPerCast}"), Side("album", 440, -580), Side("cork_note", 440, -740, isWaiting: true), Side("fishpoint", 440, -900),
        ];
    }

    /// <summary>The greatest fish of the pond is nearly here, and the rod nearly breaks.</summary>
    void ShowFight()
    {
        const float x = -118, y = 130;
        handle.Repeat(static handle => new Sequence().Append(handle.TurnTo(-360, 3, Ease.Linear).From(0)));
        foreach (var part in Children.Where(static part => part is TimeFinshedAni or ButtonAnimation)) part.Active = false;
        Title.Size = new(330, 130);
        Title.Children = [new Label($"{FishSample.Metres:0} m", Accent.Letters with { Size = 72 }) { Offset = new(0, 9) }];
        button.Text.Text = "Hold!";
        dial.ShowTension(FishSample.Strain);
        rod.Tip = new(262, 1320);
        rod.Lean = new(590, 1390);
        rod.Strain = FishSample.Strain;
        rod.Hook = new Vector2(x + 250, y - 28) - reelAt;
        Put(isDawn: false).Children =
        [
            Picture("rowingboat", 200, new(24, 50, 0), 330, 190),
            new Image(Bits.Ring) { Size = new(1060, 290), Offset = new(x - 30, y - 400), Alpha = 0.4f },
            new Image(Bits.Ring) { Size = new(800, 220), Offset = new(x - 30, y - 395), Alpha = 0.7f },
            new Image(Bits.Glow) { Size = new(1000, 360), Offset = new(x - 30, y - 380) },
            Picture("splash", 620, new(16, 40, 0), x - 30, y - 210),
            Picture("fighter_oldwhiskers_fierce", 880, new(2, 26, 0), x, y, angle: 10)
                .Repeat(static fish => new Sequence().Append(fish.TurnTo(5, 0.35f, Ease.InOutSine).Loop(2, back: true))),
            Picture("splash", 680, new(22, 0, 0), x - 30, y - 290),
            new RectNode { Offset = new(x - 30, y - 300), Components = [new Particles(Bursts.Splash with { Burst = 12, Rate = 40, Loops = true, Around = new(420, 40) })] },
        ];
        moment.Children =
        [
            .. Heron("judge_amazed", FishSample.Amazed),
            new Image(Things.Portrait("float")) { Size = new(100), Offset = reelAt + rod.Hook.Value - new Vector2(6, 30), Angles = new(0, 0, -14) },
            Picture("catch", 250, new(24, -20, 0), -350, -860),
            .. Way(FishSample.Metres),
        ];
    }

    /// <summary>He shows what he thinks of the last cast.</summary>
    static Image[] Heron(string look, string points) =>
    [
        new Image(Things.Portrait("judgessign", 210, Vector3.Zero))
        {
            Offset = new(-218, -196), Angles = new(0, 0, -12), Children = [new Label(points, Lettering.OnRed with { Size = 92, Fill = 0xF5333F, OutlineWidth = 0 }) { Offset = new(0, 34) }],
        },
        Picture(look, 560, new(8, 34, 0), -400, -186),
    ];

    /// <summary>How far the fish still is: from the floats, where it is lost, to the bucket.</summary>
    static RectNode[] Way(float metres)
    {
        const float wide = 640, lost = 125;
        float at = wide * (0.5f - metres / lost);
        return
        [
            new Slider(Skins.Track, Skins.Bar) { Size = new(wide, 50), Offset = new(0, 726), Value = 1 - metres / lost },
            new Image(Things.Portrait("float")) { Size = new(110), Offset = new(-330, 734) }, new Image(Things.Portrait("catch")) { Size = new(160), Offset = new(345, 742) },
            new Image(Things.Portrait("fighter_oldwhiskers_fierce", 190, new(4, 34, 0))) { Offset = new(at, 734) },
        ];
    }

    /// <summary>What lies ready at both sides.</summary>
    static RectNode Side(string thing, float x, float y, string? text = null, bool isWaiting = false) => new ButtonAnimation(Skins.BlueButton, static () => { })
    {
        Size = new(136, 140), Offset = new(x, y),
        Children =
        [
            new Image(Things.Portrait(thing)) { Size = new(112), Offset = new(0, 14) }, new Label(text ?? "", Lettering.OnBlue with { Size = 46 }) { Offset = new(30, -44) },
            new Image(Skins.RedDot) { Offset = new(56, 58), Active = isWaiting },
        ],
    };

    RectNode Put(bool isDawn)
    {
        var pond = new LilyPond(isDawn);
        Scenery.Landscape = isDawn ? LilyPond.Dawn : LilyPond.Day;
        place.Children = [pond];
        return pond.OnWater;
    }

    /// <summary>Other anglers sit in boats; who has caught more is further out.</summary>
    static RectNode[] Rival((string Face, float Kilograms) who, float x, float y, float size)
    {
        var picture = new FrameCom { Size = new(size * 0.42f), Offset = new(x, y + size * 0.24f) };
        picture.SetIcon(who.Face);
        return [Picture("rowingboat", size, new(24, 50, 0), x, y), picture, new Label($"{who.Kilograms:0.0} kg", Lettering.OnScene with { Size = 32 }) { Plain = true, Offset = new(x, y - size * 0.3f) }];
    }

    /// <summary>Where a perfect cast lands.</summary>
    static Image Light(float x, float y, float size) => new Image(Bits.Glow)
    {
        Size = new(size * 1.3f, size * 0.62f), Offset = new(x, y), Tint = 0xFFF3B8, Children = [new Image(Bits.Ring) { Size = new(size, size * 0.42f), Tint = 0xFFEE9A, Alpha = 0.85f }],
    }.Repeat(static light => new Sequence().Append(light.ScaleTo(1.06f, 0.9f, Ease.InOutSine).Loop(2, back: true)));

    /// <summary>Something large swims below.</summary>
    static Image Shadow(string fish, float size, float turn, float x, float y) =>
        new(Things.Portrait(fish, size, new(64, turn, 0))) { Offset = new(x, y), Scale = new(1, 0.6f, 1), Tint = 0x0A3A5C, Alpha = 0.34f };

    /// <summary>A porthole to a water. Who lives in those to come is a riddle.</summary>
    static Image Water(float x, float size, string fish, Colour colour, string nameId, bool isOpen) => new(LilyPond.Porthole)
    {
        Size = new(size), Offset = new(x, 610), Tint = colour,
        Children =
        [
            new Image(LilyPond.Rim) { Size = new(size), Tint = fish == "oldwhiskers" ? 0xFFD23A : Colour.White },
            isOpen ? new Image(Things.Portrait($"fighter_{fish}_lively", 300, new(4, 34, 0))) { Size = new(size * 1.06f), Offset = new(0, size * 0.03f) }
                : new Image(Things.Portrait($"fish_{fish}", 300, new(0, -12, 0))) { Size = new(size * 0.76f), Tint = Colour.Black, Alpha = 0.42f },
            new TextI18N(nameId, Lettering.OnScene with { Size = size > 250 ? 44 : 34 }) { Offset = new(0, -size * 0.5f), Size = new(size > 250 ? 260 : 190, 60) },
            .. size > 250 ? (RectNode[])[Goal()] : [],
        ],
    };

    static ProgressBar Goal()
    {
        var bar = new ProgressBar { Size = new(250, 50), Offset = new(0, -196) };
        bar.ShowPart(FishSample.Caught / FishSample.Goal);
        var caught = bar.GetBelow<Label>().First();
        (caught.Plain, caught.Text) = (true, $"{FishSample.Caught:0.0}/{FishSample.Goal:0} kg");
        return bar;
    }

    static Image Picture(string name, float size, Vector3 turn, float x, float y, float angle = 0) =>
        new(Things.Portrait(name, size, turn)) { Offset = new(x, y), Angles = new(0, 0, angle) };

    [PictureScene("fishing")]
    static void Fight(Host host) => Open(host, static view => view.ShowFight());

    [PictureScene("fishing-cast")]
    static void Aim(Host host) => Open(host, static view => view.ShowAim());

    static void Open(Host host, Action<UIFishView> show)
    {
        GameStart.Skip(host);
        UIManager.Instance.Show(show, null);
    }

    /// <summary>The waters hang on it like floats.</summary>
    sealed class Cord(params Vector2[] points) : RectNode
    {
        protected override void OnDraw(Painter painter)
        {
            for (int i = 1; i < points.Length; i++)
            {
                const int parts = 8;
                for (int part = 0; part < parts; part++) Piece(At(i, part / (float)parts), At(i, (part + 1f) / parts));
            }

            Vector2 At(int i, float t) => Vector2.Lerp(points[i - 1], points[i], t) - new Vector2(0, 90 * t * (1 - t));

            void Piece(Vector2 from, Vector2 to)
            {
                var up = new Vector2(0, 4.5f);
                painter.Quadrangle(null, from - up, to - up, to + up, from + up, new(Vector2.Zero, Vector2.One), 0xFFF6E0);
            }
        }
    }
}
