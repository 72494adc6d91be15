namespace Tumbletray.Game;

/// <summary>A landscape that moves past the viewer: the old one grows and fades, and the next one appears behind it.</summary>
/// <param name="vanishingPoint">The vanishing point on the screen.</param>
public sealed class LandscapeTransition(Scenery scenery, Vector2 vanishingPoint) : Image
{
    const float Zoom = 0.3f;

    /// <param name="progress">The progress, from 0 to 1. The transition begins above 0.</param>
    /// <param name="next">The landscape at the destination.</param>
    public void Show(float progress, Sprite next)
    {
        if (progress <= 0) return;
        // Pages go on calling this with 1 after the end, which must not start the transition again.
        if (!Active && progress < 1)
        {
            Sprite = scenery.Landscape;
            Active = true;
            scenery.Landscape = next;
        }
        float scale = 1 + Zoom * progress;
        Scale = new(scale);
        Offset = vanishingPoint * (1 - scale);
        Alpha = 1 - progress;
        if (progress >= 1) Active = false;
    }
}
