using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Tumbletray.Engine;

/// <summary>
/// Where the <see cref="Body"/>s of a game fall and lie. The same start gives the same heap. What lies still falls
/// asleep and costs next to nothing until something near it moves, comes or goes.
/// </summary>
public sealed class PhysicsWorld : IDisposable
{
    const int ManyMoving = 60;

    /// <summary>The library has one set of threads for all worlds, and no guard of its own.</summary>
    static readonly Lock workers = new();

    static Task? warmup;

    // Two half steps settle a heap sooner than one step with twice the solver's rounds.
    readonly World world = new()
    {
        SolveMode = SolveMode.Deterministic, SubstepCount = 2, SolverIterations = (4, 2), Gravity = new(0, -25, 0),
    };

    readonly List<Body> bodies = [];
    readonly List<Hit> hits = [];
    readonly DynamicTree.RayCastFilterPre canRayHit;
    readonly DynamicTree.RayCastFilterPost keepRayHit;
    readonly DynamicTree.SweepCastFilterPre canBallHit;
    readonly DynamicTree.SweepCastFilterPost keepBallHit;
    uint castLayers;
    Vector3 castFrom, castAlong;

    internal PhysicsWorld()
    {
        // Casts keep every hit and refuse it, so that the search goes on to the next.
        canRayHit = IsWanted;
        canBallHit = IsWanted;
        keepRayHit = hit => Keep(hit.Entity!, castFrom + castAlong * hit.Lambda, hit.Normal, hit.Lambda);
        keepBallHit = hit => Keep(hit.Entity!, hit.Lambda == 0 ? castFrom : hit.PointB, -(Vector3)hit.Normal, hit.Lambda);
    }

    public ReadOnlySpan<Body> Bodies => CollectionsMarshal.AsSpan(bodies);

    public bool AllAsleep => world.RigidBodies.ActiveCount == 0;

    /// <summary>
    /// Everything on the given layers that a ray meets, or a ball when a radius is given, nearest first. The answer is
    /// good until the next cast: <c>if (physics.Cast(from, along, layers) is [var hit, ..]) …</c>
    /// </summary>
    public ReadOnlySpan<Hit> Cast(Vector3 from, Vector3 along, uint layers, float radius = 0)
    {
        hits.Clear();
        (castLayers, castFrom, castAlong) = (layers, from, Vector3.Normalize(along));
        if (radius > 0) world.DynamicTree.SweepCastSphere(radius, from, castAlong, canBallHit, keepBallHit, out _, out _, out _, out _, out _);
        else world.DynamicTree.RayCast(from, castAlong, canRayHit, keepRayHit, out _, out _, out _);
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        return CollectionsMarshal.AsSpan(hits);
    }

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Lets a few things fall in a world of their own, on another thread, so that the code is compiled when the first real
    /// heap falls.
    /// </summary>
    public static Task WarmUp() => warmup ??= Task.Run(() =>
    {
        using var scratch = new PhysicsWorld();
        var solid = Solid.Box(Vector3.One);
        for (int i = 0; i < 20; i++)
        {
            var rigid = scratch.world.CreateRigidBody();
            rigid.AddShape(solid.CreateShape());
            rigid.Position = new(i % 3 * 0.4f, i, 0);
            rigid.MotionType = i == 0 ? MotionType.Static : MotionType.Dynamic;
        }
        for (int step = 0; step < 100; step++)
            lock (workers) scratch.world.Step(Clock.Step, multiThread: step % 2 == 0);
    });

    internal RigidBody Add(Body body)
    {
        bodies.Add(body);
        var rigid = world.CreateRigidBody();
        rigid.Tag = body;
        rigid.DeactivationTime = TimeSpan.FromSeconds(0.3);
        rigid.DeactivationThreshold = (0.6f, 0.3f);
        return rigid;
    }

    internal void Remove(Body body, RigidBody rigid)
    {
        bodies.Remove(body);
        world.Remove(rigid);
    }

    /// <param name="quickly">Uses several threads when much is moving. The outcome is the same, only the whole machine has more to do.</param>
    internal void Step(bool quickly = false)
    {
        foreach (var body in Bodies) body.BeginStep();
        bool together = quickly && world.RigidBodies.ActiveCount > ManyMoving && workers.TryEnter();
        try
        {
            world.Step(Clock.Step, together);
        }
        finally
        {
            if (together) workers.Exit();
        }
    }

    /// <summary>Moves the nodes to where their bodies are at this moment between two steps.</summary>
    internal void Show(float fraction)
    {
        foreach (var body in Bodies) body.Show(fraction);
    }

    bool IsWanted(IDynamicTreeProxy proxy) => (castLayers >> BodyOf(proxy).Node.Layer & 1) != 0;

    bool Keep(IDynamicTreeProxy proxy, Vector3 point, Vector3 normal, float distance)
    {
        hits.Add(new(BodyOf(proxy), point, normal, distance));
        return false;
    }

    static Body BodyOf(IDynamicTreeProxy proxy) => (Body)((RigidBodyShape)proxy).RigidBody!.Tag!;
}

/// <summary>What a cast met. One that starts inside a body meets it there, with no normal.</summary>
public readonly record struct Hit(Body Body, Vector3 Point, Vector3 Normal, float Distance);
