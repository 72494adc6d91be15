namespace Tumbletray.Engine;

/// <summary>
/// Has pictures that take long drawn before anybody needs them. Put it behind something that hides it and wait until
/// <see cref="IsReady"/>. Headless play draws none and waits for none.
/// </summary>
public sealed class DrawnAhead(IReadOnlyList<Sprite> sprites) : RectNode
{
    /// <summary>What is on the screen meanwhile mustn't wait for all of them.</summary>
    const int AtOnce = 2;

    bool isAsked;

    public bool IsReady => !isAsked || sprites.All(static sprite => sprite.IsSharp);

    protected internal override void OnDraw(Painter painter)
    {
        isAsked = true;
        int missing = 0;
        foreach (var sprite in sprites)
        {
            painter.Ready(sprite);
            if (!sprite.IsSharp && ++missing == AtOnce) return;
        }
    }
}
