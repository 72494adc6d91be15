using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Tumbletray.Engine;

/// <summary>
/// The convex hull of some points, expanded by a radius. Collision detection asks for its farthest point many thousand times a step, so
/// eight points are compared at once.
/// </summary>
sealed class Hull
{
    const int Lanes = 8;

    readonly float[] x, y, z;

    public Hull(ReadOnlySpan<Vector3> points, float radius)
    {
        Radius = radius;
        int count = (points.Length + Lanes - 1) / Lanes * Lanes;
        x = new float[count];
        y = new float[count];
        z = new float[count];
        for (int i = 0; i < count; i++)
        {
            // The last block is filled up with copies of the last point.
            var point = points[Math.Min(i, points.Length - 1)];
            x[i] = point.X;
            y[i] = point.Y;
            z[i] = point.Z;
        }
    }

    public float Radius { get; }

    public Vector3 Farthest(Vector3 direction)
    {
        ref float xs = ref MemoryMarshal.GetArrayDataReference(x);
        ref float ys = ref MemoryMarshal.GetArrayDataReference(y);
        ref float zs = ref MemoryMarshal.GetArrayDataReference(z);
        var maxReach = Vector256.Create(float.MinValue);
        var blockStarts = Vector256<int>.Zero;
        for (int i = 0; i < x.Length; i += Lanes)
        {
            var reach = Vector256.LoadUnsafe(ref xs, (nuint)i) * direction.X
                + Vector256.LoadUnsafe(ref ys, (nuint)i) * direction.Y + Vector256.LoadUnsafe(ref zs, (nuint)i) * direction.Z;
            blockStarts = Vector256.ConditionalSelect(Vector256.GreaterThan(reach, maxReach).AsInt32(), Vector256.Create(i), blockStarts);
            maxReach = Vector256.Max(maxReach, reach);
        }
        // Each lane has its own maximum. Three shuffles spread the largest of the eight to all lanes.
        var largest = Vector256.Max(maxReach, Vector256.Shuffle(maxReach, Vector256.Create(4, 5, 6, 7, 0, 1, 2, 3)));
        largest = Vector256.Max(largest, Vector256.Shuffle(largest, Vector256.Create(2, 3, 0, 1, 6, 7, 4, 5)));
        largest = Vector256.Max(largest, Vector256.Shuffle(largest, Vector256.Create(1, 0, 3, 2, 5, 4, 7, 6)));
        int lane = BitOperations.TrailingZeroCount(Vector256.Equals(maxReach, largest).ExtractMostSignificantBits());
        int index = blockStarts.GetElement(lane) + lane;
        var point = new Vector3(x[index], y[index], z[index]);
        return Radius == 0 ? point : point + direction * (Radius / direction.Length());
    }
}
