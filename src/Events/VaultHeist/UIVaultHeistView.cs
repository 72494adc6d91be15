namespace Tumbletray.Game;

/// <summary>What a task asks for, how much of it is done, the keys that it brings and what another one costs.</summary>
sealed record HeistTask(string Thing, string TextId, int Done, int Of, int Keys, int Price = 0);

/// <summary>
/// The museum at night. The burglar's rope is the team's bar of keys: each key lets it down a little, until it reaches the box of the
/// room.
/// </summary>
public sealed class UIVaultHeistView : UIPage
{
    static readonly TextStyle writing = Lettering.Reading with { Size = 38, Fill = 0x2B2E5E };

    public UIVaultHeistView() : base("heist", 0x5A4EE4, "ID30316", EventSample.SecondsLeft, EventSample.Help)
    {
        Content =
        [
            new RectNode("museum")
            {
                Anchor = Anchor.Top, Offset = new(0, -890),
                Children =
                [
                    .. Enumerable.Range(0, 6).Select(Paw),
                    Rope(new(0, 660), Museum.SpotOf(0, 11.1f, 0.5f)),
                    Rope(Museum.SpotOf(0, 10.5f, 1.45f), Museum.SpotOf(0, 8.3f, 0.45f)),
                    Laser(-5.05f, 7, 5.05f, 5.5f, 0), Laser(-5.05f, 4.7f, 5.05f, 7.2f, 1.3f),
                    new RectNode("burglar")
                    {
                        Offset = Museum.SpotOf(0, 8.02f, 1.35f),
                        Children = [Rope(Vector2.Zero, new(0, -82)), new Image { Sprite = Things.LargePortrait("burglar_rope"), Size = new(430), Offset = new(20, -140) }],
                    }.Sway(2.4f, 1.9f),
                    Laser(-5.05f, 5.9f, 5.05f, 4.4f, 0.6f),
                    Sign(Museum.SpotOf(-3.3f, 8.3f, 1.3f) + new Vector2(0, 4), "400", isOpen: true),
                    new RectNode
                    {
                        Offset = Museum.SpotOf(0, 3.3f, 1.3f) + new Vector2(0, 10),
                        Children =
                        [
                            new Image(Bits.Glow) { Size = new(620, 190), Tint = new Colour(1, 0.9f, 0.5f, 0.55f) },
                            Bar(), new Image { Sprite = Things.Portrait("key"), Size = new(120), Offset = new(-214, 6), Angles = new(0, 0, 14) },
                        ],
                    },
                    Sign(Museum.SpotOf(0, 0, 1.3f) + new Vector2(0, 10), "2000", isOpen: false),
                    Snore(0), Snore(1.1f),
                ],
            },
            new Image(Museum.Plan) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, -62) },
            new TextI18N("ID1275", Lettering.OnBlue with { Size = 38 }, VaultHeistSample.NewTasksIn) { Anchor = Anchor.Bottom, Offset = new(0, 606), Size = new(700, 60) },
            Task(VaultHeistSample.Left, -362, -1.6f),
            Task(VaultHeistSample.Right, 362, 1.4f),
            Done(VaultHeistSample.Done),
            Team(), Rank(),
        ];
    }

    static Image Rope(Vector2 from, Vector2 to) => new(Bits.Rope) { Offset = (from + to) / 2, Size = new(16, MathF.Abs(from.Y - to.Y)) };

    static ProgressBar Bar()
    {
        var bar = new ProgressBar { Size = new(420, 64) };
        bar.Show(VaultHeistSample.Keys, VaultHeistSample.Needed);
        return bar;
    }

    /// <summary>A line of light between two walls, with its lamps. It breathes.</summary>
    static RectNode Laser(float x, float y, float toX, float toY, float z)
    {
        Vector2 from = Museum.SpotOf(x, y, z), to = Museum.SpotOf(toX, toY, z), way = to - from;
        float angle = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
        return new RectNode
        {
            Children =
            [
                new Image(Bits.Beam) { Offset = (from + to) / 2, Size = new(way.Length(), 46), Angles = new(0, 0, angle), Tint = new(1, 0.1f, 0.3f, 0.75f) },
                new Image(Bits.Beam) { Offset = (from + to) / 2, Size = new(way.Length(), 12), Angles = new(0, 0, angle), Tint = new(1, 0.82f, 0.86f) },
                .. new[] { from, to }.SelectMany(static end => new[]
                {
                    new Image(Bits.Glow) { Offset = end, Size = new(110), Tint = new(1, 0.2f, 0.35f) }, new Image(Bits.Disc) { Offset = end, Size = new(22), Tint = 0xFFD0D8 },
                }),
            ],
        }.Repeat(static beam => new Sequence().Append(beam.FadeTo(1, 0.9f, Ease.InOutSine).From(0.72f).Loop(2, back: true)));
    }

    /// <summary>It came over the roof.</summary>
    static RectNode Paw(int step)
    {
        var ink = new Colour(0.1f, 0.11f, 0.32f, 0.7f);
        return new RectNode
        {
            Offset = Museum.SpotOf(-5 + step * 0.72f, 11.1f, step % 2 == 0 ? 0.75f : 0.15f), Scale = new(1, 0.6f, 1),
            Children = [new Image(Bits.Disc) { Size = new(26), Tint = ink }, .. Enumerable.Range(0, 3).Select(toe => new Image(Bits.Disc) { Size = new(13), Tint = ink, Offset = new(17 - 5 * MathF.Abs(toe - 1), (toe - 1) * 14) })],
        };
    }

    /// <summary>What a box needs, or that it is open.</summary>
    static Image Sign(Vector2 place, string keys, bool isOpen) => new(Skins.Pill)
    {
        Offset = place, Size = new(190, 62),
        Children =
        [
            new Image { Sprite = Things.Portrait(isOpen ? "tick" : "key"), Size = new(72), Offset = new(-66, 4) },
            new Label(keys, Lettering.OnBlue with { Size = 42 }) { Offset = new(24, 3) },
        ],
    };

    static Label Snore(float after) => new Label("z", Lettering.OnScene with { Size = 46 }) { Offset = Museum.SpotOf(2.6f, 9.2f, 0.4f) }
        .Repeat(z => new Sequence().Wait(after).Append(z.OffsetTo(Museum.SpotOf(2.2f, 9.9f, 0.4f), 2.2f, Ease.OutSine).From(new Vector4(Museum.SpotOf(2.6f, 9.2f, 0.4f), 0, 0))));

    static RectNode Task(HeistTask task, float x, float tilt)
    {
        var bar = new ProgressBar { Size = new(250, 50), Offset = new(0, -62) };
        bar.Show(task.Done, task.Of);
        return new Image(Skins.Card)
        {
            Tint = 0xE6EAFF, Anchor = Anchor.Bottom, Offset = new(x, 286), Size = new(316, 476), Angles = new(0, 0, tilt),
            Children =
            [
                new Image { Sprite = Things.Portrait(task.Thing), Size = new(150), Offset = new(-54, 142) }, Reward(task.Keys, new(76, 150), 0.8f),
                new TextI18N(task.TextId, writing with { Size = 36 }, task.Of) { Size = new(272, 92), Offset = new(0, 16) },
                bar,
                new ButtonAnimation(Skins.BlueButton, static () => { })
                {
                    Size = new(230, 110), Offset = new(0, -160),
                    Children =
                    [
                        new Image { Sprite = Things.Portrait("undo"), Size = new(62), Offset = new(-66, 8) }, new Image { Sprite = Things.Portrait("coin"), Size = new(60), Offset = new(4, 8) },
                        new Label($"{task.Price}", Lettering.OnBlue with { Size = 46 }) { Offset = new(62, 8) },
                    ],
                },
                new Image { Sprite = Things.Portrait("pushpin_red"), Size = new(70), Offset = new(0, 236) },
            ],
        };
    }

    static RectNode Reward(int keys, Vector2 place, float size) => new()
    {
        Offset = place, Scale = new(size),
        Children = [new Image { Sprite = Things.Portrait("key"), Size = new(110), Offset = new(0, 14) }, new Label($"+{keys}", Lettering.OnOrange with { Size = 54 }) { Offset = new(12, -48) }],
    };

    /// <summary>The task that is done stands out.</summary>
    static RectNode Done(HeistTask task) => new Image(Accent.Of(0xFFC62E).Card)
    {
        Anchor = Anchor.Bottom, Offset = new(0, 292), Size = new(392, 516),
        Children =
        [
            new Image(Bits.Rays) { Size = new(560), Offset = new(0, 130), Tint = new(1, 0.85f, 0.3f, 0.7f) },
            new Image { Sprite = Things.LargePortrait(task.Thing), Size = new(196), Offset = new(-66, 140) }, Reward(task.Keys, new(90, 136), 1.25f),
            new TextI18N(task.TextId, writing with { Size = 42 }, task.Of) { Size = new(262, 100), Offset = new(0, -14) },
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID195", static () => { }) { Size = new(336, 156), Offset = new(0, -158) },
            new Image { Sprite = Things.Portrait("pushpin_yellow"), Size = new(80), Offset = new(0, 252) },
        ],
    };

    static TeamCom Team()
    {
        var team = new TeamCom { Anchor = Anchor.Top, Offset = new(-446, -240), Size = new(164) };
        team.Show(VaultHeistSample.Team.Badge, VaultHeistSample.Team.Frame);
        return team;
    }

    static RectNode Rank()
    {
        FrameCom face;
        var rank = new ButtonAnimation
        {
            Anchor = Anchor.Top, Offset = new(446, -240), Size = new(164),
            Children =
            [
                face = new FrameCom(isOwn: true) { Size = new(150) },
                new Image(Skins.Pill) { Offset = new(0, -72), Size = new(170, 56), Children = [new TextI18N("ID1273", Lettering.OnBlue with { Size = 36 }, VaultHeistSample.Place) { Inset = new(8, 0, 8, 4), SmallestSize = 24 }] },
            ],
        };
        face.Show(PlayerLook.Plain with { Icon = VaultHeistSample.Face });
        return rank;
    }

    [PictureScene("heist")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_teamHeist, static () => UIManager.Instance.Show<UIVaultHeistView>());
}
