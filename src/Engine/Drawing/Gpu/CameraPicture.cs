using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>What one camera sees, kept until something in it changes.</summary>
sealed class CameraPicture(int width, int height) : IDisposable
{
    readonly GpuTexture texture = new(width, height, filter: Gl.NEAREST);
    GpuTarget? target;
    ModelCopy[] copies = [];
    int count;
    Vector4 view;

    public GpuTexture Texture => texture;

    /// <summary>The texture, with a depth for each pixel, to be drawn on.</summary>
    public GpuTarget Target => target ??= new GpuTarget(width, height).With(texture).With(Gl.DEPTH_COMPONENT24, 0);

    public bool IsEmpty => count == 0;

    /// <summary>For how many frames nothing has changed.</summary>
    public int StillFrames { get; private set; }

    /// <summary>Takes over what there is to see now and compares it with the last frame.</summary>
    public void Update(ReadOnlySpan<ModelCopy> now, Vector4 nowView)
    {
        if (view == nowView && MemoryMarshal.AsBytes(now).SequenceEqual(MemoryMarshal.AsBytes(copies.AsSpan(0, count))))
        {
            StillFrames++;
            return;
        }
        StillFrames = 0;
        view = nowView;
        count = now.Length;
        if (copies.Length < count) copies = new ModelCopy[count * 2];
        now.CopyTo(copies);
    }

    public void Dispose()
    {
        texture.Dispose();
        target?.Dispose();
    }
}
