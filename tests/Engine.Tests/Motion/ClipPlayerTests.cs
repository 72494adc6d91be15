/*
 * Plays short clips on a small node tree and checks poses, events and the order of clips. The
 * constructor puts the player on "body", and the clips find "arm" by name two levels below. Play
 * advances the host in steps of 0.05 seconds, while events collects both clip events and
 * completion callbacks in the order they occur.
 */
namespace Tumbletray.Engine.Tests;

public sealed class ClipPlayerTests : IDisposable
{
    readonly Host host = new(new());
    readonly List<string> events = [];
    readonly Node arm;
    readonly ClipPlayer player;

    public ClipPlayerTests()
    {
        player = new(new Dictionary<string, Clip>
        {
            ["wave"] = new Clip(1) { Ease = Ease.Linear }.Turn("arm", Vector3.UnitZ, (0.5f, 90), (1, 0)).Event(0, "up").Event(0.5f, "down").Event(1, "over"),
            ["swing"] = new Clip(0.4f) { Ease = Ease.Linear, Loops = true }.Move("arm", Vector3.UnitX, (0.2f, 2), (0.4f, 0)).Event(0.1f, "tick"),
            ["grow"] = new Clip(0.5f) { Ease = Ease.Linear }.Scale("arm", new(1, -0.5f, 0), (0.5f, 3)),
        });
        arm = new Node("arm") { Position = new(5, 0, 0), Angles = new(0, 0, 10) };
        host.World.Add(new Node("body") { Children = [new Node { Children = [arm] }], Components = [player] });
        player.EventReached += events.Add;
    }

    public void Dispose() => host.Dispose();

    void Play(float seconds)
    {
        // Rounding keeps a quotient such as 5.9999 from losing a frame.
        for (int i = (int)MathF.Round(seconds / 0.05f); i > 0; i--) host.RunFrame(0.05f);
    }

    [Fact]
    public void ClipMovesPartsRelativeToTheirRestPoseAndRaisesItsEvents()
    {
        player.Play("wave", () => events.Add("done"));
        Play(0.5f);
        Assert.Equal(100, arm.Angles.Z, 0.5f);
        player.IsPaused = true;
        Play(1);
        player.IsPaused = false;
        player.Speed = 2;
        // At double speed 0.3 seconds cover 0.6 of the clip, more than the half that is left. The
        // paused second adds nothing.
        Play(0.3f);
        Assert.Equal(10, arm.Angles.Z, 0.5f);
        Assert.Equal(["up", "down", "over", "done"], events);
        Assert.Null(player.CurrentClip);
    }

    [Fact]
    public void LoopingClipPlaysUntilAnotherClipReplacesIt()
    {
        player.Play("swing");
        Play(0.95f);
        // A round lasts 0.4 seconds, so the ticks fall at 0.1, 0.5 and 0.9.
        Assert.Equal(["tick", "tick", "tick"], events);
        float swungTo = arm.Position.X;
        Assert.NotEqual(5, swungTo, 0.1f);
        player.Play("grow");
        Play(0.05f);
        // "grow" doesn't move the arm, so the offset left by "swing" must fade out over some
        // frames and not jump to rest.
        Assert.InRange(arm.Position.X, 5.01f, swungTo - 0.01f);
        Play(0.45f);
        Assert.Equal(5, arm.Position.X, 0.01f);
        // The scale is 1 + (3 - 1) * axis for each component: 3, 0 and 1. It stays after the
        // clip's end until ResetPose.
        Assert.Equal(new Vector3(3, 0, 1), arm.Scale);
        player.ResetPose();
        Assert.Equal(Vector3.One, arm.Scale);
    }

    [Fact]
    public void QueuedClipsPlayInOrderAndEndALoop()
    {
        player.Play("swing", () => events.Add("swung"));
        player.PlayNext("nonsense");
        // The callback runs at the end of "wave", when "grow" is already waiting, so this "swing"
        // comes after it. The unknown name before is skipped.
        player.PlayNext("wave", () => player.PlayNext("swing"));
        player.PlayNext("grow", () => events.Add("grown"));
        // The queue lets the loop finish its round at 0.4 seconds, so "wave" has just begun.
        Play(0.45f);
        Assert.Equal("wave", player.CurrentClip);
        Play(1.5f);
        Assert.Equal(["tick", "swung", "up", "down", "over", "grown"], events);
        Assert.Equal("swing", player.CurrentClip);
    }

    [Fact]
    public void EventHandlerCanStartAnotherClip()
    {
        player.EventReached += name =>
        {
            if (name == "up") player.Play("swing");
        };
        player.Play("wave", () => events.Add("done"));
        Play(0.15f);
        Assert.Equal("swing", player.CurrentClip);
        // "done" is missing because a replaced clip doesn't complete.
        Assert.Equal(["up", "tick"], events);
    }
}
