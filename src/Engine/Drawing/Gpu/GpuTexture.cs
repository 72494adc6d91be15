namespace Tumbletray.Engine;

/// <summary>Pixels on the graphics card.</summary>
sealed unsafe class GpuTexture : IDisposable
{
    uint id;

    public GpuTexture(int width, int height, int storage = Gl.RGBA8, int filter = Gl.LINEAR)
    {
        (Width, Height) = (width, height);
        id = Gl.Make(Gl.GenTextures);
        Gl.BindTexture(Gl.TEXTURE_2D, id);
        int layout = storage == Gl.DEPTH_COMPONENT24 ? Gl.DEPTH_COMPONENT : Gl.RGBA;
        Gl.TexImage2D(Gl.TEXTURE_2D, 0, storage, width, height, 0, layout, storage == Gl.RGBA8 ? Gl.UNSIGNED_BYTE : Gl.FLOAT, null);
        Gl.TexParameteri(Gl.TEXTURE_2D, Gl.TEXTURE_MIN_FILTER, filter);
        Gl.TexParameteri(Gl.TEXTURE_2D, Gl.TEXTURE_MAG_FILTER, filter);
        Gl.TexParameteri(Gl.TEXTURE_2D, Gl.TEXTURE_WRAP_S, Gl.CLAMP_TO_EDGE);
        Gl.TexParameteri(Gl.TEXTURE_2D, Gl.TEXTURE_WRAP_T, Gl.CLAMP_TO_EDGE);
    }

    public int Width { get; }

    public int Height { get; }

    public uint Id => id;

    public void Bind(int slot = 0)
    {
        Gl.ActiveTexture(Gl.TEXTURE0 + slot);
        Gl.BindTexture(Gl.TEXTURE_2D, id);
    }

    public void Write(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        Bind();
        fixed (byte* data = pixels) Gl.TexSubImage2D(Gl.TEXTURE_2D, 0, x, y, width, height, Gl.RGBA, Gl.UNSIGNED_BYTE, data);
    }

    public void Dispose()
    {
        fixed (uint* gone = &id) Gl.DeleteTextures(1, gone);
    }
}
