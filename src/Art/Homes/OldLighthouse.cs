/*
 * Lays out a lighthouse on a reef as an ordered list of building steps, with a night version that
 * reuses them all. Things on the tower go through OnTower, which turns an angle, height and
 * distance into a place, while LighthouseFurniture.TowerRadiusAt tells how wide the wall is at a
 * height. The tower's position and gallery height are shared constants, so what is fixed to the
 * tower moves with them. Other things, such as the deck and the stove, have coordinates of their
 * own. LighthouseByNight lets the base constructor build everything, then changes the light and
 * the sky.
 */
namespace Tumbletray.Art;

/// <summary>The last home: a lighthouse in the sea, with a beach.</summary>
public class OldLighthouse : Home
{
    /// <summary>
    /// Middle is the centre of the reef and its ring of boulders. The tower stands off that centre,
    /// at TowerX and TowerZ.
    /// </summary>
    const float Middle = 1.75f, TowerX = 1.02f, TowerZ = 1.02f, GalleryHeight = 3.34f;

    /// <summary>Two beams that start in the middle, one to each side, and get wider and fainter with the distance.</summary>
    static readonly Sprite beams = Sprite.Painted("lighthouse beams", new(1300, 320), static p =>
    {
        // Half the sprite's width is 650, so this runs from 0 to 1. The two numbers must change
        // together: beyond 1, the power of 1.3 below would get a negative base and give NaN.
        float distance = MathF.Abs(p.X) / 650;
        // Grows from 26 to 156, which just fits into half the sprite's height, 160.
        float halfWidth = 26 + 130 * distance;
        // The limit of 1 keeps everything outside the beam clear. Without it, the squared term
        // below would grow again past the edge.
        float offset = MathF.Min(MathF.Abs(p.Y) / halfWidth, 1);
        // Clear up to 39 pixels from the middle and full from about 132, which leaves room for the
        // lamp itself.
        float fadeIn = Math.Clamp((distance - 0.06f) * 7, 0, 1);
        return Colour.White.Fade(0.8f * fadeIn * MathF.Pow(1 - distance, 1.3f) * MathF.Pow(1 - offset * offset, 2));
    }, maxPixelsPerSide: 800);

    /// <summary>
    /// Steps that replace something keep its old things close to the same spot; the door and the
    /// nailed arch even share their numbers. The cat and the shore belong to the grounds, outside
    /// the building steps.
    /// </summary>
    public OldLighthouse() : base(new(Middle, 1.15f, Middle), zoom: 0.9f,
    [
        new Node("grounds")
        {
            Children =
            [
                Put("surf", Middle, -0.5f, Middle), Put("reef", Middle, 0, Middle),
                Put("tower", TowerX, 0, TowerZ), Put("gallery", TowerX, GalleryHeight, TowerZ), Put("lamproom", TowerX, GalleryHeight, TowerZ),
                .. Shore(), .. Cat(2.45f, 0, 2.5f),
            ],
        },
        new HomeStep("door", [OnTower("towerdoor", angle: 45, y: 0.1f, distance: 0.7f), .. Portholes("porthole")])
        {
            OldThings = [OnTower("nailedarch", 45, 0.1f, 0.7f), .. Portholes("towerhole")],
        },
        Step("stairs", [.. Stairs()]),
        new HomeStep("hammock", [Put("palmhammock", 2.95f, 0, 1.2f, 62)]) { OldThings = [Put("driftwood", 2.9f, 0, 1.3f, 40)] },
        new HomeStep("maptable", [.. Deck(), Put("maptable", 1.5f, 0.06f, 2.95f, 12)])
        {
            OldThings = [Put("crate", 1.4f, 0, 2.9f, 12), Put("opencrate", 1.9f, 0, 3.1f, 50)],
        },
        Step("radio", Put("shipradio", 1.74f, 0.6f, 2.84f, 30)),
        new HomeStep("stove", [Put("potbelly", 0.5f, 0, 2.55f, 45)]) { OldThings = [Put("puddlebucket", 0.5f, 0, 2.6f)] },
        Step("railing", Put("galleryrail", TowerX, GalleryHeight + 0.05f, TowerZ)),
        Step("stripes", [.. Enumerable.Range(0, 4).Select(static i => Stripe(0.55f + i * 0.76f))]),
        Step("flag", Put("lightflag", 2.75f, 0, 0.2f, 20)),
        Step("lens", Put("lens", TowerX, GalleryHeight + 0.1f, TowerZ)),
        Step("beam", [.. Light()]),
        Step("boat", Put("homeboat", 2.9f, -0.42f, 3.75f, 30)),
    ])
    {
    }

    public override RectNode Sky => new Scenery(0x4A8FE0, 0xBDEBFA, Art.Sky.Clouds(Colour.White),
        StillWaves(0x5CC4EC, 1180), StillWaves(0x44B0E0, 900), StillWaves(0x2F98D0, 560), StillWaves(0x2480BC, 300));

    /// <summary>
    /// Passing 0 seconds is what sets these waves apart. It is protected because the night version
    /// builds its own sky from the same four heights in other colours.
    /// </summary>
    protected static RectNode StillWaves(Colour colour, float height) => Scenery.Waves(colour, height, seconds: 0);

