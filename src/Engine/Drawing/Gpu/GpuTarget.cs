using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;
using GLEnum = Silk.NET.OpenGL.GLEnum;

namespace Tumbletray.Engine;

/// <summary>A framebuffer, to draw on something other than the window.</summary>
sealed class GpuTarget(int width, int height) : IDisposable
{
    readonly uint id = Gl.GenFramebuffer();
    readonly List<uint> buffers = [];

    public int Width => width;

    public int Height => height;

    /// <summary>Attaches a texture to draw into. The caller still owns it.</summary>
    public GpuTarget With(GpuTexture texture, GLEnum part = ColorAttachment0)
    {
        Gl.BindFramebuffer(Framebuffer, id);
        Gl.FramebufferTexture2D(Framebuffer, part, Texture2D, texture.Id, 0);
        return this;
    }

    /// <summary>Attaches a buffer with several samples per pixel, for smooth edges.</summary>
    public GpuTarget With(GLEnum storage, uint samples)
    {
        uint made = Gl.GenRenderbuffer();
        buffers.Add(made);
        Gl.BindRenderbuffer(Renderbuffer, made);
        Gl.RenderbufferStorageMultisample(Renderbuffer, samples, storage, (uint)width, (uint)height);
        Gl.BindFramebuffer(Framebuffer, id);
        Gl.FramebufferRenderbuffer(Framebuffer, storage == Depth24Stencil8 ? DepthStencilAttachment : ColorAttachment0, Renderbuffer, made);
        return this;
    }

    /// <summary>Makes this the target of everything that is drawn next.</summary>
    public void Use()
    {
        Gl.BindFramebuffer(Framebuffer, id);
        Gl.Viewport(0, 0, (uint)width, (uint)height);
    }

    /// <summary>Copies the colours of a part. Several samples per pixel are averaged.</summary>
    /// <param name="other">The target; null for the window.</param>
    /// <param name="up">How many pixels higher the part lies here than in the other target.</param>
    public void CopyTo(GpuTarget? other, in PixelArea part, int up = 0)
    {
        Gl.BindFramebuffer(ReadFramebuffer, id);
        Gl.BindFramebuffer(DrawFramebuffer, other?.id ?? 0);
        Gl.BlitFramebuffer(part.Left, part.Bottom + up, part.Right, part.Top + up, part.Left, part.Bottom, part.Right, part.Top, (uint)ColorBufferBit, Nearest);
    }

    /// <summary>
    /// Copies the colours of a part into a texture, with the lower left corner at <paramref name="x"/> and <paramref name="y"/>.
    /// </summary>
    public void CopyTo(GpuTexture other, in PixelArea part, int x, int y)
    {
        Gl.BindFramebuffer(ReadFramebuffer, id);
        other.Bind();
        Gl.CopyTexSubImage2D(Texture2D, 0, x, y, part.Left, part.Bottom, (uint)part.Width, (uint)part.Height);
    }

    public void Dispose()
    {
        Gl.DeleteFramebuffer(id);
        foreach (uint buffer in buffers) Gl.DeleteRenderbuffer(buffer);
    }
}
