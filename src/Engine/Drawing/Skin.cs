using SkiaSharp;

namespace Tumbletray.Engine;

/// <summary>
/// The look of a panel, button or bar: a rounded body with a vertical gradient, a darker rim, a thick lower lip, a light upper edge and a
/// soft shadow. <see cref="ToSprite"/> makes a nine-slice sprite of it. All lengths are in interface units.
/// </summary>
public sealed record Skin
{
    public required Colour Top { get; init; }
    public required Colour Bottom { get; init; }

    /// <summary>The colour of the line around the body, and of the lip if that has none of its own.</summary>
    public required Colour Rim { get; init; }

    public Colour? Lip { get; init; }
    public float Radius { get; init; } = 48;
    public float RimWidth { get; init; } = 8;
    public float LipHeight { get; init; } = 18;

    /// <summary>The height of a bar that is too low for its full corners; null for everything higher.</summary>
    public float? Height { get; init; }

    /// <summary>The brightness of the upper edge and its fading sides, from 0 to 1.</summary>
    public float Shine { get; init; } = 0.55f;

    /// <summary>The darkness of the shadow below, from 0 to 1.</summary>
    public float Shadow { get; init; } = 0.28f;

    /// <summary>Whether only the upper corners are rounded, for bars at the lower edge of the screen.</summary>
    public bool HasFlatBottom { get; init; }

    /// <summary>Whether it is pressed into its surroundings instead of standing out, for slots and progress bars.</summary>
    public bool IsSunken { get; init; }

    float ShadowReach => Shadow > 0 ? 26 : 0;

    public Sprite ToSprite(string name)
    {
        const float middleWidth = 16, middleHeight = 60;
        float corner = Radius + RimWidth + 2, lip = IsSunken ? 0 : LipHeight;
        var size = new Vector2(2 * corner + middleWidth, Height ?? 2 * corner + lip + middleHeight);
        float cornerHeight = MathF.Min(corner, (size.Y - lip) / 2 - 1);
        return new(name, size, scale => Draw(size, scale))
        {
            Border = new(corner, cornerHeight, corner, cornerHeight + lip),
            Bleed = new(ShadowReach),
        };
    }

    Picture Draw(Vector2 size, float scale) => SkiaDrawing.Draw(size + new Vector2(2 * ShadowReach), scale, canvas =>
    {
        canvas.Translate(ShadowReach, ShadowReach);
        var whole = new SKRect(0, 0, size.X, size.Y);
        float lip = IsSunken ? 0 : LipHeight;
        if (Shadow > 0)
        {
            using var blur = SKImageFilter.CreateBlur(8, 8);
            using var dark = new SKPaint { IsAntialias = true, Color = new(18, 24, 70, (byte)(Shadow * 255)), ImageFilter = blur };
            DrawBody(canvas, SKRect.Create(2, 8, size.X - 4, size.Y - 4), Radius + RimWidth, dark);
        }
        DrawBody(canvas, whole, Radius + RimWidth, CreatePaint(Lip ?? Rim));
        var front = SKRect.Create(0, 0, size.X, size.Y - lip);
        if (Lip is not null) DrawBody(canvas, front, Radius + RimWidth, CreatePaint(Rim));
        var face = SKRect.Inflate(front, -RimWidth, -RimWidth);
        using (var gradient = SKShader.CreateLinearGradient(new(0, face.Top), new(0, face.Bottom), [Top.ToSkia(), Bottom.ToSkia()], SKShaderTileMode.Clamp))
        using (var paint = new SKPaint { IsAntialias = true, Shader = gradient })
            DrawBody(canvas, face, Radius, paint);
        if (IsSunken) DrawInnerShadow(canvas, face);
        else if (Shine > 0) DrawUpperEdge(canvas, face);
    });

    void DrawBody(SKCanvas canvas, SKRect area, float radius, SKPaint paint)
    {
        radius = MathF.Max(0, MathF.Min(radius, MathF.Min(area.Width, area.Height) / 2));
        using var shape = new SKRoundRect();
        float bottom = HasFlatBottom ? 0 : radius;
        shape.SetRectRadii(area, [new(radius, radius), new(radius, radius), new(bottom, bottom), new(bottom, bottom)]);
        canvas.DrawRoundRect(shape, paint);
    }

    /// <summary>Draws a bright line along the upper edge that fades on its way down the sides.</summary>
    void DrawUpperEdge(SKCanvas canvas, SKRect face)
    {
        const float gap = 5, width = 5;
        var line = SKRect.Inflate(face, -gap, -gap);
        var bright = SKColors.White.WithAlpha((byte)(Shine * 255));
        using var fade = SKShader.CreateLinearGradient(new(0, line.Top), new(0, line.Top + Radius * 1.1f),
            [bright, bright.WithAlpha(0)], [0.25f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = width, Shader = fade };
        DrawBody(canvas, line, Radius - gap, paint);
    }

    void DrawInnerShadow(SKCanvas canvas, SKRect face)
    {
        canvas.Save();
        using var shape = new SKRoundRect(face, Radius, Radius);
        canvas.ClipRoundRect(shape, antialias: true);
        using var blur = SKImageFilter.CreateBlur(5, 5);
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 12, Color = new(0, 0, 0, 70), ImageFilter = blur };
        DrawBody(canvas, SKRect.Create(face.Left - 6, face.Top - 4, face.Width + 12, face.Height + 14), Radius + 6, paint);
        canvas.Restore();
    }

    static SKPaint CreatePaint(Colour colour) => new() { IsAntialias = true, Color = colour.ToSkia() };
}
