namespace Tumbletray.Engine;

/// <summary>A hash of recipes and other values. While it stays the same, results that were stored on disk are still valid.</summary>
struct ClayFingerprint()
{
    /// <summary>The constants of the FNV-1a hash.</summary>
    const ulong OffsetBasis = 14695981039346656037, Prime = 1099511628211;

    public ulong Value { get; private set; } = OffsetBasis;

    public void Add(float value) => Value = (Value ^ BitConverter.SingleToUInt32Bits(value)) * Prime;

    public void Add(Vector3 value)
    {
        Add(value.X);
        Add(value.Y);
        Add(value.Z);
    }

    /// <summary>Adds samples from all along the surface, close enough together to notice any visible change.</summary>
    public void Add(Clay clay) => Add(clay, Vector3.Zero, ClayField.HalfSize);

    /// <summary>Adds the samples in a cube.</summary>
    void Add(Clay clay, Vector3 centre, float halfSide)
    {
        const float spacing = 0.035f;
        float radius = halfSide * 1.74f; // half the diagonal
        bool isFarFromSurface = MathF.Abs(clay.Distance(centre)) > 1.2f * radius; // with a margin for inexact distances
        if (isFarFromSurface) return;
        // A smaller cube has too few samples for this to pay off.
        if (halfSide > 1.5f * spacing) clay = clay.Prune(centre, radius);

        bool isDividedFurther = halfSide >= spacing;
        for (int i = 0; i < 8; i++)
        {
            var p = centre + (new Vector3(i & 1, i >> 1 & 1, i >> 2) - new Vector3(0.5f)) * halfSide;
            if (isDividedFurther)
            {
                Add(clay, p, halfSide / 2);
                continue;
            }
            var (distance, colour) = clay.Sample(p);
            Add(distance);
            Add(colour);
        }
    }
}
