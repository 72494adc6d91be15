namespace Tumbletray.Game;

/// <summary>The stage that is being driven: toy cars come out of the bend toward the finish, the player's in front.</summary>
public sealed class UIRaceCarView : UIPage
{
    static readonly Sprite board = new Skin { Top = 0x3A4272, Bottom = 0x232850, Rim = 0xFFC92E, Radius = 36, RimWidth = 10, LipHeight = 12, Shine = 0 }.ToSprite("race board");

    readonly RectNode racers;

    public UIRaceCarView() : base("racecar", 0xF2495C, "ID30309", EventSample.SecondsLeft, EventSample.Help)
    {
        Content =
        [
            Stage(RaceCarSample.Stage - 1, "tick", 0x2FB85A, -372),
            Stage(RaceCarSample.Stage + 1, "lock", 0x6C78A8, 372),
            new Image(board)
            {
                Size = new(430, 190), Offset = ToyTrack.Beam - new Vector2(0, 24),
                Children =
                [
                    new Stack { Offset = new(0, 56), Gap = 12, Children = [new TextI18N("ID859", Lettering.OnScene with { Size = 40 }) { Wrap = false }, new Label($"{RaceCarSample.Stage}", Lettering.OnScene with { Size = 40 }) { Wrap = false }] },
                    new Label(RaceCarSample.TimeLeft, Lettering.Golden with { Size = 104 }) { Size = new(400, 110), Offset = new(0, -24), Wrap = false },
                ],
            },
            new Image(Bits.Glow) { Size = new(420, 170), Offset = new(-130, -726), Tint = new(1, 0.9f, 0.5f, 0.9f) },
            new Image { Sprite = Things.LargePortrait("chest_purple"), Size = new(236), Offset = new(-130, -660) },
            new TextI18N("ID1063", Lettering.OnScene with { Size = 54 }) { Offset = new(130, -664), Size = new(270, 130) },
            racers = new RectNode("racers"),
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 160), Size = new(560, 180) },
        ];
    }

    protected override void Refresh()
    {
        racers.Children = [.. RaceCarSample.Racers.Select(static (racer, place) => Racer(place, racer.Name, racer.Stars, racer.Face, racer.Far, racer.Lane)).Reverse()];
    }

    /// <summary>The stages before and after this one hang beside its clock.</summary>
    static Image Stage(int stage, string sign, Colour colour, float x) => new(Accent.Of(colour).Button)
    {
        Size = new(132, 132), Offset = ToyTrack.Beam + new Vector2(x, -8),
        Children =
        [
            new Label($"{stage}", Accent.Of(colour).Letters with { Size = 76 }) { Offset = new(0, 8), Size = new(100, 90) },
            new Image { Sprite = Things.Portrait(sign), Size = new(66), Offset = new(46, -44) },
        ],
    };

    static RectNode Racer(int place, string name, int stars, string face, float far, float lane)
    {
        float size = ToyTrack.UnitsAt(far) * (place == 0 ? 4.9f : 4.1f), letters = 24 + size * 0.05f;
        return new RectNode(name)
        {
            Offset = ToyTrack.SpotOf(far, lane),
            Children =
            [
                new Image(Bits.Glow) { Size = new(size * 1.15f, size * 0.36f), Offset = new(0, size * 0.02f), Tint = new(0.08f, 0.06f, 0.2f, 0.75f) },
                new Image(Racers.Car(place, face, 560, ToyTrack.SideAt(far))) { Size = new(size), Offset = new(0, size * 0.2725f) }.Wander(0, size * 0.0075f, 0.16f + 0.02f * place),
                new Stack
                {
                    Offset = new(0, size * 0.66f + 24), Gap = 8,
                    Children =
                    [
                        new Image { Sprite = Things.Portrait("star"), Size = new(letters * 1.5f) },
                        new Label($"{stars}", Lettering.OnScene with { Size = letters * 1.5f }) { Wrap = false },
                        new Label(name, Lettering.OnScene with { Size = letters }) { Plain = true, Wrap = false },
                    ],
                },
            ],
        };
    }

    [PictureScene("race-car")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_3stageTime, static () => UIManager.Instance.Show<UIRaceCarView>());
}
