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
        Assert.True(game.Driver.Until(() => host.Physics.Bodies.ToArray().Any(static body => !body.Kinematic), atMost: 30));
        welcome.Stop();
        var thing = host.World.Add(new Node("thing") { Position = new(9, 0, 0), Components = [new Body(Solid.Box(Vector3.One)) { Velocity = new(0, 1, 0) }] });
        game.Driver.Seconds(1);
        Assert.Equal(thing, Assert.Single(host.Physics.Bodies.ToArray()).Node);
        Assert.Equal(9, thing.Position.X, 0.01f);
    }
}
