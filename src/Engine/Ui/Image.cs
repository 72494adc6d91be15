namespace Tumbletray.Engine;

public enum FillFrom { Left, Right, Bottom, Top }

/// <summary>Shows a sprite, in the sprite's own size by default. Sprites with a border are nine-sliced.</summary>
public class Image : RectNode, ITinted
{
    Sprite? sprite;

    public Image() { }

    public Image(Sprite sprite) => this.sprite = sprite;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value) return;
            sprite = value;
            InvalidateSize();
        }
    }

    public Colour Tint { get; set; } = Colour.White;

    /// <summary>The visible fraction of the image, from 0 to 1, for progress bars.</summary>
    public float Fill { get; set; } = 1;

    public FillFrom FillFrom { get; set; }

    /// <summary>The length, in units, over which the image fades out where <see cref="Fill"/> cuts it.</summary>
    public float FillFadeLength { get; set; }

    /// <summary>Whether the sprite keeps its aspect ratio. It then fits into the rectangle instead of being stretched.</summary>
    public bool KeepsAspectRatio { get; set; }

    internal override bool FlipsWhenMirrored => sprite is { IsPointer: true };

    // Sprites with a border can be stretched to any width.
    internal override bool FillsWideWindow => IsBackground || sprite is { Border.Left: > 0 };

    protected override Vector2 Measure(Vector2 given) =>
        new(given.X > 0 ? given.X : sprite?.Size.X ?? 0, given.Y > 0 ? given.Y : sprite?.Size.Y ?? 0);

    protected internal override void OnDraw(Painter painter)
    {
        if (sprite is null || Fill <= 0) return;
        var area = Area;
        if (KeepsAspectRatio)
        {
            var size = sprite.Size;
            area = Area.Around(area.Centre, size * MathF.Min(area.Width / size.X, area.Height / size.Y));
        }
        if (Fill >= 1)
        {
            painter.Draw(sprite, area, Tint);
            return;
        }
        painter.Draw(sprite, area, Tint, CutOff(area, area.Size * (1 - Fill)));
    }

    internal override SoftEdge? SoftEdge
    {
        get
        {
            if (FillFadeLength <= 0 || Fill is <= 0 or >= 1) return null;
            var visible = CutOff(Area, Area.Size * (1 - Fill));
            return new(Outer: visible, Inner: CutOff(visible, Vector2.Min(new(FillFadeLength), visible.Size)));
        }
    }

    /// <summary>Cuts off a part of the area on the side that isn't filled.</summary>
    Area CutOff(in Area area, Vector2 hidden)
    {
        Vector2 min = area.Min, max = area.Max;
        switch (FillFrom)
        {
            case FillFrom.Left when !IsMirrored:
            case FillFrom.Right when IsMirrored: max.X -= hidden.X; break;
            case FillFrom.Left or FillFrom.Right: min.X += hidden.X; break;
            case FillFrom.Bottom: max.Y -= hidden.Y; break;
            case FillFrom.Top: min.Y += hidden.Y; break;
        }
        return new(min, max);
    }
}
