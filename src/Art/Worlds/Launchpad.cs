/*
 * Builds the sprites for a rocket launch: the rocket with dark and with lit bands, smoke, jet, pad
 * landscape and thread. The clay pieces come from recipes, MakeRocket, MakeSmoke and MakePad,
 * which a vista draws under the lamps of its own light property; the jet and the thread are
 * painted point by point instead. The band constants tie the rocket's paint, its rings and
 * HeightOfCharges together, so a caller can cut the lit picture exactly at a ring. MakePad works
 * in unraised coordinates and lifts the finished pad by PadRise at the end.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>A tin rocket with a band that lights up for each of its ten charges, its launch pad, and its smoke and fire.</summary>
public static class Launchpad
{
    /// <summary>
    /// BandHeight is fixed, so a higher count makes the bands reach further up. Ten of them end at
    /// y = -0.5 + 10 * 0.066 = 0.16, just below the rivets at 0.2.
    /// </summary>
    public const int ChargeCount = 10;

    /// <summary>
    /// In units of the clay, where the rocket's picture spans -1 to 1. HeightOfCharges converts
    /// them: no charges give 0.25 and ten give 0.58 of the picture's height.
    /// </summary>
    const float LowestBandY = -0.5f, BandHeight = 0.066f, RocketHalfHeight = 0.98f, RocketRadius = 0.4f;

    /// <summary>How far the pad is raised in its recipe, to make room for the wall below it. Everything below -1 is cut off.</summary>
    const float PadRise = 0.3f;

    const uint Tin = 0xC4D2EC, Red = 0xF2302A, Navy = 0x2A3478, Gold = 0xFFC93C;

    /// <summary>
    /// The rocket without charges, and with all ten. To show fewer, <see cref="FullRocket"/> is drawn on top and cut off at
    /// <see cref="HeightOfCharges"/>. Both are seen from the front, so that the charges rise evenly.
    /// </summary>
    public static readonly Sprite
        Rocket = DrawPiece("tin rocket", new(900, 900), elevation: 4, static () => MakeRocket(isLit: false), RocketLight),
        FullRocket = DrawPiece("full rocket", new(900, 900), elevation: 4, static () => MakeRocket(isLit: true), RocketLight);

    public static readonly Sprite
        Smoke = DrawPiece("launch smoke", new(1300, 760), elevation: 0, MakeSmoke, SmokeLight),
        Jet = Sprite.Painted("rocket jet", new(300, 640), p =>
        {
            // 0 at the picture's upper edge, 1 at its lower edge.
            float down = (320 - p.Y) / 640;
            // The jet leaves the nozzle 66 wide to each side, swells to about 108 at a fifth of
            // its length, and narrows to 0 at the tip.
            float halfWidth = 92 * (1 - down * down) * (0.72f + 0.5f * MathF.Min(down * 5, 1));
            // The lower limit of 1 prevents a division by zero at the tip.
            float beside = MathF.Abs(p.X) / MathF.Max(halfWidth, 1);
            if (beside > 1.4f) return Clear;
            float heat = 1 - beside * 0.75f - down * 0.55f;
            // Both branches give the same yellow at a heat of 0.5, so no seam shows between them.
            var colour = heat > 0.5f ? Mix(0xFFE04A, 0xFFFFF0, (heat - 0.5f) * 3) : Mix(0xFF5A1E, 0xFFE04A, MathF.Max(heat, 0) * 2);
            // The sides fade out from 0.77 to 1.1 half-widths, and the tip over the last 42% of
            // the length.
            return colour.Fade(Math.Clamp((1.1f - beside) * 3, 0, 1) * Math.Clamp((1 - down) * 2.4f, 0, 1));
        });

    /// <summary>The pad and the night sky above it.</summary>
    public static readonly Sprite Landscape = Things.SpriteOfVista("launch pad", new(elevation: 15, unitSize: 650)
    {
        Shift = new(0, -328), Objects = static () => MakePad().RepeatSideways(), Sky = Sky, Light = PadLight.Shade,
    });

    /// <summary>The thread on which stars and the moon hang.</summary>
    public static readonly Sprite Thread = Sprite.Painted("thread", new(8, 400), static p =>
        new Colour(0.8f, 0.82f, 1, 0.5f * Math.Clamp(2.4f - MathF.Abs(p.X), 0, 1)));

    /// <summary>Returns how high this many charges reach in the rocket's picture, from 0 to 1.</summary>
    public static float HeightOfCharges(int count) => 0.5f + (LowestBandY + count * BandHeight) / 2;

    // FillsCube is for the rocket's fins, which reach beyond the unit ball.
    static Sprite DrawPiece(string name, Vector2 size, float elevation, Func<Clay> recipe, LampLight light) =>
        Things.SpriteOfVista(name, new(elevation, size.X / 2) { Objects = () => [new(recipe(), default) { FillsCube = true }], Light = light.Shade }, size);

    /// <summary>
    /// The lights are properties because the sprite fields above read them while static fields are
    /// initialised in textual order. A field declared down here would still be unset at that time.
    /// </summary>
    static LampLight RocketLight => new(
        new(new(-0.9f, 0.8f, 1.1f), Colour: new(1.9f, 2, 2.6f), Range: 2.6f),
        new(new(0, -1.1f, 0.5f), new(5, 2, 0.5f), 1.15f),
        new(new(0.95f, 0.2f, -0.1f), new(2.2f, 0.9f, 3.4f), 1.5f));

    /// <summary>
    /// The lamp at z = 0.34 is in front of the puffs, which reach z = 0.26 at most, so it lights
    /// the side that the viewer sees.
    /// </summary>
    static LampLight SmokeLight => new(new ClayLamp(new(0, 0.16f, 0.34f), new(5.5f, 1.9f, 0.4f), 1))
    {
        Sky = new(0.42f, 0.38f, 0.9f), Ground = new(0.26f, 0.1f, 0.36f), Sun = new(0.16f, 0.18f, 0.4f),
    };

    /// <summary>
    /// These heights already include PadRise. The first lamp, at 0.2, is right above the upper
    /// disc, whose top is at -0.11 + 0.3 = 0.19, so a change of PadRise has to move the lamps too.
    /// </summary>
    static LampLight PadLight => new(
        new(new(0, 0.2f, 0.25f), new(4.6f, 2.2f, 0.7f), 1.5f),
        new(new(-0.75f, 0.65f, 0.5f), new(0.9f, 1.1f, 2.2f), 1.1f),
        new(new(0.75f, 0.65f, 0.5f), new(1.3f, 0.8f, 2.2f), 1.1f))
    {
        Sky = new(0.24f, 0.22f, 0.62f), Ground = new(0.2f, 0.1f, 0.3f), Sun = new(0.2f, 0.24f, 0.5f),
    };

    static Colour Sky(Vector2 p)
    {
        float distance = new Vector2(p.X, p.Y + 40).Length();
        // The glow adds at most half of its colour, and at a distance of 600 only 0.5 / e, or
        // about 0.18.
        return Mix(Mix(0x7A4AD8, 0x101A56, Math.Clamp(p.Y / 2520 + 0.5f, 0, 1)), new(0.7f, 0.5f, 1), 0.5f * MathF.Exp(-distance * distance / 360_000));
    }

    /// <summary>
    /// The hull's radius at a height, from the equation of the ellipse: at -0.5 it is about 0.344.
    /// Beyond RocketHalfHeight the root is of a negative number and the result is NaN.
    /// </summary>
    static float RadiusAt(float y) => RocketRadius * MathF.Sqrt(1 - y * y / (RocketHalfHeight * RocketHalfHeight));

    /// <summary>
    /// Only the paint of the bands depends on isLit. The shape has to stay the same, or the two
    /// pictures wouldn't match where one is cut off over the other.
    /// </summary>
    static Clay MakeRocket(bool isLit)
    {
        // The box cuts off the ellipsoid's lower end, where the nozzle is.
        var body = Ellipsoid(RocketRadius, RocketHalfHeight, RocketRadius, Tin).Paint((p, old) =>
        {
            if (p.Y > 0.56f) return Colour(Red);
            if (p.Y > 0.5f) return Colour(Gold);
            // Counts bands from the lowest ring: y = -0.2 gives 0.3 / 0.066 = 4.5, which is in
            // band 4, an even one.
            float band = (p.Y - LowestBandY) / BandHeight;
            if (band is < 0 or > ChargeCount) return old;
            // Paint brighter than white glows by itself.
            if (isLit) return Vector3.Lerp(new(2.3f, 0.62f, 0.06f), new(2.1f, 1.5f, 0.2f), band / ChargeCount);
            return Colour((int)band % 2 == 0 ? 0x35408Cu : 0x2E387Eu);
        }).Intersect(Box(1, 1, 1, 0, Tin).Move(0, 0.38f, 0));
        var bodyWithFace = body.Face(0, 0.34f, 0.85f, 0xFF9AA8);
        var rivet = Ball(0.016f, 0xF4F8FF);
        // Drawn for the right side only. Turns of 14 and 166 degrees mirror each other, so both
        // fins point equally far out of the picture's plane.
        var fin = Plate(0.055f, 0.04f, Red, new(0.24f, -0.16f), new(0.5f, -0.42f), new(0.66f, -0.9f), new(0.5f, -0.86f), new(0.26f, -0.62f))
            .Paint(Gold, p => p.X + p.Y * 0.2f > 0.4f);
        var windUpKey = Rod(new(0.3f, 0.26f, 0), new(0.52f, 0.26f, 0), 0.03f, 0.03f, 0)
            .Add(Ring(0.075f, 0.03f, 0).Turn(90, 0, 0).Move(0.6f, 0.34f, 0))
            .Add(Ring(0.075f, 0.03f, 0).Turn(90, 0, 0).Move(0.6f, 0.18f, 0))
            .Gold();
        return Combine(
        [
            bodyWithFace, windUpKey, fin.Turn(0, 14, 0), fin.Turn(0, 166, 0),
            .. Enumerable.Range(0, ChargeCount + 1).Select(i =>
            {
                // One ring more than there are charges, so that each band has a ring below and
                // above it. Rings 0, 5 and 10 are thick.
                float y = LowestBandY + i * BandHeight;
                bool isThick = i % 5 == 0;
                return Ring(RadiusAt(y), isThick ? 0.016f : 0.009f, isThick ? Gold : Tin).Move(0, y, 0);
            }),
            rivet.Move(RadiusAt(0.2f), 0.2f, 0).RepeatAround(18),
            rivet.Move(RadiusAt(0.47f), 0.47f, 0).RepeatAround(14),
            rivet.Move(RadiusAt(-0.555f), -0.555f, 0).RepeatAround(18),
            Cone(0.27f, 0.19f, 0.07f, 0.02f, 0).Steel().Move(0, -0.68f, 0), Ring(0.26f, 0.03f, 0).Gold().Move(0, -0.74f, 0),
            Rod(new(0, 0.94f, 0), new(0, 0.97f, 0), 0.05f, 0.045f, 0).Gold(),
        ]);
    }

    static Clay MakePad()
    {
        var lamp = Rod(new(0, -0.2f, 0), new(0, 0.24f, 0), 0.018f, 0.014f, 0x8A94C8)
            .Add(Box(0.07f, 0.05f, 0.04f, 0.015f, Red).Move(0, 0.27f, 0))
            .Add(Box(0.055f, 0.036f, 0.02f, 0.01f, 0).Paint((_, _) => new(1.9f, 1.8f, 1.5f)).Move(0, 0.27f, 0.035f));
        var hill = Ellipsoid(0.5f, 0.3f, 0.3f, 0x6A5CD0).Paint(0x8478EC, p => GridDistance(p.X + p.Y * 0.3f, 0.2f) < 0.008f);
        var hut = Cylinder(0.12f, 0.07f, 0.01f, 0xE0E6FA)
            .Add(Ellipsoid(0.125f, 0.1f, 0.125f, 0x4CB8F0).Move(0, 0.07f, 0))
            .Add(Box(0.03f, 0.04f, 0.02f, 0.01f, 0).Paint((_, _) => new(1.9f, 1.5f, 0.8f)).Move(0, -0.02f, 0.115f));
        // The front continues below the page: tin plates with rivets.
        var platform = Box(1.02f, 0.7f, 0.62f, 0.02f, 0x5448B4)
            .Paint((p, old) =>
            {
                // The paint is applied before the platform is moved, so its top is at 0.7 here.
                // The tests run from the top down, and each one relies on those before it having
                // returned.
                bool isTop = p.Y > 0.69f;
                if (isTop) return MathF.Min(GridDistance(p.X, 0.26f), GridDistance(p.Z, 0.26f)) < 0.008f ? Colour(0x6C60D0) : old;
                bool isWarningStripe = p.Y > 0.6f;
                if (isWarningStripe) return Colour(MathF.Sin((p.X + p.Y) * 36) > 0 ? 0xE8A82Eu : Navy);
                bool isJoint = MathF.Min(GridDistance(p.X + 0.2f, 0.4f), GridDistance(p.Y - 0.56f, 0.36f)) < 0.006f;
                if (isJoint) return Colour(0x2E2678);
                // Joints enclose plates of 0.4 by 0.36, such as x from -0.2 to 0.2 and y from 0.2
                // to 0.56. Rivets sit 0.17 and 0.15 from a plate's middle, which is 0.03 inside
                // each corner.
                bool isRivet = new Vector2(GridDistance(p.X, 0.4f) - 0.17f, GridDistance(p.Y - 0.38f, 0.36f) - 0.15f).Length() < 0.012f;
                return Colour(isRivet ? 0xB4AAF4u : 0x4A3EA8u);
            });
        // Bolts and struts are repeated around the origin first and then moved to the discs'
        // middle at z = 0.08. The other order would put them around the wrong axis.
        return Combine(
        [
            platform.Move(0, -0.92f, 0),
            Cylinder(0.56f, 0.04f, 0.02f, 0xAEBCE4)
                .Paint((p, old) => Radius(p) > 0.46f && p.Y > 0.03f ? Colour(MathF.Sin(Angle(p) * 14) > 0 ? Gold : Navy) : old)
                .Move(0, -0.19f, 0.08f),
            Cylinder(0.42f, 0.03f, 0.015f, 0x8A98CC).Move(0, -0.14f, 0.08f),
            Ball(0.018f, 0xF0F4FF).Move(0.39f, -0.11f, 0).RepeatAround(16).Move(0, 0, 0.08f),
            Rod(new(0.2f, -0.12f, 0), new(0.3f, 0.0f, 0), 0.03f, 0.03f, Red).RepeatAround(4).Turn(0, 45, 0).Move(0, 0, 0.08f),
            hill.Move(-0.72f, -0.2f, -0.56f), hill.Scale(1.2f).Move(0.66f, -0.24f, -0.56f), hill.Scale(0.8f).Move(0.06f, -0.2f, -0.62f),
            lamp.Move(-0.68f, -0.02f, 0.1f), lamp.Move(0.68f, -0.02f, 0.1f),
            lamp.Scale(0.8f).Move(-0.5f, -0.06f, -0.16f), lamp.Scale(0.8f).Move(0.5f, -0.06f, -0.16f),
            hut.Move(-0.82f, -0.15f, -0.12f), hut.Scale(0.8f).Move(0.86f, -0.17f, -0.2f),
            ClayIcons.All["fuel"].Scale(0.12f).Move(-0.72f, -0.13f, 0.42f),
            ClayIcons.All["fuel"].Scale(0.1f).Turn(0, 30, 0).Move(-0.52f, -0.145f, 0.5f),
        ]).Move(0, PadRise, 0);
    }

    /// <summary>Smoke that rolls out to both sides and is lit by the fire in its middle.</summary>
    static Clay MakeSmoke()
    {
        const float blendWidth = 0.05f;
        (Vector3 Middle, float Radius)[] puffs = [.. Enumerable.Range(0, 64).Select(static i =>
        {
            // Multiples of the golden ratio spread the puffs evenly.
            float along = (i * 0.618f + 0.3f) % 1 * 2 - 1;
            float distance = MathF.Abs(along);
            // Puffs rise higher towards the ends, up to about -0.05, but only to -0.29 in the
            // middle, where the fire is.
            float height = -0.36f + 0.24f * MathF.Abs(MathF.Sin(i * 1.7f)) * (0.3f + distance);
            // Puff 0, for example, has along = -0.4 and so its middle at (-0.32, -0.36, 0.1) and a
            // radius of 0.08.
            return (new Vector3(along * 0.8f, height, 0.14f * MathF.Cos(i * 3.1f) - 0.1f * distance), 0.06f + 0.06f * MathF.Abs(MathF.Sin(i * 2.3f)) + 0.05f * distance);
        })];
        return Solid(0xFFFFFF, p =>
        {
            // Larger than the distances that occur near the smoke, so the first puff replaces it
            // without blending.
            float nearest = 9;
            foreach (var (middle, radius) in puffs)
            {
                float distance = Vector3.Distance(p, middle) - radius;
                // A smooth minimum, so that the puffs blend into each other.
                float blend = MathF.Max(blendWidth - MathF.Abs(nearest - distance), 0) / blendWidth;
                // Two equal distances are lowered by 0.05 / 4 = 0.0125, which fills the crease
                // between puffs. From a difference of 0.05 on, this is the plain minimum.
                nearest = MathF.Min(nearest, distance) - blend * blend * blendWidth / 4;
            }
            // Small bumps, at most 0.006 high, roughen the surface.
            return nearest + 0.006f * MathF.Sin(p.X * 42) * MathF.Sin(p.Y * 42) * MathF.Sin(p.Z * 42);
        });
    }
}
