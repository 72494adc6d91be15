namespace Tumbletray.Engine;

/// <summary>Distances from the four sides of a rectangle.</summary>
public readonly record struct Inset(float Left, float Top, float Right, float Bottom)
{
    public Inset(float all) : this(all, all, all, all) { }

    public Inset(float sides, float topAndBottom) : this(sides, topAndBottom, sides, topAndBottom) { }
}
