namespace Tumbletray.Engine;

/// <summary>Puts a running game's picture on the screen: interface layers and what cameras see, in one order.</summary>
public sealed class ScreenDrawer : IDisposable
{
    readonly Painter painter = new();
    readonly InterfaceDrawer @interface = new();

    /// <summary>Whether frames wait for pictures that take long to draw.</summary>
    public bool Patient { set => @interface.Atlas.Patient = value; }

    internal unsafe void Draw(Host host, in ScreenFit fit)
    {
        painter.Collect(host.Screen);
        @interface.Prepare(painter, fit);
        Gl.BindFramebuffer(Gl.FRAMEBUFFER, 0);
        Gl.ClearColor(0, 0, 0, 1);
        Gl.Clear(Gl.COLOR_BUFFER_BIT);
        Gl.Viewport(fit.Left, fit.Bottom, fit.Width, fit.Height);
        Gl.Disable(Gl.DEPTH_TEST);
        Gl.Disable(Gl.CULL_FACE);
        Gl.Enable(Gl.BLEND);
        Gl.BlendFunc(Gl.ONE, Gl.ONE_MINUS_SRC_ALPHA);
        for (int layer = 0; layer < painter.Layers.Count; layer++) @interface.Draw(layer);
    }

    public void Dispose() => @interface.Dispose();
}
