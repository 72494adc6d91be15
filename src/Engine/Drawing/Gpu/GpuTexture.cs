using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;
using GLEnum = Silk.NET.OpenGL.GLEnum;

namespace Tumbletray.Engine;

/// <summary>A texture on the graphics card.</summary>
sealed unsafe class GpuTexture : IDisposable
{
    public GpuTexture(int width, int height, GLEnum format = Rgba8, GLEnum filter = Linear)
    {
        Width = width;
        Height = height;
        Id = Gl.GenTexture();
        Gl.BindTexture(Texture2D, Id);
        // The filters have to be set before the pixels, or some drivers reserve memory for mipmaps.
        Gl.TexParameter(Texture2D, TextureMinFilter, (int)filter);
        Gl.TexParameter(Texture2D, TextureMagFilter, (int)filter);
        Gl.TexParameter(Texture2D, TextureWrapS, (int)ClampToEdge);
        Gl.TexParameter(Texture2D, TextureWrapT, (int)ClampToEdge);
        var layout = format == DepthComponent24 ? DepthComponent : Rgba;
        Gl.TexImage2D(Texture2D, 0, (int)format, (uint)width, (uint)height, 0, layout, format == Rgba8 ? UnsignedByte : Float, null);
    }

    public int Width { get; }

    public int Height { get; }

    public uint Id { get; }

    public void Bind(int slot = 0)
    {
        Gl.ActiveTexture(Texture0 + slot);
        Gl.BindTexture(Texture2D, Id);
    }

    /// <param name="stride">The number of pixels from the beginning of one row to that of the next; 0 if that is
    /// <paramref name="width"/>.</param>
    public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> pixels, int stride = 0)
    {
        Bind();
        Gl.PixelStore(UnpackRowLength, stride);
        fixed (byte* data = pixels) Gl.TexSubImage2D(Texture2D, 0, x, y, (uint)width, (uint)height, Rgba, UnsignedByte, data);
    }

    public void Dispose() => Gl.DeleteTexture(Id);
}