    /// <summary>
    /// Places a thing at this distance from the tower's axis, facing away from it. The angle is in degrees; 45 is towards the player.
    /// </summary>
    static Node OnTower(string thing, float angle, float y, float distance)
    {
        // Angle 0 points to +z and 90 to +x. The same angle serves as the turn, which is why the
        // thing faces outwards. The door at 45 and 0.7 lands 0.495 from the axis in both x and z.
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return Put(thing, TowerX + distance * sin, y, TowerZ + distance * cos, angle);
    }

    /// <summary>
    /// Serves both the old holes and the new portholes, so each new one covers its hole exactly.
    /// The radius is taken at each height, and 0.01 less sinks the frame into the wall.
    /// </summary>
    static IEnumerable<Node> Portholes(string thing) =>
    [
        OnTower(thing, 62, 1.5f, LighthouseFurniture.TowerRadiusAt(1.5f) - 0.01f),
        OnTower(thing, 20, 2.2f, LighthouseFurniture.TowerRadiusAt(2.2f) - 0.01f),
        OnTower(thing, 66, 2.8f, LighthouseFurniture.TowerRadiusAt(2.8f) - 0.01f),
    ];

    static Node Stripe(float y)
    {
        const float unscaledRadius = 0.485f; // halfway up the stripe, which is a little wider at the bottom
        // Scales x and z so that the stripe stands 0.012 out from the wall and is not swallowed by
        // it. At a tower radius of 0.6 this would be 0.612 / 0.485, about 1.26. The height stays
        // as modelled.
        float scale = (LighthouseFurniture.TowerRadiusAt(y) + 0.012f) / unscaledRadius;
        return Put("towerstripe", Point(TowerX, y, TowerZ), stretch: new(scale, 1, scale));
    }

    /// <summary>Steps around the tower, up to the gallery.</summary>
    static IEnumerable<Node> Stairs()
    {
        // The 18 steps turn through 272 degrees, less than a full circle, so none is above
        // another. The last is at 0.1 + 17 * 0.184 = 3.228, about 0.11 below the gallery.
        for (int i = 0; i < 18; i++)
        {
            float y = 0.1f + i * 0.184f;
            yield return OnTower("stonestep", angle: 10 - i * 16, y, LighthouseFurniture.TowerRadiusAt(y) + 0.14f);
        }
    }

    static IEnumerable<Node> Deck()
    {
        for (int i = 0; i < 8; i++)
        {
            // Three shades take turns, and every second plank is shifted by 0.04 so that the ends
            // do not line up.
            var wood = new Colour(0.92f - i % 3 * 0.05f, 0.72f - i % 3 * 0.04f, 0.5f);
            yield return Put("deckplank", Point(1.5f + i % 2 * 0.04f, 0.02f, 2.5f + i * 0.13f), stretch: new(1.9f, 1, 0.66f), tint: wood);
        }
    }

    /// <summary>The lit lamp, with a beam to each side that fades in the distance.</summary>
    static IEnumerable<Node> Light()
    {
        var lamp = Put("lamplight", Point(TowerX, GalleryHeight + 0.1f, TowerZ), tint: new(1.5f, 1.45f, 1.1f, 0.5f));
        // The lamp's glow is a solid shape, so its models must be told not to cast a shadow like
        // one.
        foreach (var model in lamp.Descendants<Model>()) model.CastsShadow = false;
        yield return lamp;
        yield return Glow(TowerX, GalleryHeight + 0.4f, TowerZ, 5, 0xFFEE9A);
        yield return PlaceEffect(new()
        {
            // A single particle that stays
            Sprites = [beams], Colours = [0xFFF4B8], Burst = 1, Lifetime = (float.MaxValue, float.MaxValue), Size = (1, 1), Rotation = (12, 12),
        }, TowerX, GalleryHeight + 0.42f, TowerZ);
    }

    /// <summary>A ring of boulders in sizes that look random, and animals and shells on the beach.</summary>
    static IEnumerable<Node> Shore()
    {
        // Boulders stand 40 degrees apart, starting at 12. The sizes cycle through 0.8, 0.96, 1.12
        // and 1.28, and the turn of 70 per boulder hides that they share a model.
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos((i * 40 + 12) * MathF.PI / 180);
            yield return Put("boulder", Point(Middle + 2.2f * cos, -0.22f, Middle + 2.2f * sin), turn: i * 70, stretch: new(0.8f + i * 5 % 4 * 0.16f));
        }
        yield return Put("beachshell", 3.2f, 0.02f, 2.1f, 30);
        yield return Put("beachstar", 2, 0.02f, 3.55f, 40);
        yield return Put("beachcrab", 3.45f, 0.02f, 1.7f, 45);
        yield return Put("gull", 3.72f, 0.02f, 2.5f, 60);
    }
}

public sealed class LighthouseByNight : OldLighthouse
{
    /// <summary>
    /// The base constructor has already placed every node when this runs. The names are those given
    /// to Put for the lens and the lit lamp, so renaming either there means changing it here.
    /// </summary>
    public LighthouseByNight() => ApplyLight(new(0.58f, 0.62f, 0.96f), "lens", "lamplight");

    public override RectNode Sky =>
        new Scenery(0x141C58, 0x5C6CC8, Art.Sky.Night(), Art.Sky.Clouds(new(0.46f, 0.52f, 0.9f, 0.8f)),
            StillWaves(0x35589C, 1180), StillWaves(0x2A488C, 900), StillWaves(0x203A78, 560), StillWaves(0x182C62, 300));
}
