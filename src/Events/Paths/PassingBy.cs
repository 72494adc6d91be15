namespace Tumbletray.Game;

/// <summary>While the viewer goes on, the landscape around him passes by: it comes nearer and gives way to the next.</summary>
/// <param name="vanishing">Where on the screen all lines meet.</param>
public sealed class PassingBy(Scenery scenery, Vector2 vanishing) : Image
{
    const float Closer = 0.3f;

    /// <param name="part">Of the way, from 0 to 1.</param>
    /// <param name="next">What is seen there.</param>
    public void Show(float part, Sprite next)
    {
        if (part <= 0) return;
        if (!Active && part < 1)
        {
            (Sprite, Active) = (scenery.Landscape, true);
            scenery.Landscape = next;
        }
        float closer = 1 + Closer * part;
        (Scale, Offset, Alpha) = (new(closer), vanishing * (1 - closer), 1 - part);
        if (part >= 1) Active = false;
    }
}
