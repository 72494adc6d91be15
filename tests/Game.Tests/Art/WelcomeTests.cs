/*
 * Stops the loading screen while its toys are falling and checks that a new body then has the
 * physics world to itself.
 */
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
        // Waits for a body that moves freely, since stopping earlier would prove nothing.
        Assert.True(game.Driver.RunUntil(() => host.Physics.Bodies.ToArray().Any(static body => !body.IsKinematic), timeout: 30));
        welcome.Stop();
        var body = new Body(CollisionShape.Box(Vector3.One)) { Velocity = new(0, 1, 0) };
        var node = host.World.Add(new Node("thing") { Position = new(9, 0, 0), Components = [body] });
        game.Driver.RunSeconds(1);
        Assert.Equal(body, Assert.Single(host.Physics.Bodies.ToArray()));
        // The body only moves upwards, so a changed X would mean that something had pushed it.
        Assert.Equal(9, node.Position.X, 0.01f);
    }
}
