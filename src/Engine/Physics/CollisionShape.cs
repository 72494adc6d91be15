using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tumbletray.Engine;

/// <summary>
/// The collision shape of a <see cref="Body"/>. It is always convex: the hole of a ring and the hollow of a banana are filled. Create one
/// per model and size, and share it among all copies.
/// </summary>
public sealed class CollisionShape
{
    readonly Vector3[] corners;
    readonly Hull hull;

    CollisionShape(Vector3[] points, float radius)
    {
        // Bodies rotate around the origin of their shape, so the centre of mass is moved there.
        new HullShape(new(points, radius)).CalculateMassInertia(out _, out var centre, out _);
        Centre = centre;
        corners = Array.ConvertAll(points, point => point - Centre);
        hull = new(corners, radius);
        CreateShape().CalculateMassInertia(out var inertia, out _, out float mass);
        Inertia = inertia * (1 / mass);
    }

    CollisionShape(CollisionShape original, float scale)
    {
        Centre = original.Centre * scale;
        corners = Array.ConvertAll(original.corners, corner => corner * scale);
        hull = new(corners, original.hull.Radius * scale);
        Inertia = original.Inertia * (scale * scale);
    }

    /// <summary>The centre of mass, relative to the model's origin.</summary>
    public Vector3 Centre { get; }

    /// <summary>The inertia for a mass of 1, which every body has.</summary>
    internal JSymmetricMatrix Inertia { get; }

    public static CollisionShape Ball(float radius) => new([Vector3.Zero], radius);

    public static CollisionShape Box(Vector3 size)
    {
        var points = new Vector3[8];
        for (int i = 0; i < 8; i++)
            points[i] = size * new Vector3((i & 1) - 0.5f, (i >> 1 & 1) - 0.5f, (i >> 2) - 0.5f);
        return new(points, 0);
    }

    /// <summary>
    /// The convex hull of some points, such as <see cref="ClayModel.Hull"/>. Use a few dozen at most, because each point makes collisions
    /// slower.
    /// </summary>
    public static CollisionShape ConvexHull(params ReadOnlySpan<Vector3> points) => new(points.ToArray(), 0);

    public CollisionShape Scaled(float scale) => new(this, scale);

    internal RigidBodyShape CreateShape() => new HullShape(hull);

    sealed class HullShape(Hull hull) : RigidBodyShape
    {
        public override void SupportMap(in JVector direction, out JVector result) => result = hull.Farthest(direction);

        public override void GetCenter(out JVector point) => point = JVector.Zero;
    }
}
