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
    public GpuTarget Attach(GpuTexture texture, GLEnum attachment = ColorAttachment0)
    {
        Gl.BindFramebuffer(Framebuffer, id);
        Gl.FramebufferTexture2D(Framebuffer, attachment, Texture2D, texture.Id, 0);
        return this;
    }

    /// <summary>Attaches a buffer with several samples per pixel, for smooth edges.</summary>
    public GpuTarget Attach(GLEnum format, uint samples)
    {
        uint buffer = Gl.GenRenderbuffer();
        buffers.Add(buffer);
        Gl.BindRenderbuffer(Renderbuffer, buffer);
        Gl.RenderbufferStorageMultisample(Renderbuffer, samples, format, (uint)width, (uint)height);
        Gl.BindFramebuffer(Framebuffer, id);
        Gl.FramebufferRenderbuffer(Framebuffer, format == Depth24Stencil8 ? DepthStencilAttachment : ColorAttachment0, Renderbuffer, buffer);
        return this;
    }

    /// <summary>Makes this the target of everything that is drawn next.</summary>
    public void Use()
    {
        Gl.BindFramebuffer(Framebuffer, id);
        Gl.Viewport(0, 0, (uint)width, (uint)height);
    }

    /// <summary>Copies the colours of a part. Several samples per pixel are averaged.</summary>
    /// <param name="target">The target; null for the window.</param>
    /// <param name="sourceOffset">How many pixels higher the part lies here than in the other target.</param>
    public void CopyTo(GpuTarget? target, in PixelArea part, int sourceOffset = 0)
    {
        Gl.BindFramebuffer(ReadFramebuffer, id);
        Gl.BindFramebuffer(DrawFramebuffer, target?.id ?? 0);
        Gl.BlitFramebuffer(
            part.Left, part.Bottom + sourceOffset, part.Right, part.Top + sourceOffset,
            part.Left, part.Bottom, part.Right, part.Top, (uint)ColorBufferBit, Nearest);
    }

    /// <summary>
    /// Copies the colours of a part into a texture, with the lower left corner at <paramref name="x"/> and <paramref name="y"/>.
    /// </summary>
    public void CopyTo(GpuTexture target, in PixelArea part, int x, int y)
    {
        Gl.BindFramebuffer(ReadFramebuffer, id);
        target.Bind();
        Gl.CopyTexSubImage2D(Texture2D, 0, x, y, part.Left, part.Bottom, (uint)part.Width, (uint)part.Height);
    }

    public void Dispose()
    {
        Gl.DeleteFramebuffer(id);
        foreach (uint buffer in buffers) Gl.DeleteRenderbuffer(buffer);
    }
}
