namespace Tumbletray.Engine;

/// <summary>Puts a running game's picture on the screen: interface layers and what cameras see, in one order.</summary>
public sealed class ScreenDrawer : IDisposable
{
    readonly Painter painter = new();
    const string PictureFragment = """
        in vec2 at;
        uniform sampler2D picture;
        out vec4 shown;
        void main() { shown = texture(picture, at); }
        """;

    readonly InterfaceDrawer @interface = new();
    readonly ModelDrawer models;
    readonly GpuProgram picture = new("picture", GpuProgram.WholeVertex, PictureFragment);

    readonly List<(int Order, GpuTexture? Picture)> seen = [];

    /// <summary>Whether frames wait for pictures that take long to draw.</summary>
    public bool Patient { set => @interface.Atlas.Patient = value; }

    public ScreenDrawer()
    {
        bool software = Gl.IsSoftware;
        if (software) Gl.KeepDriverMemory();
        models = new(plain: software);
    }

    internal unsafe void Draw(Host host, in ScreenFit fit)
    {
        painter.Collect(host.Screen);
        @interface.Prepare(painter, fit);
        seen.Clear();
        foreach (var camera in host.Service<Stage>().Cameras) seen.Add((camera.Order, models.Draw(host, camera, fit)));
        seen.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        Gl.BindFramebuffer(Gl.FRAMEBUFFER, 0);
        Gl.ClearColor(0, 0, 0, 1);
        Gl.Clear(Gl.COLOR_BUFFER_BIT);
        Gl.Viewport(fit.Left, fit.Bottom, fit.Width, fit.Height);
        Gl.Disable(Gl.DEPTH_TEST);
        Gl.Disable(Gl.CULL_FACE);
        Gl.Enable(Gl.BLEND);
        Gl.BlendFunc(Gl.ONE, Gl.ONE_MINUS_SRC_ALPHA);
        for (int layer = 0, camera = 0; ; )
        {
            int next = layer < painter.Layers.Count ? painter.Layers.Keys[layer] : int.MaxValue;
            if (camera < seen.Count && seen[camera].Order <= next)
            {
                if (seen[camera].Picture is { } shown)
                {
                    picture.Use();
                    shown.Bind();
                    GpuProgram.DrawWhole();
                }
                camera++;
            }
            else if (layer < painter.Layers.Count) @interface.Draw(layer++);
            else break;
        }
    }

    public void Dispose() => @interface.Dispose();
}
