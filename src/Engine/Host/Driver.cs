namespace Tumbletray.Engine;

/// <summary>
/// Plays a game without a window: advances time, taps and drags like a player. Frames of 1/60 s run as fast as the machine allows. The
/// driver waits only for work that the game has announced (<see cref="Host.HasPendingWork"/>), so that replies always arrive in the next
/// frame.
/// </summary>
public sealed class Driver(Host host)
{
    const float FrameSeconds = 1 / 60f;

    public Host Host => host;

    public void RunFrames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            host.WaitForWork();
            host.RunFrame(FrameSeconds);
        }
    }

    public void RunSeconds(float seconds) => RunFrames((int)MathF.Ceiling(seconds / FrameSeconds));

    /// <summary>Runs the game for a second, in which views open or close and buttons finish reacting.</summary>
    public void FinishTransitions() => RunSeconds(1);

    /// <summary>
    /// Runs the game until the condition holds. Returns false if that takes longer than <paramref name="timeout"/> seconds of playing,
    /// which also pass while game time stands still.
    /// </summary>
    public bool RunUntil(Func<bool> condition, float timeout = 30)
    {
        for (float elapsed = 0; elapsed < timeout; elapsed += FrameSeconds)
        {
            if (condition()) return true;
            RunFrames(1);
        }
        return condition();
    }

    /// <summary>
    /// Taps a point. Two taps at the same place count as a double tap unless time passes in between; see
    /// <see cref="Touch.IsSecondTap"/>.
    /// </summary>
    public void Tap(Vector2 point)
    {
        host.Input.Press(point);
        RunFrames(1);
        host.Input.Release();
        // The first frame handles the release. Replies to its requests arrive in the second.
        RunFrames(2);
    }

    /// <summary>
    /// Taps the centre of a rectangle and hits whatever is on top there. If its view has opened by itself and still absorbs touches, waits
    /// until it accepts them.
    /// </summary>
    public void Tap(RectNode node)
    {
        while (AbsorbsTouches(node)) RunFrames(1);
        Tap(CentreOf(node));
    }

    static bool AbsorbsTouches(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (node is RectNode { AbsorbsTouches: true }) return true;
        return false;
    }

    public void Drag(Vector2 from, Vector2 to, float seconds = 0.2f)
    {
        host.Input.Press(from);
        int frames = Math.Max(2, (int)(seconds / FrameSeconds));
        for (int i = 1; i <= frames; i++)
        {
            host.Input.Move(Vector2.Lerp(from, to, i / (float)frames));
            RunFrames(1);
        }
        host.Input.Release();
        RunFrames(2);
    }

    public static Vector2 CentreOf(RectNode node) => node.ToScreen(node.Area.Centre);
}
