using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// The racers with their vehicles, and the boxers. Their fronts face the viewer. In a race, each player's own avatar sits at the wheel:
/// <see cref="Plane"/>, <see cref="Car"/>.
/// </summary>
public static class Racers
{
    internal static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["skyracer_red"] = () => SkyRacer(Red, Folk.Pilot(Red, 0xFFD0A8)),
        ["toyracer_red"] = () => ToyRacer(Red, Folk.Driver(Red, 0xFFD0A8)),
        ["boxer_red"] = () => Boxer(Red, 0xFF5C6A, Pose.Ready),
        ["boxer_red_hits"] = () => Boxer(Red, 0xFF5C6A, Pose.Hits),
        ["boxer_red_wins"] = () => Boxer(Red, 0xFF5C6A, Pose.Wins),
        ["boxer_red_reels"] = () => Boxer(Red, 0xFF5C6A, Pose.Reels),
        ["boxer_red_beaten"] = () => Boxer(Red, 0xFF5C6A, Pose.Beaten),
        ["boxer_blue"] = () => Boxer(Blue, 0x5CA0FF, Pose.Ready),
        ["boxer_blue_hits"] = () => Boxer(Blue, 0x5CA0FF, Pose.Hits),
        ["boxer_blue_wins"] = () => Boxer(Blue, 0x5CA0FF, Pose.Wins),
        ["boxer_blue_reels"] = () => Boxer(Blue, 0x5CA0FF, Pose.Reels),
        ["boxer_blue_beaten"] = () => Boxer(Blue, 0x5CA0FF, Pose.Beaten),
        ["gong"] = Gong,
    };

    const uint White = 0xFFFFFF, Red = 0xF5333F, Blue = 0x2F7BF0, Green = 0x2FB85A, Yellow = 0xFFB81C, Purple = 0x8A3CF0, Navy = 0x2A3568, Tyre = 0x34364C;

    /// <summary>The colours of cars and planes. Planes have the colour of their lane, and the player flies in lane 0.</summary>
    static readonly uint[] racerColours = [Red, Blue, Green, Yellow, Purple];

    static uint RacerRgb(int index) => racerColours[index % racerColours.Length];

    public static Colour LaneColour(int lane) => (int)RacerRgb(lane);

    /// <summary>A paper plane with a player in goggles.</summary>
    /// <param name="face">The number of the player's avatar, "1" to "12".</param>
    /// <param name="size">The size in interface units.</param>
    /// <param name="turn">How many degrees the plane's front is turned to the right.</param>
    /// <param name="elevation">The angle, in degrees, by which the viewer looks down.</param>
    public static Sprite Plane(int lane, string face, float size, float turn = 62, float elevation = 24) => Things.SpriteOf(
        $"plane {lane % racerColours.Length} {face}", _ => SkyRacer(RacerRgb(lane), WithGoggles(ClayIcons.All[$"avatar{face}"])), size, Things.AnglesFrom(turn, elevation));

    /// <summary>A toy car with a player under a helmet. The other parameters are those of <see cref="Plane"/>.</summary>
    /// <param name="colourIndex">The index of the colour of the car and the helmet; 0 for red.</param>
    public static Sprite Car(int colourIndex, string face, float size, float turn = 0, float elevation = 20) => Things.SpriteOf(
        $"car {colourIndex % racerColours.Length} {face}", _ => ToyRacer(RacerRgb(colourIndex), WithHelmet(ClayIcons.All[$"avatar{face}"], RacerRgb(colourIndex))),
        size, Things.AnglesFrom(turn, elevation));

    static Clay WithGoggles(Clay bust)
    {
        var glass = Cylinder(0.17f, 0.06f, 0.04f, 0).Turn(90, 0, 0).Gold()
            .Add(Ellipsoid(0.125f, 0.125f, 0.06f, 0x8CE0FF).Move(0, 0, 0.05f))
            .Turn(-24, 14, 0).Move(0.18f, 0.48f, 0.46f);
        return bust.Add(glass.MirrorX()).Add(Ring(0.55f, 0.05f, 0x2A3568).Turn(-16, 0, 0).Move(0, 0.38f, -0.03f))
            // A white scarf that flutters behind the pilot.
            .Add(Ring(0.32f, 0.13f, White).Turn(8, 0, 0).Move(0, -0.36f, 0))
            .Add(Tube(White, 0.11f, new(-0.1f, -0.4f, -0.3f), new(-0.2f, -0.3f, -0.62f), new(-0.1f, -0.44f, -0.94f)));
    }

    static Clay WithHelmet(Clay bust, uint colour)
    {
        var shell = Ball(0.62f, colour).Paint(White, p => MathF.Abs(p.X) < 0.13f)
            .Cut(Ball(0.5f, colour))
            .Cut(Box(1, 0.5f, 1, 0, Navy).Turn(-14, 0, 0).Move(0, -0.32f, 0.1f), 0.04f);
        return bust.Add(shell.Move(0, 0.2f, -0.03f));
    }

    /// <summary>A folded sheet of paper with a pilot in its fold.</summary>
    static Clay SkyRacer(uint colour, Clay pilot)
    {
        // The outlines lie flat: x is the distance from the fold, and y points to the nose.
        var wing = Plate(0.03f, 0.024f, 0xFFFFFF, new(0, 1), new(0.8f, -0.7f), new(0.12f, -0.7f), new(0, -0.44f))
            .Paint(colour, p => p.X > 0.46f + 0.1f * p.Y || p.Y > 0.62f)
            .Paint(0xC4CEE8, p => MathF.Abs(p.X * 3.1f + p.Y - 0.72f) < 0.04f) // a fold
            .Turn(90, 0, 0).Turn(0, 0, 13);
        var keel = Plate(0.04f, 0.03f, 0xD4DCF0, new(0.98f, 0), new(-0.66f, 0), new(-0.72f, -0.4f))
            .Paint(colour, p => p.X < -0.36f).Turn(0, -90, 0);
        return wing.MirrorX().Add(keel)
            .Add(Ellipsoid(0.27f, 0.1f, 0.3f, colour).Move(0, 0.06f, -0.2f)) // cockpit
            .Add(pilot.Scale(0.5f).Turn(0, -28, 0).Move(0, 0.44f, -0.2f))
            .Turn(-5, 0, 0).Move(0, -0.16f, -0.04f).Scale(0.97f);
    }

    /// <summary>A soapbox car with fat tyres, into which its driver hardly fits.</summary>
    static Clay ToyRacer(uint colour, Clay driver)
    {
        static Clay Wheel(float radius, float halfWidth) => Cylinder(radius, halfWidth, 0.06f, Tyre)
            .Paint(White, p => Radius(p) < radius * 0.58f).Paint(Yellow, p => Radius(p) < radius * 0.3f).Turn(0, 0, 90);
        return Ellipsoid(0.36f, 0.24f, 0.82f, colour).Blend(Box(0.34f, 0.17f, 0.36f, 0.12f, colour).Move(0, 0.02f, -0.34f), 0.1f)
            .Paint(White, p => MathF.Abs(p.X) < 0.09f && p.Z > -0.1f)
            // A white disc on the bonnet
            .Add(Cylinder(0.17f, 0.03f, 0.02f, White).Turn(62, 0, 0).Move(0, 0.17f, 0.5f))
            // The front wing and its end plates.
            .Add(Box(0.56f, 0.035f, 0.12f, 0.03f, colour).Move(0, -0.16f, 0.8f))
            .Add(Box(0.04f, 0.1f, 0.14f, 0.03f, White).Move(0.55f, -0.12f, 0.8f).MirrorX())
            // The rear wing on its two posts.
            .Add(Box(0.5f, 0.04f, 0.13f, 0.03f, colour).Move(0, 0.44f, -0.78f))
            .Add(Box(0.05f, 0.18f, 0.08f, 0.03f, White).Move(0.3f, 0.26f, -0.76f).MirrorX())
            // The wheels and the driver.
            .Add(Wheel(0.25f, 0.13f).Move(0.56f, -0.12f, 0.46f).MirrorX()).Add(Wheel(0.3f, 0.16f).Move(0.56f, -0.07f, -0.5f).MirrorX())
            .Add(driver.Scale(0.46f).Move(0, 0.46f, -0.22f))
            .Move(0, -0.2f, 0).Scale(0.93f);
    }

    /// <summary>What a boxer does. One who reels has been hit and staggers.</summary>
    enum Pose { Ready, Hits, Wins, Reels, Beaten }

    /// <summary>A boxer, who is a boxing glove on two legs. If beaten, he sits on the floor and hangs his head.</summary>
    static Clay Boxer(uint rgb, uint lightRgb, Pose pose)
    {
        var glove = Ellipsoid(0.19f, 0.18f, 0.2f, lightRgb)
            .Add(Ellipsoid(0.07f, 0.09f, 0.08f, rgb).Move(0.13f, 0.06f, 0.08f))
            .Add(Cylinder(0.11f, 0.05f, 0.03f, White).Turn(90, 0, 0).Move(0, 0, -0.2f));
        var leg = Rod(new(0.16f, -0.5f, 0), new(0.2f, -0.78f, 0.02f), 0.075f, 0.07f, 0xFFD0A8)
            .Add(Ellipsoid(0.15f, 0.11f, 0.21f, White).Move(0.21f, -0.85f, 0.06f).Paint(rgb, p => p.Y < -0.88f));
        Clay Arm(Vector3 elbow, Vector3 fist) =>
            Tube(rgb, 0.075f, new(0.32f * MathF.Sign(elbow.X), -0.09f, 0.08f), elbow, fist)
                .Add(glove.Move(fist.X, fist.Y, fist.Z + 0.04f));

        var body = Ellipsoid(0.47f, 0.44f, 0.38f, rgb).Move(0, 0.28f, 0).Blend(Rod(new(0, 0.12f, 0), new(0, -0.2f, 0), 0.33f, 0.27f, rgb), 0.1f)
            // The thumb and the cuff of the large glove
            .Add(Rod(new(0.4f, 0.02f, 0.02f), new(0.42f, 0.36f, 0.1f), 0.13f, 0.14f, lightRgb))
            .Add(Cylinder(0.32f, 0.13f, 0.06f, White).Move(0, -0.38f, 0)).Paint(Yellow, p => MathF.Abs(p.Y + 0.38f) < 0.035f);
        bool isUnhurt = pose is Pose.Ready or Pose.Hits or Pose.Wins;
        body = isUnhurt ? body.Face(0, 0.2f, 1.3f, 0xFFD0A0).Brows(Navy, 0.42f, -18)
            : body.Eyes(0.24f, 0.24f, 1.2f).Smile(0, 0.06f, -0.24f, 0.034f).Brows(Navy, 0.44f, 24);
        if (pose == Pose.Beaten)
            return body
                .Add(Arm(new(0.54f, -0.26f, 0.1f), new(0.52f, -0.42f, 0.26f)))
                .Add(Arm(new(-0.54f, -0.26f, 0.1f), new(-0.52f, -0.42f, 0.26f)))
                .Turn(16, 0, 0)
                .Add(leg.Move(0, 0.46f, 0).Turn(-82, 14, 0).Move(0, -0.48f, 0.1f).MirrorX()).Move(0, -0.26f, -0.2f).Scale(0.96f);

        var guard = Arm(new(0.5f, -0.2f, 0.26f), new(0.38f, 0.03f, 0.5f));
        var arms = pose switch
        {
            Pose.Hits => guard.Add(Arm(new(-0.5f, 0.04f, 0.3f), new(-0.3f, 0.16f, 0.76f))),
            Pose.Wins => Arm(new(0.62f, 0.02f, 0.12f), new(0.72f, 0.46f, 0.16f)).Add(Arm(new(-0.62f, 0.02f, 0.12f), new(-0.72f, 0.46f, 0.16f))),
            _ => guard.Add(Arm(new(-0.56f, -0.16f, 0.2f), new(-0.52f, 0.06f, 0.42f))),
        };
        return body.Add(leg.MirrorX()).Add(arms)
            .Turn(pose switch { Pose.Hits => 10, Pose.Reels => -24, _ => -4 }, 0, 0).Scale(pose == Pose.Reels ? 0.92f : 0.96f);
    }

    /// <summary>A gong between two posts.</summary>
    static Clay Gong()
    {
        var disc = Cylinder(0.6f, 0.05f, 0.04f, 0).Add(Ring(0.58f, 0.06f, 0)).Turn(90, 0, 0).Gold()
            .Paint(0xE08A14, static p => new Vector2(p.X, p.Y).Length() is > 0.44f and < 0.475f);
        return disc.Move(0, -0.1f, 0)
            .Add(Rod(new(0.74f, -0.84f, 0), new(0.74f, 0.7f, 0), 0.07f, 0.07f, Red)
                .Add(Ball(0.1f, Yellow).Move(0.74f, 0.76f, 0).Scale(0.97f)).MirrorX())
            .Add(Rod(new(-0.8f, 0.64f, 0), new(0.8f, 0.64f, 0), 0.06f, 0.06f, Red))
            .Add(Rod(new(0.3f, 0.6f, 0), new(0.3f, 0.38f, 0), 0.025f, 0.025f, White).MirrorX())
            .Scale(0.9f);
    }
}
