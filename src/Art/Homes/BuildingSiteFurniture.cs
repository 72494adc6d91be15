/*
 * Models the crane, scaffold and barrier of the building site from simple clay shapes. Home looks
 * a thing up by its key, loads the models of the whole set together, then scales the model by the
 * radius and lifts it by the centre height. BuildingSite stacks the lattice pieces into a mast and
 * a jib.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// A key may occur only once in all furniture sets together, because Home joins them in one
/// dictionary, which throws on duplicates.
/// </summary>
static class BuildingSiteFurniture
{
    const uint Yellow = 0xFFC02E, Orange = 0xF59A1E, Steel = 0x6A7894, Wood = 0xD9A766;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["cranemast"] = new(() => Lattice(0.13f), Radius: 0.34f),
        ["jib"] = new(() => Lattice(0.1f).Turn(0, 0, 90), 0.34f),
        ["cranecabin"] = new(Cabin, 0.5f),
        ["craneload"] = new(Load, 0.86f, CentreHeight: -0.5f),
        ["scaffold"] = new(Scaffold, 1.02f, 0.7f),
        ["barrier"] = new(Barrier, 0.46f, 0.24f),
    };

    /// <summary>A piece of the crane, half a unit long, with its centre in the origin.</summary>
    static Clay Lattice(float halfWidth)
    {
        // The posts reach 0.26 each way, so pieces placed 0.5 apart overlap a little and show no
        // gap.
        var side = Rod(new(halfWidth, -0.26f, halfWidth), new(halfWidth, 0.26f, halfWidth), 0.034f, 0.034f, Yellow) // corner post
            .Add(Rod(new(-halfWidth, -0.24f, halfWidth), new(halfWidth, 0.24f, halfWidth), 0.022f, 0.022f, Orange)) // diagonal
            .Add(Rod(new(-halfWidth, 0.25f, halfWidth), new(halfWidth, 0.25f, halfWidth), 0.024f, 0.024f, Orange)); // crossbar
        // One side has a single corner post, so four quarter turns give four posts and none twice.
        return side.Add(side.Turn(0, 90, 0)).Add(side.Turn(0, 180, 0)).Add(side.Turn(0, 270, 0));
    }

    /// <summary>
    /// The blue band of windows runs round all four sides and stops below the roof.
    /// </summary>
    static Clay Cabin() => Box(0.24f, 0.24f, 0.22f, 0.06f, Yellow)
        .Paint(0x8FD6FF, p => p.Y > -0.04f && p.Y < 0.16f && MathF.Max(MathF.Abs(p.X), MathF.Abs(p.Z)) > 0.15f)
        .Add(Box(0.28f, 0.04f, 0.26f, 0.03f, 0xF0483C).Move(0, 0.25f, 0));

    /// <summary>A present on a long rope. It's a secret what the home will be.</summary>
    static Clay Load() => Rod(new(0, 0, 0), new(0, -0.62f, 0), 0.022f, 0.022f, Steel)
        .Add(Rod(new(0, -0.56f, 0), new(0.24f, -0.78f, 0), 0.02f, 0.02f, Steel).MirrorX())
        .Add(Box(0.34f, 0.24f, 0.3f, 0.05f, 0xFF6F8E).Paint(0xFFF0D0, p => MathF.Abs(p.X) < 0.07f || MathF.Abs(p.Z) < 0.07f).Move(0, -1, 0))
        .Add(Ball(0.07f, 0xFFF0D0).Move(0, -0.75f, 0));

    /// <summary>Poles and two floors, with a tin of paint on each.</summary>
    static Clay Scaffold()
    {
        // The origin is the tin's middle, so it stands at the floor's height + 0.035 + 0.09: about
        // 1.27 on the floor at 1.14.
        Clay Tin(uint tin, uint paint) => Cylinder(0.09f, 0.09f, 0.02f, tin).Add(Cylinder(0.075f, 0.02f, 0.01f, paint).Move(0, 0.09f, 0));
        Clay Pole(float x, float z) => Rod(new(x, 0, z), new(x, 1.42f, z), 0.036f, 0.036f, Steel);
        Clay Floor(float y) => Box(0.72f, 0.035f, 0.25f, 0.015f, Wood).Paint(0xB98548, p => MathF.Abs(p.Z) < 0.012f).Move(0, y, 0);
        // Only the poles are mirrored. The floors, rails and tins come after MirrorX, so they
        // appear once.
        return Pole(0.62f, 0.2f).Add(Pole(0.62f, -0.2f)).MirrorX().Add(Floor(0.56f)).Add(Floor(1.14f))
            .Add(Rod(new(-0.62f, 0.06f, 0.22f), new(0.62f, 0.54f, 0.22f), 0.024f, 0.024f, Steel))
            .Add(Rod(new(-0.62f, 1.38f, 0.22f), new(0.62f, 1.38f, 0.22f), 0.028f, 0.028f, 0xF0483C))
            .Add(Tin(0x4AA6F0, 0xBFE6F2).Move(0.34f, 1.27f, 0.06f))
            .Add(Tin(0xF5F1E8, 0xFF8FA3).Move(-0.3f, 0.69f, 0.04f));
    }

    /// <summary>
    /// The stripes slant because x and y are added. They are painted before the move, so they are
    /// measured from the board's middle. The inner Add keeps MirrorX to the legs.
    /// </summary>
    static Clay Barrier() => Box(0.36f, 0.085f, 0.03f, 0.02f, 0xFFFFFF).Paint(0xF0483C, p => MathF.Sin((p.X + p.Y) * 22) > 0).Move(0, 0.36f, 0)
        .Add(Rod(new(0.28f, 0.4f, 0), new(0.28f, 0, 0.14f), 0.028f, 0.028f, Wood)
            .Add(Rod(new(0.28f, 0.4f, 0), new(0.28f, 0, -0.14f), 0.028f, 0.028f, Wood))
            .MirrorX());
}
