using System.Runtime.InteropServices;
using static Silk.NET.OpenGL.GLEnum;

namespace Tumbletray.Engine;

/// <summary>The picture of one camera, kept until something in it changes. Only the rows with content take memory.</summary>
sealed class CameraPicture(int width, int height) : IDisposable
{
    GpuTexture? texture;
    GpuTarget? target;
    ModelCopy[] copies = [];
    int count;

    public int Width => width;

    public int Height => height;

    public GpuTexture Texture => texture ??= new(width, Rows.Height, filter: Nearest);

    /// <summary>The texture as a target for drawing.</summary>
    public GpuTarget Target => target ??= new GpuTarget(width, Rows.Height).With(Texture);

    /// <summary>The part of the picture that the texture holds.</summary>
    public PixelArea Rows { get; private set; } = new(0, 0, width, height);

    /// <summary>The scale (x, y) and the shift (z, w) from camera space to the picture.</summary>
    public Vector4 View { get; private set; }

    /// <summary>The part with content, in pixels. The rest may still show earlier content.</summary>
    public PixelArea Drawn { get; private set; }

    public bool IsEmpty => Drawn.IsEmpty;

    /// <summary>The part that has changed in this frame.</summary>
    public PixelArea Fresh { get; set; }

    /// <summary>The number of frames without a change.</summary>
    public int StillFrames { get; private set; }

    /// <summary>The number of strips that have been drawn in full quality since the last change.</summary>
    public int CarefulStrips { get; set; }

    /// <summary>Takes over what is visible now and compares it with the last frame.</summary>
    /// <param name="covered">The part of the picture that the models cover, from (-1, -1) to (1, 1).</param>
    public void Update(ReadOnlySpan<ModelCopy> now, Vector4 view, in Area covered)
    {
        if (View == view && MemoryMarshal.AsBytes(now).SequenceEqual(MemoryMarshal.AsBytes(copies.AsSpan(0, count))))
        {
            StillFrames++;
            Fresh = default;
            return;
        }
        StillFrames = CarefulStrips = 0;
        View = view;
        count = now.Length;
        if (copies.Length < count) copies = new ModelCopy[count * 2];
        now.CopyTo(copies);

        var size = new Vector2(width, height);
        var low = Vector2.Clamp((covered.Min + Vector2.One) / 2 * size, Vector2.Zero, size);
        var high = Vector2.Clamp((covered.Max + Vector2.One) / 2 * size, low, size);
        var before = Drawn;
        Drawn = PixelArea.Between(low, high);
        Fresh = Drawn.With(before);
        MakeRoom();
    }

    /// <summary>Replaces a texture that is too small. Nothing is lost with it, because the whole picture is redrawn now.</summary>
    void MakeRoom()
    {
        const int step = 128;
        if (Drawn.IsEmpty || texture is not null && Drawn.Bottom >= Rows.Bottom && Drawn.Top <= Rows.Top) return;
        Dispose();
        int bottom = Drawn.Bottom / step * step;
        Rows = new(0, bottom, width, Math.Min((Drawn.Top + step - 1) / step * step, height) - bottom);
    }

    public void Dispose()
    {
        texture?.Dispose();
        target?.Dispose();
        (texture, target) = (null, null);
    }
}
