using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public class WelcomeTests
{
    /// <summary>The first level starts behind the loading screen, whose falling toys use the same physics world.</summary>
    [Fact]
    public void StoppedLoadingScreenLeavesNoPhysicsBodiesBehind()
    {
        using var game = new TestGame();
        var host = game.Driver.Host;
        var welcome = host.World.Add(new Welcome());
        Assert.True(game.Driver.RunUntil(() => host.Physics.Bodies.ToArray().Any(static body => !body.IsKinematic), timeout: 30));
        welcome.Stop();
        var thing = host.World.Add(new Node("thing") { Position = new(9, 0, 0), Components = [new Body(CollisionShape.Box(Vector3.One)) { Velocity = new(0, 1, 0) }] });
        game.Driver.RunSeconds(1);
        Assert.Equal(thing, Assert.Single(host.Physics.Bodies.ToArray()).Node);
        Assert.Equal(9, thing.Position.X, 0.01f);
    }
}
