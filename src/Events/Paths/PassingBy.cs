namespace Tumbletray.Game;

/// <summary>A landscape that moves past the viewer: the old one grows and fades, and the next one appears behind it.</summary>
/// <param name="vanishing">The vanishing point on the screen.</param>
public sealed class PassingBy(Scenery scenery, Vector2 vanishing) : Image
{
    const float Closer = 0.3f;

    /// <param name="part">The progress, from 0 to 1.</param>
    /// <param name="next">The landscape at the destination.</param>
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
