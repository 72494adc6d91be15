namespace Tumbletray.Engine;

/// <summary>
/// Plays a running game without a window: lets time pass, taps and drags like a player. Frames run as fast as the
/// machine can, at 60 a second of game time; only work that the game expects is waited for, so that an answer always takes one frame.
/// </summary>
public sealed class Driver(Host host)
{
    const float FrameTime = 1 / 60f;

    public Host Host => host;

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            host.AwaitWork();
            host.Frame(FrameTime);
        }
    }

    public void Seconds(float seconds) => Frames((int)MathF.Ceiling(seconds / FrameTime));

    /// <summary>Lets time pass until the condition holds; false when that takes longer than the given game time.</summary>
    public bool Until(Func<bool> condition, float atMost = 30)
    {
        for (float passed = 0; passed < atMost; passed += FrameTime)
        {
            if (condition()) return true;
            Frames(1);
        }
        return condition();
    }

    /// <summary>Two at the same place are a double click unless some time passes between them; see <see cref="Touch.IsSecondClick"/>.</summary>
    public void Tap(Vector2 point)
    {
        host.Input.Press(point);
        Frames(1);
        host.Input.Release();
        Frames(2);
    }

    /// <summary>Taps the middle of a rectangle, wherever it is, hitting whatever lies on top there. What has come by itself is looked at first.</summary>
    public void Tap(RectNode node)
    {
        while (IsDeaf(node)) Frames(1);
        Tap(CentreOf(node));
    }

    static bool IsDeaf(Node? node)
    {
        while (node is not (null or RectNode { IsDeaf: true })) node = node.Parent;
        return node is not null;
    }

    public void Drag(Vector2 from, Vector2 to, float seconds = 0.2f)
    {
        host.Input.Press(from);
        int frames = Math.Max(2, (int)(seconds / FrameTime));
        for (int i = 1; i <= frames; i++)
        {
            host.Input.Move(Vector2.Lerp(from, to, i / (float)frames));
            Frames(1);
        }
        host.Input.Release();
        Frames(2);
    }

    public static Vector2 CentreOf(RectNode node) => node.ToScreen(node.Area.Centre);
}
