using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>
/// A small clay scene for the upper part of a pop-up, such as <c>new Stage("camp", 540)</c>. The second number is the distance from the
/// upper edge to the ground, on which the pop-up's subject stands. Text begins 140 units below the ground.
/// </summary>
public sealed class Stage : RectNode
{
    /// <summary>The width for which the ground is drawn.</summary>
    internal const float Wide = 900;

    const float Narrowest = 600;

    static readonly ConcurrentDictionary<(Colour, Colour), Sprite> airs = [];

    /// <summary>
    /// How far a thing's foot is below the middle of its picture, as a fraction of the picture's size. Only for things that don't fill
    /// their picture.
    /// </summary>
    static readonly Dictionary<string, float> feet = new()
    {
        ["toyracer_red"] = 0.335f, ["rowboat"] = 0.27f, ["sponge"] = 0.29f, ["toothbrush"] = 0.34f, ["plaster"] = 0.35f,
        ["junk_soggyslipper"] = 0.38f, ["junk_oldkettle"] = 0.36f,
    };

    readonly Image land, shade;
    readonly RectNode spot;

    /// <param name="place">A name in <see cref="Stages"/>.</param>
    /// <param name="isFree">Whether the pop-up's subject flies and casts no shadow on the ground.</param>
    public Stage(string place, float floor, bool isFree = false)
    {
        var look = Stages.All[place];
        Floor = floor;
        Accent = AccentOf(place);
        (Anchor, Pivot, Size, Offset) = (Anchor.TopStretch, new(0.5f, 1), new(-20, floor + 288), new(0, -10));
        (Clips, Mirrors) = (true, false);
        Children =
        [
            new Image(AirOf(look.Top, look.Bottom)) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, floor + 24) },
            new Image(Bits.Glow) { Anchor = Anchor.Top, Offset = new(0, -floor * 0.56f), Size = new(floor * 1.5f), Tint = look.Light },
            .. look.HasClouds ? [Cloud(-330, -150, 0.62f), Cloud(300, -235, 0.5f)] : (IEnumerable<Node>)[],
            land = new Image(Things.Stage(place, look.Land, Wide)) { Anchor = Anchor.Top },
            shade = new Image(Bits.Glow) { Anchor = Anchor.Top, Offset = new(0, -floor - 6), Size = new(560, 120), Tint = look.Shade, Active = !isFree },
            spot = new RectNode("spot") { Anchor = Anchor.Top, Offset = new(0, -floor) },
        ];
    }

    /// <summary>The distance from the upper edge to the ground.</summary>
    public float Floor { get; }

    /// <summary>
    /// Everything that stands on the ground or flies above it. Positions are measured from the middle of the ground. Most of it comes from
    /// <see cref="Standing"/>.
    /// </summary>
    public IReadOnlyList<Node> Crowd
    {
        init => (spot.Children, shade.Active) = (value, false);
    }

    /// <summary>A thing that stands on its foot, with its shadow.</summary>
    /// <param name="x">The distance to the right of the middle.</param>
    public static RectNode Standing(string thing, float size, float x = 0) => new(thing)
    {
        Offset = new(x, size * FootOf(thing)), Size = new(size),
        Children =
        [
            new Image(Bits.Glow)
            {
                Offset = new(0, -size * (FootOf(thing) + 0.01f)), Size = new(size * 1.25f, size * 0.3f), Tint = new(0.1f, 0.1f, 0.28f, 0.5f),
            },
            new Image { Sprite = size < 250 ? Things.Portrait(thing) : Things.LargePortrait(thing), Size = new(size) },
        ],
    };

    static float FootOf(string thing) => feet.GetValueOrDefault(thing, 0.42f);

    /// <summary>The place's accent colour, for the ribbon above the stage.</summary>
    public Accent Accent { get; }

    /// <summary>Returns the accent colour of a place, for a pop-up that belongs there but has no room for a stage.</summary>
    public static Accent AccentOf(string place) => Accent.Of(Stages.All[place].Ribbon);

    /// <summary>The ground is as wide as the panel. A small panel shows only its middle.</summary>
    protected override void OnResized()
    {
        float wide = MathF.Max(Width, Narrowest);
        // The margin for the image's shadow doesn't grow with the image.
        float shadow = 2 * land.Sprite!.Bleed.Left * (wide / Wide - 1);
        (land.Size, land.Offset) = (new(wide + shadow), new(0, -Stages.Floor * wide / 2 - Floor));
    }

    [PictureScene("stages")]
    static void Picture(Host host)
    {
        const int columns = 4;
        const float scale = 0.29f;
        int i = 0;
        foreach (string place in Stages.All.Keys)
        {
            host.Screen.Add(new Image(Skins.Panel)
            {
                Anchor = Anchor.TopLeft, Offset = new((i % columns + 0.5f) * 270, -(i / columns + 0.5f) * 270 - 20), Size = new(900, 860), Scale = new(scale),
                Children = [new Stage(place, 560), new Label(place, Lettering.Reading with { Size = 90 }) { Anchor = Anchor.Bottom, Offset = new(0, 90) }],
            });
            i++;
        }
    }

    static Image Cloud(float x, float y, float size) =>
        new Image(Sky.Cloud) { Anchor = Anchor.Top, Offset = new(x, y), Scale = new(size) }.Wander(36, 0, 11 / size);

    /// <summary>The upper corners are rounded like those of a panel.</summary>
    static Sprite AirOf(Colour top, Colour bottom) => airs.GetOrAdd((top, bottom), static colours =>
    {
        const float radius = 54, half = 80, high = 560;
        return Sprite.Painted("air of a stage", new(2 * half, high), p =>
        {
            float x = MathF.Max(0, MathF.Abs(p.X) - half + radius), y = MathF.Max(0, p.Y - high / 2 + radius);
            return Colour.Mix(colours.Item2, colours.Item1, p.Y / high + 0.5f).Fade(Math.Clamp(radius - MathF.Sqrt(x * x + y * y), 0, 1));
        }, new(radius + 4, radius + 4, radius + 4, 8));
    });
}
