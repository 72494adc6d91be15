namespace Tumbletray.Engine;

/// <summary>
/// Draws slow pictures before they are needed. Put it behind something that hides it, and wait until <see cref="IsReady"/>. Headless play
/// draws no pictures and doesn't wait for them.
/// </summary>
public sealed class DrawnAhead(IReadOnlyList<Sprite> sprites) : RectNode
{
    /// <summary>
    /// The number of pictures to draw at the same time. Pictures that are visible meanwhile mustn't wait for all of them.
    /// </summary>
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
