using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>
/// A small clay scene for the upper part of a pop-up, such as <c>new PopUpScene("camp", 540)</c>. The number is the distance from the upper
/// edge to the ground, on which the pop-up's subject stands. Text begins 140 units below the ground.
/// </summary>
public sealed partial class PopUpScene : RectNode
{
    /// <summary>The width for which the ground is drawn.</summary>
    internal const float DrawnWidth = 900;

    /// <summary>The width of the panel's rim, which stays free at the top and on both sides.</summary>
    internal const float RimWidth = 10;

    const float MinGroundWidth = 600;

    static readonly ConcurrentDictionary<(Colour, Colour), Sprite> skies = [];

    /// <summary>
    /// How far a thing's foot is below the middle of its picture, as a fraction of the picture's size. Only for things that don't fill
    /// their picture.
    /// </summary>
    static readonly Dictionary<string, float> footDepths = new()
    {
        ["toyracer_red"] = 0.335f, ["rowboat"] = 0.27f, ["sponge"] = 0.29f, ["toothbrush"] = 0.34f, ["plaster"] = 0.35f,
        ["junk_soggyslipper"] = 0.38f, ["junk_oldkettle"] = 0.36f,
    };

    readonly Image ground, shadow;
    readonly RectNode figures;

    /// <param name="name">A name in <see cref="PopUpScenes"/>.</param>
    /// <param name="hasShadow">Whether the pop-up's subject casts a shadow on the ground. It doesn't if it flies or hangs.</param>
    public PopUpScene(string name, float groundDistance, bool hasShadow = true)
    {
        var look = PopUpScenes.All[name];
        GroundDistance = groundDistance;
        Accent = AccentOf(name);
        Anchor = Anchor.TopStretch;
        Pivot = new(0.5f, 1);
        // The picture of the ground reaches 288 units further down.
        Size = new(-2 * RimWidth, groundDistance + 288);
        Offset = new(0, -RimWidth);
        ClipsContent = true;
        // A landscape looks the same in languages written from right to left.
        MirrorsForRtl = false;
        Children =
        [
            // The ground hides the lower edge of the sky.
            new Image(SkyOf(look.Top, look.Bottom)) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, groundDistance + 24) },
            new Image(EffectSprites.Glow)
            {
                Anchor = Anchor.Top, Offset = new(0, -groundDistance * 0.56f), Size = new(groundDistance * 1.5f), Tint = look.Light,
            },
            .. look.HasClouds ? [Cloud(-330, -150, 0.62f), Cloud(300, -235, 0.5f)] : (IEnumerable<Node>)[],
            ground = new Image(Things.SpriteOfGround(name, look.Ground, DrawnWidth)) { Anchor = Anchor.Top },
            shadow = new Image(EffectSprites.Glow)
            {
                Anchor = Anchor.Top, Offset = new(0, -groundDistance - 6), Size = new(560, 120), Tint = look.ShadowColour, Active = hasShadow,
            },
            figures = new RectNode("figures") { Anchor = Anchor.Top, Offset = new(0, -groundDistance) },
        ];
    }

    /// <summary>The distance from the upper edge to the ground.</summary>
    public float GroundDistance { get; }

    /// <summary>
    /// Everything that stands on the ground or flies above it. Positions are measured from the middle of the ground. Use
    /// <see cref="Figure"/> for things that stand.
    /// </summary>
    public IReadOnlyList<Node> Figures
    {
        init
        {
            figures.Children = value;
            // Each figure has a shadow of its own.
            shadow.Active = false;
        }
    }

    /// <summary>A thing that stands on its foot, with its shadow.</summary>
    /// <param name="x">The distance to the right of the middle.</param>
    public static RectNode Figure(string thing, float size, float x = 0) => new(thing)
    {
        Offset = new(x, size * FootDepth(thing)), Size = new(size),
        Children =
        [
            new Image(EffectSprites.Glow)
            {
                Offset = new(0, -size * (FootDepth(thing) + 0.01f)), Size = new(size * 1.25f, size * 0.3f), Tint = new(0.1f, 0.1f, 0.28f, 0.5f),
            },
            new Image { Sprite = size < 250 ? Things.SpriteOf(thing) : Things.LargeSpriteOf(thing), Size = new(size) },
        ],
    };

    static float FootDepth(string thing) => footDepths.GetValueOrDefault(thing, 0.42f);

    /// <summary>The scene's accent colour, for the ribbon above it.</summary>
    public Accent Accent { get; }

    /// <summary>Returns the accent colour of a scene, for a pop-up that belongs to it but is too small to show it.</summary>
    public static Accent AccentOf(string name) => Accent.Of(PopUpScenes.All[name].Ribbon);

    /// <summary>The ground is as wide as the panel. A small panel shows only its middle.</summary>
    protected override void OnResized()
    {
        float width = MathF.Max(Width, MinGroundWidth);
        // The sprite's bleed doesn't grow with the image. The image gets larger by what is missing, so that the whole picture is scaled evenly.
        float missingBleed = 2 * ground.Sprite!.Bleed.Left * (width / DrawnWidth - 1);
        ground.Size = new(width + missingBleed);
        ground.Offset = new(0, -PopUpScenes.GroundHeight * width / 2 - GroundDistance);
    }

    static Image Cloud(float x, float y, float size) =>
        new Image(Sky.Cloud) { Anchor = Anchor.Top, Offset = new(x, y), Scale = new(size) }.Wander(x: 36, y: 0, seconds: 11 / size);

    /// <summary>The upper corners are rounded like those of a panel.</summary>
    static Sprite SkyOf(Colour top, Colour bottom) => skies.GetOrAdd((top, bottom), static colours =>
    {
        const float radius = 54, halfWidth = 80, height = 560;
        var (top, bottom) = colours;
        return Sprite.Painted("sky of a pop-up", new(2 * halfWidth, height), p =>
        {
            float x = MathF.Max(0, MathF.Abs(p.X) - halfWidth + radius), y = MathF.Max(0, p.Y - height / 2 + radius);
            return Colour.Mix(bottom, top, p.Y / height + 0.5f).Fade(Math.Clamp(radius - MathF.Sqrt(x * x + y * y), 0, 1));
        }, border: new(radius + 4, radius + 4, radius + 4, 8));
    });
}
