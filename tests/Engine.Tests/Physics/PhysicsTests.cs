namespace Tumbletray.Engine.Tests;

public sealed class PhysicsTests : IDisposable
{
    static readonly Vector3 min = new(-2.5f, 0, -3), max = new(2.5f, 12, 3);

    readonly Host host = new(new());
    readonly Driver driver;

    public PhysicsTests() => driver = new(host);

    public void Dispose() => host.Dispose();

    Body AddBody(CollisionShape shape, Vector3 position, int layer = 0)
    {
        var body = new Body(shape);
        host.World.Add(new Node { Position = position, Layer = layer, Components = [body] });
        return body;
    }

    [Theory]
    [InlineData("destroyed")]
    [InlineData("inactive")]
    [InlineData("no collisions")]
    [InlineData("moved by its node")]
    public void BodyFallsWhenItsSupportGoes(string change)
    {
        host.World.Add(new ClosedBox(min, max));
        var support = AddBody(CollisionShape.Box(Vector3.One), new(0, 0.5f, 0));
        var top = AddBody(CollisionShape.Ball(0.4f), new(0, 1.5f, 0));
        Assert.True(driver.RunUntil(() => host.Physics.AllAsleep));
        Assert.Equal(1.4f, top.Node.Position.Y, 0.05f);
        switch (change)
        {
            case "destroyed": support.Node.Destroy(); break;
            case "inactive": support.Node.Active = false; break;
            case "no collisions":
                support.IsKinematic = true;
                support.Collides = false;
                break;
            case "moved by its node": support.Node.Position = new(2, 0.5f, 0); break;
        }
        driver.RunSeconds(1);
        Assert.Equal(0.4f, top.Node.Position.Y, 0.05f);
    }

    [Fact]
    public void OverlappingBodiesWithFrozenHeightSeparateGentlySideways()
    {
        host.World.Add(new ClosedBox(min, max));
        var bodies = Enumerable.Range(0, 12).Select(i => AddBody(CollisionShape.Ball(0.4f), new(i * 0.01f, 3, i % 3 * 0.01f))).ToArray();
        foreach (var body in bodies) body.FrozenAxes = Axes.Y;
        float maxSpeed = 0;
        for (int i = 0; i < 90; i++)
        {
            driver.RunFrames(1);
            maxSpeed = MathF.Max(maxSpeed, bodies.Max(body => body.Velocity.Length()));
        }
        Assert.InRange(maxSpeed, 0.1f, 8);
        Assert.All(bodies, body => Assert.Equal(3, body.Node.Position.Y, 0.001f));
        float minDistance = bodies.SelectMany(a => bodies.Where(b => b != a).Select(b => Vector3.Distance(a.Node.Position, b.Node.Position))).Min();
        Assert.InRange(minDistance, 0.7f, 2);

        foreach (var body in bodies) body.FrozenAxes = Axes.None;
        driver.RunSeconds(1);
        Assert.All(bodies, body => Assert.InRange(body.Node.Position.Y, 0.35f, 1.5f));
    }

    [Fact]
    public void BodiesStayInsideTheBoxUnderAnyForce()
    {
        host.World.Add(new ClosedBox(min, max));
        var body = AddBody(CollisionShape.Ball(0.35f), new(0, 1, 0));
        foreach (var force in new Vector3[] { new(0, 500, 1500), new(-1500, 0, 0), new(1500, 500, -1500), new(0, -1500, 0), new(0, 3000, 0) })
        {
            body.ApplyForce(force);
            for (int i = 0; i < 40; i++)
            {
                driver.RunFrames(1);
                Assert.Equal(body.Node.Position, Vector3.Clamp(body.Node.Position, min, max));
            }
        }

        body.Node.Position = new(0, 2, 30);
        driver.RunFrames(5);
        Assert.Equal(body.Node.Position, Vector3.Clamp(body.Node.Position, min, max));
    }

    [Theory]
    // Layers, radius, hits
    [InlineData(0b001u, 0, "near")]
    [InlineData(0b110u, 0, "middle far")]
    [InlineData(0b111u, 0, "near middle far")]
    [InlineData(0b111u, 0.3f, "near middle beside far")]
    [InlineData(0b1000u, 0.3f, "")]
    public void CastsReturnHitsOnTheGivenLayersNearestFirst(uint layers, float radius, string expected)
    {
        AddBox("far", layer: 2, new(0, 0, 9));
        AddBox("beside", layer: 1, new(0.7f, 0, 7));
        AddBox("near", layer: 0, new(0, 0, 3));
        AddBox("middle", layer: 1, new(0, 0, 5));
        var hits = host.Physics.Cast(new(0, 0, -1), new(0, 0, 2), layers, radius).ToArray();
        Assert.Equal(expected, string.Join(' ', hits.Select(hit => hit.Body.Node.Name)));
        Assert.All(hits, hit => Assert.Equal(hit.Body.Node.Position.Z - 0.5f, hit.Point.Z, 0.01f));
        Assert.All(hits, hit => Assert.InRange(hit.Normal.Z, -1.01f, -0.7f));

        void AddBox(string name, int layer, Vector3 position) => AddBody(CollisionShape.Box(Vector3.One), position, layer).Node.Name = name;
    }

    [Fact]
    public void BodyMovesItsNodeSmoothlyAndFollowsItWhenKinematic()
    {
        var tray = host.World.Add(new Node { Position = new(5, 0, 0), Scale = new(2) });
        var body = new Body(CollisionShape.ConvexHull([new(0, 0, 0), new(1, 0, 0), new(0, 1, 0), new(0, 0, 1)])) { HasGravity = false, Damping = 0 };
        tray.Add(new Node { Components = [body] });
        body.Velocity = new(0, 3, 0);
        driver.RunFrames(2);
        for (int i = 0; i < 30; i++)
        {
            float height = body.Node.WorldPosition.Y;
            driver.RunFrames(1);
            Assert.Equal(3 / 60f, body.Node.WorldPosition.Y - height, 0.001f);
        }

        body.Velocity = Vector3.Zero;
        body.AngularVelocity = new(0, MathF.PI / 2, 0);
        float angleBefore = body.Node.Angles.Y;
        driver.RunSeconds(1);
        Assert.Equal(90, body.Node.Angles.Y - angleBefore, 1f);

        body.IsKinematic = true;
        body.Node.MoveTo(new(0, -4, 0), 0.2f);
        driver.RunSeconds(0.5f);
        Assert.Equal(new(5, -8, 0), body.Node.WorldPosition);
        Assert.Equal(body, host.Physics.Cast(new(5.2f, -7.8f, -9), Vector3.UnitZ, ~0u)[0].Body);
    }
}
