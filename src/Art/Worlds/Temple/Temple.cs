using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>An old temple in the forest, overgrown with moss.</summary>
static class Temple
{
    const uint Moss = 0x9CC87A;

    public static Dictionary<string, Func<Clay>> Recipes => new() { ["temple_gate"] = Gate, ["temple_door"] = Door, ["stonepillar"] = Pillar };

    /// <summary>A wall with a round opening between pillars. It hides the door that rolls aside behind it.</summary>
    static Clay Gate()
    {
        var pillar = Block(0.15f, 0.15f, 0.2f).Move(0, -0.5f, 0)
            .Add(Block(0.135f, 0.15f, 0.19f).Move(0, -0.2f, 0))
            .Add(Block(0.15f, 0.15f, 0.2f).Move(0, 0.1f, 0))
            .Add(Block(0.19f, 0.06f, 0.24f).Move(0, 0.3f, 0));
        return Box(0.94f, 0.54f, 0.12f, 0.03f, 0x7E948A).Move(0, -0.16f, 0)
            .Cut(Cylinder(0.4f, 0.5f, 0.01f, 0x4A5F58).Turn(90, 0, 0).Move(0, -0.2f, 0), 0.03f)
            .Add(Ring(0.42f, 0.045f, 0xC8D4BC).Turn(90, 0, 0).Move(0, -0.2f, 0.12f)) // the opening's frame
            .Add(pillar.Move(0.66f, 0, 0.08f)).Add(pillar.Move(-0.66f, 0, 0.08f))
            // A stepped gable with a green gem
            .Add(Block(0.9f, 0.09f, 0.26f).Move(0, 0.44f, 0.02f))
            .Add(Block(0.62f, 0.09f, 0.22f).Move(0, 0.61f, 0.02f))
            .Add(Block(0.34f, 0.09f, 0.18f).Move(0, 0.78f, 0.02f))
            .Add(Ellipsoid(0.09f, 0.11f, 0.06f, 0x2CD088).Move(0, 0.62f, 0.24f))
            .Add(Block(0.97f, 0.06f, 0.3f).Move(0, -0.74f, 0.04f)) // base
            // Moss hangs over the ledges.
            .Add(Ellipsoid(0.16f, 0.05f, 0.1f, 0x7CBF58).Move(-0.5f, 0.53f, 0.2f))
            .Add(Ellipsoid(0.06f, 0.1f, 0.05f, 0x7CBF58).Move(-0.56f, 0.46f, 0.27f))
            .Add(Ellipsoid(0.2f, 0.05f, 0.1f, 0x8CCB62).Move(0.36f, 0.7f, 0.16f))
            .Add(Ellipsoid(0.05f, 0.12f, 0.05f, 0x8CCB62).Move(0.44f, 0.62f, 0.24f))
            .Add(Ellipsoid(0.05f, 0.08f, 0.05f, 0x7CBF58).Move(0.72f, 0.46f, 0.27f))
            .Add(Ellipsoid(0.12f, 0.04f, 0.08f, 0x7CBF58).Move(0.74f, 0.53f, 0.2f));
    }

    static Clay Block(float halfWidth, float halfHeight, float halfDepth) =>
        Box(halfWidth, halfHeight, halfDepth, 0.035f, 0).ShadeByDirection(0x6A7E78, 0xA6BAB0, Moss);

    /// <summary>The pillar on which the stone monkey sits.</summary>
    static Clay Pillar() =>
        Block(0.52f, 0.1f, 0.44f).Move(0, 0.8f, 0)
            .Add(Block(0.42f, 0.36f, 0.36f).Move(0, 0.34f, 0))
            .Add(Block(0.42f, 0.36f, 0.36f).Move(0, -0.38f, 0))
            .Add(Block(0.54f, 0.1f, 0.46f).Move(0, -0.82f, 0));

    /// <summary>A stone wheel that closes the gate.</summary>
    static Clay Door() =>
        Cylinder(0.92f, 0.1f, 0.05f, 0).Turn(90, 0, 0).ShadeByDirection(0x5C706A, 0xB4C4B0, 0xD4DEC0)
            .Cut(Ring(0.7f, 0.05f, 0x6A7E70).Turn(90, 0, 0).Move(0, 0, 0.1f))
            .Cut(Cylinder(0.34f, 0.1f, 0.02f, 0x5C7064).Turn(90, 0, 0).Move(0, 0, 0.14f))
            .Add(Repeat(8, static i => Box(0.05f, 0.12f, 0.04f, 0.03f, 0xD8E2C4).Move(0, 0.52f, 0.1f).Turn(0, 0, i * 45)));
}
