using System.Runtime.InteropServices;
using static Silk.NET.OpenGL.GLEnum;

namespace Tumbletray.Engine;

/// <summary>The picture of one camera, kept until something in it changes. Only the rows with content take memory.</summary>
sealed class CameraPicture(int width, int height) : IDisposable
{
    GpuTexture? texture;
    GpuTarget? target;
    ModelInstance[] instances = [];
    int count;

    public int Width => width;

    public int Height => height;

    public GpuTexture Texture => texture ??= new(width, TextureBounds.Height, filter: Nearest);

    /// <summary>The texture as a target for drawing.</summary>
    public GpuTarget Target => target ??= new GpuTarget(width, TextureBounds.Height).Attach(Texture);

    /// <summary>The part of the picture that the texture holds.</summary>
    public PixelArea TextureBounds { get; private set; } = new(0, 0, width, height);

    /// <summary>The scale (x, y) and the shift (z, w) from camera space to the picture.</summary>
    public Vector4 ScaleAndShift { get; private set; }

    /// <summary>The part with content, in pixels. The rest may still show earlier content.</summary>
    public PixelArea ContentBounds { get; private set; }

    public bool IsEmpty => ContentBounds.IsEmpty;

    /// <summary>The part that has changed in this frame.</summary>
    public PixelArea ChangedBounds { get; set; }

    /// <summary>The number of frames without a change.</summary>
    public int UnchangedFrames { get; private set; }

    /// <summary>The number of strips that have been drawn in full quality since the last change.</summary>
    public int FullQualityStrips { get; set; }

    /// <summary>Compares the visible models with those of the last frame and marks what has to be redrawn.</summary>
    /// <param name="modelBounds">The part of the picture that the models cover, from (-1, -1) to (1, 1).</param>
    public void Update(ReadOnlySpan<ModelInstance> visible, Vector4 scaleAndShift, in Area modelBounds)
    {
        if (ScaleAndShift == scaleAndShift && MemoryMarshal.AsBytes(visible).SequenceEqual(MemoryMarshal.AsBytes(instances.AsSpan(0, count))))
        {
            UnchangedFrames++;
            ChangedBounds = default;
            return;
        }
        UnchangedFrames = FullQualityStrips = 0;
        ScaleAndShift = scaleAndShift;
        count = visible.Length;
        if (instances.Length < count) instances = new ModelInstance[count * 2];
        visible.CopyTo(instances);

        var size = new Vector2(width, height);
        var low = Vector2.Clamp((modelBounds.Min + Vector2.One) / 2 * size, Vector2.Zero, size);
        var high = Vector2.Clamp((modelBounds.Max + Vector2.One) / 2 * size, low, size);
        var previousBounds = ContentBounds;
        ContentBounds = PixelArea.Enclosing(low, high);
        ChangedBounds = ContentBounds.Union(previousBounds);
        ResizeTexture();
    }

    /// <summary>Replaces a texture that is too small. Nothing is lost with it, because the whole picture is redrawn now.</summary>
    void ResizeTexture()
    {
        const int step = 128;
        bool isLargeEnough = ContentBounds.Bottom >= TextureBounds.Bottom && ContentBounds.Top <= TextureBounds.Top;
        if (ContentBounds.IsEmpty || texture is not null && isLargeEnough) return;
        Dispose();
        int bottom = ContentBounds.Bottom / step * step;
        TextureBounds = new(0, bottom, width, Math.Min((ContentBounds.Top + step - 1) / step * step, height) - bottom);
    }

    public void Dispose()
    {
        texture?.Dispose();
        target?.Dispose();
        texture = null;
        target = null;
    }
}
