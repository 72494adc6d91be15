namespace Tumbletray.Game;

/// <summary>The race: five paper planes on their way to the checkered ribbon, the player's in front.</summary>
public sealed class UISkyRaceView : UIPage
{
    readonly RectNode racers;

    public UISkyRaceView() : base("skyrace", 0x3F8FF0, "ID30308", EventSample.SecondsLeft, EventSample.Help)
    {
        Content =
        [
            new Image { Sprite = Things.LargePortrait("cloud"), Size = new(640, 470), Offset = new(-262, 560) },
            Prize("chest_silver", 2, new(-420, 600), 138),
            Prize("chest_red", 3, new(-98, 600), 128),
            Prize("chest_gold", 1, new(-258, 628), 188),
            racers = new RectNode("racers"),
            new TextI18N("ID906", Lettering.OnScene with { Size = 48 }, SkyCourse.Steps - SkyRaceSample.Racers[0].Wins) { Anchor = Anchor.Bottom, Offset = new(0, 300), Size = new(900, 70) },
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 160), Size = new(560, 180) },
        ];
    }

    protected override void Refresh()
    {
        racers.Children = [.. SkyRaceSample.Racers.Select(static (racer, lane) => Racer(lane, racer.Name, racer.Wins, racer.Face)).Reverse()];
    }

    static RectNode Racer(int lane, string name, int wins, string face)
    {
        const float nose = 0.36f, side = 46;
        float length = lane == 0 ? 600 : 520, size = SkyCourse.SizeAt(lane, wins);
        Vector2 start = SkyCourse.SpotOf(lane, -2), way = Vector2.Normalize(SkyCourse.SpotOf(lane, SkyCourse.Steps) - start), plane = SkyCourse.SpotOf(lane, wins) - way * nose * length * size;
        var tail = plane - way * 0.16f * length * size;
        return new RectNode(name)
        {
            Children =
            [
                new Image(SkyCourse.Trail)
                {
                    Tint = Racers.Paint(lane), Size = new(Vector2.Distance(start, tail), 60 * size), Offset = (start + tail) / 2 - new Vector2(0, 8 * size),
                    Angles = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI),
                },
                new Image(Racers.Plane(lane, face, length, side, 18)) { Size = new(length * size), Offset = plane + new Vector2(0, 24 * size) },
                new Label($"{wins}", Accent.Of(Racers.Paint(lane)).Letters with { Size = 124 * size }) { Size = new(160, 140), Offset = plane + new Vector2(0.3f * length, 0.26f * length) * size, Wrap = false },
                new Label(name, Lettering.OnScene with { Size = 18 + 20 * size }) { Plain = true, Size = new(260, 50), Offset = plane + new Vector2(0.34f * length, 0.11f * length) * size, Wrap = false },
            ],
        }.Wander(0, 7 * size, 1.2f + 0.17f * lane);
    }

    static RectNode Prize(string chest, int place, Vector2 at, float size) => new("prize")
    {
        Offset = at,
        Children =
        [
            new Image { Sprite = Things.LargePortrait(chest), Size = new(size) },
            new Label($"{place}", Lettering.OnOrange with { Size = size * 0.42f }) { Size = new(100, 90), Offset = new(0, -size * 0.5f), Wrap = false },
        ],
    };

    [PictureScene("sky-race")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_skyRush, static () => UIManager.Instance.Show<UISkyRaceView>());
}
