using static Tumbletray.Engine.Clay;
using Colour = Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>A mirror with light bulbs, on a table. A player who tries on a new look appears in its glass, at <see cref="GlassCentre"/>.</summary>
public static class DressingTable
{
    /// <summary>The width and height of the picture.</summary>
    public const float Size = 1080;

    /// <summary>The length of 1 in the recipe, in interface units. The picture reaches from -1 to 1.</summary>
    const float UnitSize = Size / 2;

    const float CameraAngle = 10, TableHeight = -0.52f, FrameWidth = 0.07f;

    const uint Wood = 0xE0A060, Frame = 0xFF8FB4, Cloth = 0xF2F6FF;

    static readonly Vector2 mirrorHalfSize = new(0.64f, 0.5f), mirrorCentre = new(-0.12f, 0.06f), glassHalfSize = mirrorHalfSize - new Vector2(FrameWidth);

    public static readonly Sprite Picture = Things.FrontViewOf("dressing table", CreateTable, Size);

    /// <summary>The middle of the glass, from the middle of the picture.</summary>
    public static Vector2 GlassCentre => mirrorCentre * UnitSize;

    /// <summary>The size of the reflection, slightly smaller than the glass, so that it doesn't cover the frame.</summary>
    static readonly Vector2 reflectionSize = 2 * glassHalfSize * UnitSize - new Vector2(4, 10);

    /// <summary>The reflection in the glass, with bands of light. It lies on top of the picture.</summary>
    public static readonly Sprite Gleam = Sprite.Painted("gleam", reflectionSize, static p =>
    {
        const float cornerRadius = 30;
        var halfSize = reflectionSize / 2;
        var corner = Vector2.Max(Vector2.Abs(p) - halfSize + new Vector2(cornerRadius), Vector2.Zero);
        float inside = cornerRadius - corner.Length(), slant = (p.X + p.Y * 0.7f) / halfSize.X;
        var glass = Colour.Mix(0x8FCBFA, 0xE6F8FF, Math.Clamp(p.Y / halfSize.Y / 2 + 0.5f, 0, 1));
        bool isBand = slant is > -0.9f and < -0.62f or > -0.54f and < -0.46f or > 0.78f and < 0.98f;
        return Colour.Mix(glass, Colour.White, isBand ? 0.5f : 0).Fade(Math.Clamp(inside, 0, 1));
    }, isSlowToDraw: true);

    static Clay CreateTable() => Mirror().Add(Desk())
        .Add(Dioramas.Thing("hat", 0.17f, -0.76f, TableHeight, 0.12f, turn: 20, footDepth: 0.5f))
        .Add(Dioramas.Thing("cactus", 0.2f, 0.76f, TableHeight, 0.12f, turn: -20, footDepth: 0.84f))
        .Turn(CameraAngle, 0, 0);

    static Clay Desk()
    {
        var knobs = Ball(0.04f, 0).Gold().Move(0.5f, -0.3f, 0.42f).MirrorX();
        return Box(0.96f, 0.035f, 0.4f, 0.03f, Cloth).Move(0, TableHeight - 0.035f, 0)
            .Add(Box(0.92f, 0.4f, 0.36f, 0.02f, Wood).Move(0, TableHeight - 0.46f, 0))
            .Add(knobs.Move(0, TableHeight, 0));
    }

    static Clay Mirror()
    {
        var glass = Box(glassHalfSize.X, glassHalfSize.Y, 0.01f, 0.06f, 0xE4F6FF);
        var frame = Box(mirrorHalfSize.X, mirrorHalfSize.Y, 0.05f, 0.05f, Frame)
            .Cut(Box(glassHalfSize.X, glassHalfSize.Y, 0.2f, 0.05f, Frame).Move(0, 0, 0.16f), 0.02f);
        var foot = Box(0.2f, 0.1f, 0.06f, 0.03f, Frame).Move(0, -mirrorHalfSize.Y - 0.06f, 0);
        return frame.Add(glass.Move(0, 0, -0.02f)).Add(foot).Add(Bulbs()).Move(mirrorCentre.X, mirrorCentre.Y, -0.1f);
    }

    static Clay Bulbs()
    {
        static Clay Bulb(float x, float y) => Ball(0.046f, 0xFFF6C8)
            .Add(Cylinder(0.052f, 0.014f, 0.01f, 0).Gold().Turn(90, 0, 0).Move(0, 0, -0.03f))
            .Move(x, y, 0.07f);
        float side = mirrorHalfSize.X - 0.035f, top = mirrorHalfSize.Y - 0.035f;
        var rightHalf = Bulb(0.12f, top).Add(Bulb(0.36f, top)).Add(Bulb(side, top)).Add(Bulb(side, 0.22f).Add(Bulb(side, -0.02f)).Add(Bulb(side, -0.26f)));
        return rightHalf.MirrorX();
    }
}
