using System.Runtime.InteropServices;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>Puts a running game's picture on the screen: interface layers and what cameras see, in one order.</summary>
public sealed class ScreenDrawer : IDisposable
{
    const string PictureFragment = """
        in vec2 at;
        uniform sampler2D picture;
        out vec4 shown;
        void main() { shown = texture(picture, at); }
        """;

    readonly Painter painter = new();
    readonly InterfaceDrawer flat = new();
    readonly ModelDrawer models = new();
    readonly GpuProgram picture = new("picture", GpuProgram.WholeVertex, PictureFragment);
    List<(int Order, CameraPicture Picture)> seen = [], lastSeen = [];
    Wings? wings;
    ScreenFit lastFit;
    int slowFrames, sameFrames;

    internal ScreenDrawer()
    {
        MovesRoughly = IsSoftware;
        if (MovesRoughly) KeepDriverMemory();
        Gl.DepthFunc(Lequal);
        Gl.BlendFunc(One, OneMinusSrcAlpha);
    }

    /// <summary>
    /// Things are drawn in a plainer way while they move. Machines without a graphics card begin with it, others change
    /// to it when they can't keep pace.
    /// </summary>
    public bool MovesRoughly
    {
        get => models.MovesRoughly;
        set => models.MovesRoughly = value;
    }

    /// <summary>Whether frames wait for pictures that take long to draw.</summary>
    public bool Patient { set => flat.Atlas.Patient = value; }

    /// <summary>
    /// Draws what is new in a frame and tells whether the screen has to change. Often it hasn't: a resting game leaves
    /// the machine in peace.
    /// </summary>
    /// <param name="carefully">Draws moving things as well as still ones, however long it takes.</param>
    internal bool Prepare(Host host, in ScreenFit fit, bool carefully = false)
    {
        var stage = host.Service<Stage>();
        painter.Collect(host.Screen);
        foreach (var particles in stage.Particles)
            foreach (var camera in stage.Cameras)
                if (particles.Node is not RectNode && camera.IsSeen && camera.Sees(particles.Node)) painter.Add(particles, camera);
        bool changed = flat.Prepare(painter, fit) || fit != lastFit, moving = false;
        lastFit = fit;

        (lastSeen, seen) = (seen, lastSeen);
        seen.Clear();
        foreach (var camera in stage.Cameras)
        {
            if (!camera.IsSeen) continue;
            var shown = models.Draw(host, camera, fit, carefully);
            changed |= shown.IsFresh;
            moving |= shown.StillFrames == 0;
            seen.Add((camera.Order, shown));
        }
        seen.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        changed |= !CollectionsMarshal.AsSpan(seen).SequenceEqual(CollectionsMarshal.AsSpan(lastSeen));
        if (moving && !MovesRoughly) Watch(host.Clock.RealDelta);

        sameFrames = changed ? 0 : sameFrames + 1;
        // The start has better things to do.
        if (fit.IsWholeWindow || wings is null && host.Clock.RealNow < 0.8) return changed;
        return changed | (wings ??= new()).Prepare(host, fit, sameFrames, flat.Atlas.Patient, dear: MovesRoughly && !carefully);
    }

    void Watch(float frameTime)
    {
        const float slow = 1 / 35f;
        const int patience = 40;
        slowFrames = Math.Max(slowFrames + (frameTime > slow ? 1 : -1), 0);
        if (slowFrames <= patience) return;
        MovesRoughly = true;
        Log.Info("drawing", "Moving things are drawn roughly from now on, because frames take too long");
    }

    /// <summary>Puts together what was prepared, on whatever is being drawn on.</summary>
    internal void Compose(in ScreenFit fit)
    {
        Gl.ClearColor(0.1f, 0.25f, 0.46f, 1);
        Gl.Clear((uint)ColorBufferBit);
        if (!fit.IsWholeWindow) wings?.Show(fit, picture);
        Gl.Viewport(fit.Left, fit.Bottom, (uint)fit.Width, (uint)fit.Height);
        Gl.Enable(Blend);
        // Where both have the same order, the interface lies above what the camera sees.
        for (int layer = 0, camera = 0; layer < painter.Layers.Count || camera < seen.Count;)
        {
            if (layer == painter.Layers.Count || camera < seen.Count && seen[camera].Order <= painter.Layers.Keys[layer]) Draw(seen[camera++].Picture, fit);
            else flat.Draw(layer++);
        }
        if (!fit.IsWholeWindow) wings?.Look(fit);
    }

    void Draw(CameraPicture shown, in ScreenFit fit)
    {
        if (shown.IsEmpty) return;
        Gl.Enable(ScissorTest);
        Gl.Scissor(fit.Left + shown.Drawn.Left, fit.Bottom + shown.Drawn.Bottom, (uint)shown.Drawn.Width, (uint)shown.Drawn.Height);
        picture.Use();
        shown.Texture.Bind();
        GpuProgram.DrawWhole();
        Gl.Disable(ScissorTest);
    }

    public void Dispose()
    {
        flat.Dispose();
        wings?.Dispose();
        models.Dispose();
        picture.Dispose();
    }
}
