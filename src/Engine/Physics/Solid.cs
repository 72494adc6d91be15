using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tumbletray.Engine;

/// <summary>
/// The hull a <see cref="Body"/> collides with. Always convex: a ring is closed, a banana's hollow is filled.
/// Make one for each model and size; all copies share it.
/// </summary>
public sealed class Solid
{
    readonly Vector3[] corners;
    readonly Hull hull;

    Solid(Vector3[] points, float rounding)
    {
        new HullShape(new(points, rounding)).CalculateMassInertia(out _, out var centre, out _);
        Centre = centre;
        corners = Array.ConvertAll(points, point => point - Centre);
        hull = new(corners, rounding);
        CreateShape().CalculateMassInertia(out var heavy, out _, out float mass);
        Inertia = heavy * (1 / mass);
    }

    Solid(Solid original, float scale)
    {
        Centre = original.Centre * scale;
        corners = Array.ConvertAll(original.corners, corner => corner * scale);
        hull = new(corners, original.hull.Rounding * scale);
        Inertia = original.Inertia * (scale * scale);
    }

    /// <summary>The centre of its weight, seen from the model's origin.</summary>
    public Vector3 Centre { get; }

    /// <summary>For a mass of 1, as every body has.</summary>
    internal JSymmetricMatrix Inertia { get; }

    public static Solid Ball(float radius) => new([Vector3.Zero], radius);

    public static Solid Box(Vector3 size)
    {
        var points = new Vector3[8];
        for (int i = 0; i < 8; i++)
            points[i] = size * new Vector3((i & 1) - 0.5f, (i >> 1 & 1) - 0.5f, (i >> 2) - 0.5f);
        return new(points, 0);
    }

    /// <summary>The hull around some points, such as <see cref="ClayModel.Hull"/>. Collisions cost by the point: keep to a few dozen.</summary>
    public static Solid Around(params ReadOnlySpan<Vector3> points) => new(points.ToArray(), 0);

    public Solid Scaled(float scale) => new(this, scale);

    internal RigidBodyShape CreateShape() => new HullShape(hull);

    sealed class HullShape(Hull hull) : RigidBodyShape
    {
        public override void SupportMap(in JVector direction, out JVector result) => result = hull.Farthest(direction);

        public override void GetCenter(out JVector point) => point = JVector.Zero;
    }
}
