namespace Tumbletray.Engine;

/// <summary>Something other than the window that can be drawn on.</summary>
sealed unsafe class GpuTarget : IDisposable
{
    readonly uint id;
    readonly List<uint> buffers = [];

    public GpuTarget(int width, int height)
    {
        (Width, Height) = (width, height);
        id = Gl.Make(Gl.GenFramebuffers);
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Draws into a texture, which stays its owner's.</summary>
    public GpuTarget With(GpuTexture texture, int part = Gl.COLOR_ATTACHMENT0)
    {
        Gl.BindFramebuffer(Gl.FRAMEBUFFER, id);
        Gl.FramebufferTexture2D(Gl.FRAMEBUFFER, part, Gl.TEXTURE_2D, texture.Id, 0);
        return this;
    }

    /// <summary>Adds memory that can only be drawn on, with several samples a pixel for smooth edges.</summary>
    public GpuTarget With(int storage, int samples)
    {
        uint made = Gl.Make(Gl.GenRenderbuffers);
        buffers.Add(made);
        Gl.BindRenderbuffer(Gl.RENDERBUFFER, made);
        Gl.RenderbufferStorageMultisample(Gl.RENDERBUFFER, samples, storage, Width, Height);
        Gl.BindFramebuffer(Gl.FRAMEBUFFER, id);
        Gl.FramebufferRenderbuffer(Gl.FRAMEBUFFER, storage == Gl.DEPTH24_STENCIL8 ? Gl.DEPTH_STENCIL_ATTACHMENT : Gl.COLOR_ATTACHMENT0, Gl.RENDERBUFFER, made);
        return this;
    }

    /// <summary>Everything is drawn here from now on.</summary>
    public void Use()
    {
        Gl.BindFramebuffer(Gl.FRAMEBUFFER, id);
        Gl.Viewport(0, 0, Width, Height);
    }

    /// <summary>Copies the colours of a part, taking the mean of several samples.</summary>
    public void CopyTo(GpuTarget other, in CameraPicture.Part part)
    {
        Gl.BindFramebuffer(Gl.READ_FRAMEBUFFER, id);
        Gl.BindFramebuffer(Gl.DRAW_FRAMEBUFFER, other.id);
        int right = part.Left + part.Width, top = part.Bottom + part.Height;
        Gl.BlitFramebuffer(part.Left, part.Bottom, right, top, part.Left, part.Bottom, right, top, Gl.COLOR_BUFFER_BIT, Gl.NEAREST);
    }

    public void Dispose()
    {
        fixed (uint* gone = &id) Gl.DeleteFramebuffers(1, gone);
        foreach (uint buffer in buffers) Gl.DeleteRenderbuffers(1, &buffer);
    }
}
