/*
 * Builds toy vehicles out of simple solids, in chains of calls that start with a body and join
 * further pieces to it. Recipes hands out the methods by name, and Wheel, Wheels and Cabin make
 * the pieces that several vehicles share. The order within a chain matters: Paint, Move or Turn
 * acts on what has been joined so far, so a piece gets its own colour and place inside the
 * parentheses of its Add. While a vehicle is being built, x runs across it, y up and z toward its
 * front; the calls at the end of a chain place the finished whole.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Vehicles on land, on water and in the air. Each is built facing the viewer and then turned to show its side. Colour 0 means that a piece
/// is painted later, for example with <see cref="Parts.Gold"/>.
/// </summary>
static class Vehicles
{
    /// <summary>
    /// Each read makes a new dictionary but no clay: the values are the methods themselves, and a
    /// shape comes into being when a caller invokes one. A new vehicle can be found by name only
    /// once it has an entry here.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["airballoon"] = AirBalloon,
        ["bus"] = Bus,
        ["car"] = Car,
        ["helicopter"] = Helicopter,
        ["plane"] = Plane,
        ["rocket"] = Rocket,
        ["sailboat"] = Sailboat,
        ["scooter"] = Scooter,
        ["submarine"] = Submarine,
        ["tractor"] = Tractor,
        ["train"] = Train,
        ["truck"] = Truck,
        ["ufo"] = Ufo,
    };

    const uint Red = 0xF5333F, Yellow = 0xFFCB2E, Blue = 0x2F8BFF, White = 0xFFFFFF, Navy = 0x2A3568, Glass = 0x9CE4FF, Tyre = 0x3A3A52;

    /// <summary>
    /// The cylinder stands upright until Turn lays its axis along x, so the hub is painted first,
    /// while its distance is still measured around that upright axis. For the car's radius of 0.27
    /// the hub reaches out to about 0.15, and a half width of 0.13 gives edges rounded by 0.052.
    /// </summary>
    static Clay Wheel(float radius, float halfWidth, uint hub) =>
        Cylinder(radius, halfWidth, halfWidth * 0.4f, Tyre).Paint(hub, p => Radius(p) < radius * 0.55f).Turn(0, 0, 90);

    /// <summary>Wheels on the left and right, at these positions along the vehicle.</summary>
    static Clay Wheels(float radius, float halfWidth, uint hub, float x, float y, float[] positions) =>
        Combine(positions.Select(z => Wheel(radius, halfWidth, hub).Move(x, y, z))).MirrorX();

    /// <summary>A cabin with rounded edges, and with glass on all sides between the posts at its corners.</summary>
    static Clay Cabin(float halfWidth, float halfHeight, float halfDepth, float rounding, uint rgb) =>
        Box(halfWidth, halfHeight, halfDepth, rounding, rgb).Paint(Glass, p => MathF.Abs(p.Y) < halfHeight - 0.1f
            && (MathF.Abs(p.X) < halfWidth - rounding - 0.04f || MathF.Abs(p.Z) < halfDepth - rounding - 0.04f));

    /// <summary>
    /// The ropes end at -0.74, well below the basket's upper edge at -0.59, so that no gap shows
    /// between them. One rope is written out, and RepeatAround places the four at the corners.
    /// </summary>
    static Clay AirBalloon()
    {
        // The stripe's number is (height + wave + 0.6) * 4, cut to a whole number. Without the
        // wave, height 0 gives 2.4 and so the third colour, and the borders lie at -0.35, -0.1,
        // 0.15 and 0.4. The top at 0.68 would give 5, which Clamp brings back to 4; that limit
        // must follow the length of this array. Heights count from the middle of the ball, because
        // Paint comes before Move.
        uint[] rainbow = [0x8A4CF5, 0x20B0F0, 0x4CD04A, Yellow, 0xFF5A3C]; // from the bottom to the top
        return Ball(0.68f, Red).Blend(Cone(0.2f, 0.5f, 0.22f, 0.04f, Red).Move(0, -0.54f, 0), 0.2f)
            // Level stripes with wavy borders
            .Paint((p, _) => Colour(rainbow[Math.Clamp((int)((p.Y + 0.07f * MathF.Sin(Angle(p) * 6) + 0.6f) * 4), 0, 4)]))
            .Move(0, 0.28f, 0)
            .Add(Rod(new(0.17f, -0.46f, 0.17f), new(0.17f, -0.74f, 0.17f), 0.035f, 0.035f, White).RepeatAround(4)) // ropes
            .Add(Box(0.27f, 0.17f, 0.27f, 0.08f, 0xC07A3A).Add(Ring(0.27f, 0.07f, 0xF0B060).Move(0, 0.14f, 0)).Move(0, -0.76f, 0)); // basket
    }

    /// <summary>
    /// The stripe ends at -0.11 and the glass starts at 0, so the two coats don't meet. In the test
    /// for glass, &amp;&amp; binds before ||: the first half makes the wide window at the ends, the
    /// second the row along the sides. The wheels reach out to 0.46, just beyond the body's 0.4.
    /// </summary>
    static Clay Bus() =>
        Box(0.4f, 0.48f, 0.86f, 0.14f, Yellow)
            .Paint(Navy, p => MathF.Abs(p.Y + 0.16f) < 0.05f && MathF.Abs(p.X) > 0.3f) // a stripe along each side
            // One large window at each end and a row of small ones along each side
            .Paint(Glass, p => p.Y is > 0 and < 0.3f && (MathF.Abs(p.X) < 0.28f || MathF.Abs(p.Z) < 0.7f && GridDistance(p.Z, 0.36f) < 0.13f))
            .Add(Box(0.34f, 0.06f, 0.7f, 0.05f, White).Move(0, 0.48f, 0)) // roof
            .Add(Ball(0.09f, White).Move(0.24f, -0.22f, 0.84f).MirrorX()) // headlights
            .Add(Box(0.42f, 0.07f, 0.06f, 0.05f, 0).Steel().Move(0, -0.4f, 0.86f)) // bumper
            .Add(Ball(0.08f, Red).Move(0.26f, -0.22f, -0.84f).MirrorX()) // tail lights
            .Add(Wheels(0.23f, 0.1f, White, 0.36f, -0.48f, [0.5f, -0.5f]))
            .Move(0, 0.06f, 0).Turn(0, -40, 0).Scale(0.95f);

    /// <summary>
    /// The cabin's top is at 0.6, where the middle of the white roof lies, so half of the roof's
    /// thickness sinks in. The grille has colour 0 and gets its Steel inside its own Add; called
    /// after it, Steel would apply to the whole car.
    /// </summary>
    static Clay Car() =>
        Box(0.48f, 0.24f, 0.84f, 0.2f, Red).Add(Cabin(0.4f, 0.3f, 0.46f, 0.16f, Red).Move(0, 0.3f, -0.1f))
            .Add(Box(0.36f, 0.06f, 0.38f, 0.05f, White).Move(0, 0.6f, -0.1f)) // roof
            .Add(Ball(0.13f, 0xFFF2B0).Move(0.28f, 0.02f, 0.76f).MirrorX()) // headlights
            .Add(Box(0.2f, 0.06f, 0.05f, 0.04f, 0).Steel().Move(0, -0.06f, 0.84f)) // radiator grille
            .Add(Ball(0.09f, 0xFF9A1E).Move(0.3f, 0, -0.8f).MirrorX()) // tail lights
            .Add(Rod(new(-0.4f, -0.17f, 0.84f), new(0.4f, -0.17f, 0.84f), 0.08f, 0.08f, White)) // bumpers
            .Add(Rod(new(-0.4f, -0.17f, -0.84f), new(0.4f, -0.17f, -0.84f), 0.08f, 0.08f, White))
            .Add(Wheels(0.27f, 0.13f, White, 0.44f, -0.22f, [0.48f, -0.5f]))
            .Move(0, -0.08f, 0).Turn(0, -40, 0).Scale(0.96f);

    static Clay Helicopter()
    {
        const uint body = 0xFF7A2A;
        // One side only, with a strut that slants down to the rail; MirrorX makes the other when
        // the skid is added.
        var skid = Rod(new(0.3f, -0.56f, 0.44f), new(0.3f, -0.56f, -0.4f), 0.08f, 0.08f, Navy)
            .Add(Rod(new(0.2f, -0.3f, 0.14f), new(0.3f, -0.54f, 0.16f), 0.06f, 0.06f, Navy));
        // The condition on X leaves a strip of body colour 0.1 wide between the two panes. One
        // rotor blade is painted and flattened around the origin, then repeated, and only then
        // lifted to 0.62, since the repeating goes around the upright axis. The Move before the
        // last Turn decides which point the helicopter turns about; the one after it shifts the
        // turned result.
        return Ellipsoid(0.46f, 0.44f, 0.58f, body).Paint(Glass, p => p.Z > 0.06f && p.Y > -0.1f && MathF.Abs(p.X) > 0.05f)
            .Add(Rod(new(0, 0.06f, -0.4f), new(0, 0.2f, -0.92f), 0.2f, 0.11f, body)) // tail with a fin
            .Add(Box(0.06f, 0.24f, 0.13f, 0.05f, Navy).Move(0, 0.34f, -0.92f))
            .Add(Rod(new(0, 0.4f, 0), new(0, 0.58f, 0), 0.1f, 0.08f, Navy)) // axle of the rotor
            .Add(Rod(new(0, 0, 0), new(0, 0, 0.78f), 0.1f, 0.14f, White) // rotor blades
                .Paint(Red, p => p.Z > 0.6f).Stretch(1, 0.6f, 1).RepeatAround(4).Turn(0, 20, 0).Move(0, 0.62f, 0))
            .Add(Ball(0.13f, Red).Move(0, 0.66f, 0))
            .Add(skid.MirrorX())
            .Move(0, -0.04f, 0.12f).Turn(0, -50, 0).Move(0.05f, -0.19f, -0.05f).Scale(0.94f);
    }

    static Clay Plane()
    {
        const uint body = 0x28B8F0;
        // The white belly is painted before the wings are joined, which keeps them yellow. Stretch
        // flattens a wing and lowers its ends as well: a height of 0.04 becomes 0.02. The
        // propeller's blades are repeated around the upright axis, then tipped by 90 degrees to
        // face forward.
        return Rod(new(0, 0, 0.44f), new(0, 0.06f, -0.7f), 0.32f, 0.14f, body).Paint(White, p => p.Y < -0.08f)
            .Add(Rod(new(0, 0, 0.1f), new(0.76f, 0.04f, 0), 0.26f, 0.18f, Yellow).Stretch(1, 0.5f, 1).MirrorX()) // wings
            .Add(Rod(new(0, 0.08f, -0.72f), new(0.34f, 0.1f, -0.76f), 0.15f, 0.11f, Yellow).Stretch(1, 0.6f, 1).MirrorX()) // small wings at the tail
            .Add(Rod(new(0, 0.14f, -0.68f), new(0, 0.44f, -0.8f), 0.14f, 0.1f, Red)) // tail fin
            .Add(Ellipsoid(0.2f, 0.2f, 0.28f, Glass).Move(0, 0.26f, 0.1f)) // cockpit
            .Add(Ball(0.13f, Red).Move(0, 0, 0.82f))
            .Add(Rod(new(0, 0, 0), new(0.38f, 0, 0), 0.07f, 0.1f, White).RepeatAround(3).Turn(90, 0, 20).Move(0, 0, 0.8f)) // propeller
            .Move(0, -0.04f, 0).Turn(0, -40, 0).Move(0, -0.08f, -0.09f).Scale(0.97f);
    }

    static Clay Rocket()
    {
        // Made lying flat, then tipped to face the front. The chain below adds it a second time,
        // turned by 180 degrees for the back, and relies on this first one staying as it is.
        var window = Ring(0.17f, 0.06f, Red).Add(Ellipsoid(0.16f, 0.08f, 0.16f, 0x4CC4FF)).Turn(90, 0, 0).Move(0, 0.24f, 0.38f);
        // The cutting box reaches up to -0.56 and is wider than the hull, so it takes off the
        // whole lower tip; after the Move that flat end is at -0.44, where the nozzle joins.
        // Turning the four fins by 45 degrees keeps them clear of the windows. The sine gives the
        // yellow of the flame a jagged edge between -0.8 and -0.68.
        return Ellipsoid(0.42f, 0.86f, 0.42f, White).Paint(Red, p => p.Y > 0.4f)
            .Cut(Box(1, 0.3f, 1, 0, Navy).Move(0, -0.86f, 0))
            .Move(0, 0.12f, 0)
            .Add(window).Add(window.Turn(0, 180, 0))
            .Add(Rod(new(0.3f, -0.14f, 0), new(0.6f, -0.6f, 0), 0.16f, 0.11f, Blue).RepeatAround(4).Turn(0, 45, 0)) // fins
            .Add(Cone(0.3f, 0.24f, 0.08f, 0.03f, 0).Steel().Move(0, -0.5f, 0)) // nozzle
            .Add(Rod(new(0, -0.62f, 0), new(0, -0.92f, 0), 0.24f, 0.05f, 0xFF7A14) // flame
                .Paint(0xFFE040, p => p.Y < -0.74f + 0.06f * MathF.Sin(Angle(p) * 5)))
            .Turn(0, 0, -26);
    }

    static Clay Sailboat()
    {
        // A triangle with its right angle at the origin, turned so that its width runs along the
        // boat. A positive width points to the stern and a negative one to the bow, as for the
        // foresail. The half thickness has to be more than 0.05, or nothing is left for the plate;
        // the pennant's 0.08 leaves 0.03.
        static Clay Sail(uint rgb, float width, float height, float halfThickness = 0.17f) =>
            // Grow rounds the corners and gives back the 0.05.
            Plate(halfThickness - 0.05f, 0.02f, rgb, new(0, 0), new(width, 0), new(0, height)).Grow(0.05f).Turn(0, 90, 0);
        // The box takes away all above 0, which becomes the deck, and the Move brings that to
        // -0.38; the mast starts a little lower, at -0.4. The mainsail's stripes count from its
        // foot, as they are painted before its Move: blue up to about 0.07, from 0.32 to 0.52 and
        // from 0.77 to 0.96.
        return Ellipsoid(0.42f, 0.5f, 0.86f, 0xD0642C)
            .Cut(Box(2, 0.5f, 2, 0, 0xF0B870).Move(0, 0.5f, 0), 0.04f)
            .Paint(White, p => p.Y > -0.14f && p.Y < -0.03f)
            .Move(0, -0.38f, 0)
            .Add(Rod(new(0, -0.4f, 0.06f), new(0, 0.86f, 0.06f), 0.07f, 0.06f, 0xF0B870)) // mast
            .Add(Sail(Red, 0.26f, 0.2f, 0.08f).Move(0, 0.72f, 0)) // pennant
            .Add(Sail(White, 0.66f, 1).Paint(Blue, p => MathF.Sin(p.Y * 14 + 2) > 0.2f).Move(0, -0.24f, -0.08f)) // mainsail
            .Add(Sail(Yellow, -0.46f, 0.78f).Move(0, -0.24f, 0.22f)) // foresail
            .Move(0, 0.02f, 0).Turn(0, -66, 0);
    }

    static Clay Scooter()
    {
        const uint body = 0x3CD0A8;
        // Blend melts the three body pieces into one another, while Add merely joins the rest. The
        // shield is tilted before it is moved, so it leans about its own middle. Both wheels stand
        // on the centre line, hence Wheel and not Wheels, which would mirror them.
        return Rod(new(0, -0.1f, -0.3f), new(0, -0.16f, -0.56f), 0.3f, 0.24f, body)
            .Blend(Box(0.22f, 0.07f, 0.4f, 0.06f, body).Move(0, -0.42f, 0.1f), 0.12f)
            .Blend(Box(0.28f, 0.4f, 0.08f, 0.07f, body).Turn(-14, 0, 0).Move(0, 0, 0.5f), 0.06f) // front shield
            .Add(Rod(new(0, 0.3f, 0.42f), new(0, 0.6f, 0.34f), 0.09f, 0.09f, White)) // steering column and handlebar
            .Add(Rod(new(-0.42f, 0.6f, 0.26f), new(0.42f, 0.6f, 0.26f), 0.09f, 0.09f, Navy))
            .Add(Ball(0.19f, White).Move(0, 0.56f, 0.42f)).Add(Ellipsoid(0.14f, 0.14f, 0.08f, 0xFFE27A).Move(0, 0.56f, 0.58f)) // headlight
            .Add(Box(0.24f, 0.12f, 0.36f, 0.1f, 0xB5562C).Move(0, 0.24f, -0.4f)) // seat
            .Add(Wheel(0.27f, 0.14f, White).Move(0, -0.52f, 0.62f)).Add(Wheel(0.27f, 0.14f, White).Move(0, -0.52f, -0.54f))
            .Add(Ellipsoid(0.2f, 0.2f, 0.34f, body).Move(0, -0.32f, 0.62f)) // front mudguard
            .Move(0, 0.11f, -0.04f).Turn(0, -55, 0);
    }

    static Clay Submarine()
    {
        const uint body = 0xFFC61C;
        // Turned to look out sideways; the chain below places two of them on one side and mirrors
        // the pair.
        var window = Ring(0.14f, 0.055f, 0).Steel().Add(Ellipsoid(0.14f, 0.06f, 0.14f, 0x48C0FF)).Turn(0, 0, 90);
        // The windows have different x because the hull narrows toward its ends: its half width is
        // about 0.465 at z 0.3 and 0.495 at z -0.12. Whoever moves a window along the hull has to
        // adapt its x, or it sinks in or floats.
        return Ellipsoid(0.5f, 0.48f, 0.82f, body).Paint(Red, p => p.Y < -0.22f)
            .Add(window.Move(0.47f, 0.04f, 0.3f).Add(window.Move(0.49f, 0.04f, -0.12f)).MirrorX())
            .Add(Cylinder(0.28f, 0.2f, 0.08f, body).Stretch(0.8f, 1, 1.1f).Move(0, 0.52f, 0)) // tower
            .Add(Tube(Red, 0.09f, new(0, 0.66f, -0.04f), new(0, 0.92f, -0.04f), new(0, 0.92f, 0.16f))) // periscope
            .Add(Rod(new(0, 0, 0), new(0, 0, 0.26f), 0.08f, 0.13f, Red).RepeatAround(4).Turn(90, 0, 0).Move(0, 0, -0.88f)) // propeller
            .Add(Ball(0.12f, 0).Steel().Move(0, 0, -0.92f))
            .Move(0, -0.14f, 0.06f).Turn(0, -60, 0).Move(-0.07f, 0.04f, 0.03f).Scale(1.03f);
    }

    static Clay Tractor()
    {
        const uint body = 0x3CB84A;
        // The grille is painted after the Move, so its limit of 0.8 is measured on the tractor,
        // where the bonnet ends at 0.86. Large and small wheels share one ground: -0.34 - 0.46 and
        // -0.52 - 0.28 both give -0.8. A new radius needs a new height to match.
        return Box(0.26f, 0.24f, 0.46f, 0.1f, body).Move(0, -0.08f, 0.4f)
            .Paint(Navy, p => p.Z > 0.8f && MathF.Abs(p.X) < 0.16f && MathF.Sin(p.Y * 40) > 0) // radiator grille
            .Add(Box(0.34f, 0.28f, 0.36f, 0.1f, body).Move(0, -0.12f, -0.34f))
            .Add(Cabin(0.32f, 0.3f, 0.32f, 0.08f, body).Move(0, 0.4f, -0.34f))
            .Add(Box(0.4f, 0.07f, 0.4f, 0.06f, Red).Move(0, 0.7f, -0.34f)) // roof
            .Add(Rod(new(0.14f, 0.1f, 0.5f), new(0.14f, 0.5f, 0.5f), 0.07f, 0.09f, Navy)) // exhaust pipe
            .Add(Wheel(0.46f, 0.15f, Yellow).Move(0.48f, -0.34f, -0.4f).Add(Wheel(0.28f, 0.12f, Yellow).Move(0.38f, -0.52f, 0.5f)).MirrorX())
            .Move(0, 0.04f, 0).Turn(0, -45, 0).Scale(0.89f);
    }

    static Clay Train()
    {
        const uint body = 0x2E6CE8;
        // Cylinders are made upright, so the boiler and its rings are each tipped by 90 degrees to
        // lie along z. The boiler then ends at 0.78, where the red front sits, and the golden band
        // stands out from it by 0.02. Three positions for Wheels give six wheels.
        return Cylinder(0.32f, 0.5f, 0.06f, body).Turn(90, 0, 0).Move(0, 0, 0.28f) // boiler
            .Add(Cylinder(0.34f, 0.06f, 0.03f, 0).Gold().Turn(90, 0, 0).Move(0, 0, 0.3f))
            .Add(Cylinder(0.27f, 0.06f, 0.04f, Red).Turn(90, 0, 0).Move(0, 0, 0.78f))
            .Add(Ball(0.1f, 0xFFF2B0).Move(0, 0, 0.84f)) // headlight
            .Add(Cabin(0.38f, 0.44f, 0.3f, 0.06f, Red).Move(0, 0.16f, -0.46f))
            .Add(Box(0.46f, 0.07f, 0.4f, 0.06f, Navy).Move(0, 0.62f, -0.46f)) // roof
            .Add(Cone(0.11f, 0.2f, 0.2f, 0.03f, Red).Move(0, 0.46f, 0.54f)) // chimney
            .Add(Ellipsoid(0.13f, 0.16f, 0.13f, 0).Gold().Move(0, 0.34f, 0.1f)) // steam dome
            .Add(Ball(0.17f, White).Move(0, 0.76f, 0.5f)).Add(Ball(0.12f, White).Move(0.06f, 0.9f, 0.36f)) // clouds of steam
            .Add(Box(0.36f, 0.08f, 0.76f, 0.04f, Navy).Move(0, -0.36f, 0)) // chassis
            .Add(Rod(new(-0.28f, -0.46f, 0.86f), new(0.28f, -0.46f, 0.86f), 0.11f, 0.11f, Red)) // bumper
            .Add(Wheels(0.2f, 0.08f, Yellow, 0.36f, -0.5f, [0.5f, 0.04f, -0.46f]))
            .Move(0, -0.06f, -0.02f).Turn(0, -48, 0).Scale(0.89f);
    }

    static Clay Truck()
    {
        const uint body = 0xFF8A1E;
        // Bed and earth are built around the origin and go to the back together; what follows is
        // placed directly on the truck. The earth rises 0.2 above the bed's edge. The cabin's
        // glass would start at -0.24, but the white box around its foot hides it up to -0.16.
        return Box(0.46f, 0.34f, 0.52f, 0.06f, body).Paint(0xD8640C, p => p.Y < -0.2f) // load bed
            .Add(Ellipsoid(0.38f, 0.24f, 0.42f, 0x8C5A3C).Move(0, 0.3f, 0)) // a load of earth
            .Move(0, 0.1f, -0.36f)
            .Add(Cabin(0.42f, 0.5f, 0.3f, 0.1f, Yellow).Move(0, 0.16f, 0.5f))
            .Add(Box(0.44f, 0.12f, 0.4f, 0.06f, White).Move(0, -0.28f, 0.54f)) // bumper below the cabin
            .Add(Wheels(0.28f, 0.14f, Red, 0.42f, -0.42f, [0.5f, -0.46f]))
            .Turn(0, -40, 0).Scale(0.94f);
    }

    static Clay Ufo()
    {
        const uint alien = 0x6CE04A;
        // The saucer has colour 0 because ShadeByDirection colours it. Its surface is about 0.19
        // high where the lights sit, so they are half sunk in it. The alien is put together around
        // its own middle and then raised by 0.36, which leaves its lower part inside the saucer.
        // The engine comes after the Move by -0.14 and isn't lowered by it.
        return Ellipsoid(0.94f, 0.3f, 0.94f, 0).ShadeByDirection(0x6A4CD8, 0xA88CF8, White).Add(Ring(0.9f, 0.1f, 0x6A3CF0))
            .Add(Ball(0.11f, 0xFFE83A).Move(0.72f, 0.17f, 0).RepeatAround(8)) // lights
            // The alien, with two feelers
            .Add(Ellipsoid(0.48f, 0.54f, 0.48f, alien).Smile(0, -0.04f, 0.2f, 0.035f).Add(WideEye().Move(0.17f, 0.16f, 0.38f).MirrorX())
                .Add(Rod(new(0.14f, 0.44f, 0), new(0.24f, 0.66f, 0), 0.06f, 0.05f, alien).Add(Ball(0.1f, 0xFF4F9E).Move(0.25f, 0.68f, 0)).MirrorX())
                .Move(0, 0.36f, 0))
            .Move(0, -0.14f, 0)
            .Add(Cone(0.4f, 0.6f, 0.1f, 0.05f, 0x6A3CF0).Move(0, -0.42f, 0)) // engine with a light below it
            .Add(Ellipsoid(0.28f, 0.12f, 0.28f, 0x8CF8FF).Move(0, -0.52f, 0))
            .Turn(0, 0, -10).Scale(0.96f);
    }
}
