using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;
using Jitter2;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Tumbletray.Engine;

/// <summary>
/// Simulates the <see cref="Body"/>s of a game. The same start always gives the same heap. Bodies at rest fall asleep and cost next to
/// nothing until something near them moves, appears or disappears.
/// </summary>
public sealed class PhysicsWorld : IDisposable
{
    /// <summary>The number of moving bodies from which several threads are worth while.</summary>
    const int MultithreadingThreshold = 60;

    /// <summary>
    /// Guards the physics library's threads, which all worlds share. While one world uses them, the others do their steps on one thread.
    /// </summary>
    static readonly Lock workerLock = new();

    static Task? warmUp;

    // Two substeps settle a heap sooner than one step with twice the solver iterations.
    readonly World world = new()
    {
        SolveMode = SolveMode.Deterministic, SubstepCount = 2, SolverIterations = (solver: 4, relaxation: 2), Gravity = new(0, -25, 0),
    };

    readonly List<Body> bodies = [];
    readonly List<Hit> hits = [];
    readonly DynamicTree.RayCastFilterPre canRayHit;
    readonly DynamicTree.RayCastFilterPost storeRayHit;
    readonly DynamicTree.SweepCastFilterPre canSphereHit;
    readonly DynamicTree.SweepCastFilterPost storeSphereHit;
    uint castLayers;
    Vector3 castOrigin, castDirection;

    internal PhysicsWorld()
    {
        // The callbacks store every hit and reject it, so that the search continues. Lambda is the distance. For a sphere, PointB is on the
        // body that was hit, and the normal points into that body.
        canRayHit = IsOnCastLayers;
        canSphereHit = IsOnCastLayers;
        storeRayHit = hit => StoreHit(hit.Entity!, castOrigin + castDirection * hit.Lambda, hit.Normal, hit.Lambda);
        storeSphereHit = hit => StoreHit(hit.Entity!, hit.Lambda == 0 ? castOrigin : hit.PointB, -(Vector3)hit.Normal, hit.Lambda);
    }

    public ReadOnlySpan<Body> Bodies => CollectionsMarshal.AsSpan(bodies);

    public bool AllAsleep => world.RigidBodies.ActiveCount == 0;

    /// <summary>
    /// Returns everything on the given layers that a ray hits, nearest first. With a radius, a sphere is cast instead. The result is valid
    /// until the next cast: <c>if (physics.Cast(origin, direction, layers) is [var hit, ..]) …</c>
    /// </summary>
    public ReadOnlySpan<Hit> Cast(Vector3 origin, Vector3 direction, uint layers, float radius = 0)
    {
        hits.Clear();
        castLayers = layers;
        castOrigin = origin;
        castDirection = Vector3.Normalize(direction);
        if (radius > 0)
            world.DynamicTree.SweepCastSphere(
                radius, origin, castDirection, canSphereHit, storeSphereHit, out _, out _, out _, out _, out _);
        else
            world.DynamicTree.RayCast(origin, castDirection, canRayHit, storeRayHit, out _, out _, out _);
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        return CollectionsMarshal.AsSpan(hits);
    }

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Simulates a few falling bodies in a separate world on another thread, so that the code is compiled before the first real heap falls.
    /// </summary>
    public static Task WarmUp() => warmUp ??= Task.Run(() =>
    {
        using var temporary = new PhysicsWorld();
        var shape = CollisionShape.Box(Vector3.One);
        for (int i = 0; i < 20; i++)
        {
            var rigid = temporary.world.CreateRigidBody();
            rigid.AddShape(shape.CreateShape());
            rigid.Position = new(i % 3 * 0.4f, i, 0);
            rigid.MotionType = i == 0 ? MotionType.Static : MotionType.Dynamic;
        }
        // Every other step uses several threads, so that the code for both ways is compiled.
        for (int step = 0; step < 100; step++)
            lock (workerLock) temporary.world.Step(Clock.Step, multiThread: step % 2 == 0);
    });

    internal RigidBody Add(Body body)
    {
        bodies.Add(body);
        var rigid = world.CreateRigidBody();
        rigid.Tag = body;
        rigid.DeactivationTime = TimeSpan.FromSeconds(0.3);
        rigid.DeactivationThreshold = (angular: 0.6f, linear: 0.3f);
        return rigid;
    }

    internal void Remove(Body body, RigidBody rigid)
    {
        bodies.Remove(body);
        world.Remove(rigid);
    }

    /// <param name="multithreaded">Whether to use several threads when many bodies move. The result is the same, but the other processors
    /// get more to do.</param>
    internal void Step(bool multithreaded = false)
    {
        foreach (var body in Bodies) body.BeginStep();
        bool useThreads = multithreaded && world.RigidBodies.ActiveCount > MultithreadingThreshold && workerLock.TryEnter();
        try
        {
            world.Step(Clock.Step, useThreads);
        }
        finally
        {
            if (useThreads) workerLock.Exit();
        }
    }

    /// <summary>Moves the nodes to the places of their bodies between the last two steps.</summary>
    internal void MoveNodes(float fraction)
    {
        foreach (var body in Bodies) body.MoveNode(fraction);
    }

    bool IsOnCastLayers(IDynamicTreeProxy proxy) => (castLayers >> BodyOf(proxy).Node.Layer & 1) != 0;

    bool StoreHit(IDynamicTreeProxy proxy, Vector3 point, Vector3 normal, float distance)
    {
        hits.Add(new(BodyOf(proxy), point, normal, distance));
        return false;
    }

    static Body BodyOf(IDynamicTreeProxy proxy) => (Body)((RigidBodyShape)proxy).RigidBody!.Tag!;
}

/// <summary>A body that was hit by a cast. A cast that starts inside a body hits it at the start, with no normal.</summary>
public readonly record struct Hit(Body Body, Vector3 Point, Vector3 Normal, float Distance);
