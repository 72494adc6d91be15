namespace Tumbletray.Engine;

/// <summary>
/// Draws slow pictures before they are needed. Put it behind something that hides it, and wait until <see cref="IsReady"/>. Headless play
/// draws no pictures and doesn't wait for them.
/// </summary>
public sealed class SpritePreloader(IReadOnlyList<Sprite> sprites) : RectNode
{
    /// <summary>
    /// The number of pictures to draw at the same time. Pictures that are visible meanwhile mustn't wait for all of them.
    /// </summary>
    const int MaxConcurrent = 2;

    bool hasStarted;

    /// <summary>Whether all pictures are drawn. Also true before the first frame, because headless play never draws one.</summary>
    public bool IsReady => !hasStarted || sprites.All(static sprite => sprite.HasFinalPicture);

    protected internal override void OnDraw(Painter painter)
    {
        hasStarted = true;
        int missing = 0;
        foreach (var sprite in sprites)
        {
            painter.Prefetch(sprite);
            if (!sprite.HasFinalPicture) missing++;
            if (missing == MaxConcurrent) return;
        }
    }
}
