using System.Runtime.InteropServices;
using static Silk.NET.OpenGL.GLEnum;

namespace Tumbletray.Engine;

/// <summary>What one camera sees, kept until something in it changes. Only the rows in which there is anything take memory.</summary>
sealed class CameraPicture(int width, int height) : IDisposable
{
    GpuTexture? texture;
    GpuTarget? target;
    ModelCopy[] copies = [];
    int count;

    public int Width => width;

    public int Height => height;

    public GpuTexture Texture => texture ??= new(width, Rows.Height, filter: Nearest);

    /// <summary>The texture, to be drawn on.</summary>
    public GpuTarget Target => target ??= new GpuTarget(width, Rows.Height).With(Texture);

    /// <summary>The part that the texture holds.</summary>
    public PixelArea Rows { get; private set; } = new(0, 0, width, height);

    /// <summary>From the camera's space to the picture: scale and shift.</summary>
    public Vector4 View { get; private set; }

    /// <summary>The part in which there is anything, in pixels; the rest may hold what was there before.</summary>
    public PixelArea Drawn { get; private set; }

    public bool IsEmpty => Drawn.IsEmpty;

    /// <summary>What looks different in this frame.</summary>
    public PixelArea Fresh { get; set; }

    /// <summary>For how many frames nothing has changed.</summary>
    public int StillFrames { get; private set; }

    /// <summary>How much of it has been drawn carefully since then.</summary>
    public int CarefulStrips { get; set; }

    /// <summary>Takes over what there is to see now and compares it with the last frame.</summary>
    /// <param name="covered">In which part of the picture they lie, from (-1, -1) to (1, 1).</param>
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

    /// <summary>All of it is drawn anew now, so nothing is lost with the old texture.</summary>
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
