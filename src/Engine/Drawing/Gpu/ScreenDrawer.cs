using System.Runtime.InteropServices;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>
/// Puts a running game's picture on the screen: interface layers and what cameras see, in one order. The picture is kept, and where
/// little moves only that is drawn into it.
/// </summary>
public sealed class ScreenDrawer : IDisposable
{
    const string PictureFragment = """
        in vec2 at;
        uniform sampler2D picture;
        out vec4 shown;
        void main() { shown = texture(picture, at); }
        """;

    /// <summary>Toward the window's sides it gets a little darker: eyes stay in the middle. Noise hides the steps between shades.</summary>
    const string AsideFragment = """
        uniform vec4 screen;
        out vec4 shown;
        void main() {
            float far = max(screen.x - gl_FragCoord.x, gl_FragCoord.x - screen.y) / screen.x;
            float noise = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584)))) - 0.5;
            shown = vec4(0.02, 0.06, 0.22, 1.0) * max(0.08 * smoothstep(0.0, 1.0, far) + noise / 140.0, 0.0);
        }
        """;

    readonly Painter painter = new();
    readonly InterfaceDrawer flat = new();
    readonly ModelDrawer models = new();
    readonly GpuProgram picture = new("picture", GpuProgram.WholeVertex, PictureFragment), aside = new("aside", GpuProgram.WholeVertex, AsideFragment);
    readonly bool isSoftware = IsSoftware;

    /// <summary>Where this frame differs from the last one, and where the kept picture does.</summary>
    readonly Changes changes = new(), missing = new();

    /// <summary>Where the window hasn't been shown what it should.</summary>
    readonly Changes stale = new();

    List<(int Order, CameraPicture Picture)> seen = [], lastSeen = [];
    ScreenFit lastFit;
    GpuTexture? kept;
    GpuTarget? canvas;
    int frames, slowFrames, calmFrames;
    long tidied;
    bool hasPaused;

    internal ScreenDrawer()
    {
        MovesRoughly = isSoftware;
        if (isSoftware) KeepDriverMemory();
        // All programs are there. Without a graphics card the driver would go on knowing all that may stand in one.
        if (isSoftware) Gl.ReleaseShaderCompiler();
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
    public bool Patient
    {
        get => flat.Atlas.Patient;
        set => flat.Atlas.Patient = value;
    }

    /// <summary>
    /// Whether this frame can go by unseen. When only little things have moved for a while, half as many frames look the same, and a
    /// machine without a graphics card has half the work.
    /// </summary>
    internal bool Pauses() => hasPaused = isSoftware && !hasPaused && calmFrames > 60;

    /// <summary>
    /// Gives back the memory that pages and pictures have left behind, once the game comes to rest. That takes up to two frames, so it is
    /// done between them and when nothing much moves.
    /// </summary>
    internal void TidyUp()
    {
        const int calm = 150, resting = 600;
        const long worthwhile = 6 << 20, crumbs = 1 << 20;
        if (calmFrames < calm || GC.GetTotalAllocatedBytes() - tidied < (calmFrames == resting ? crumbs : worthwhile)) return;
        models.TidyUp();
        LetGoOfKept();
        flat.Atlas.TidyUp();
        Clay.TidyUp();
        SkiaSharp.SKGraphics.PurgeAllCaches();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        GiveBackMemory();
        tidied = GC.GetTotalAllocatedBytes();
    }

    /// <summary>
    /// Draws what is new in a frame and tells whether the screen has to change. Often it hasn't: a resting game leaves
    /// the machine in peace.
    /// </summary>
    /// <param name="carefully">Draws moving things as well as still ones, however long it takes.</param>
    internal bool Prepare(Host host, in ScreenFit fit, bool carefully = false)
    {
        const int lookEach = 100;
        var stage = host.Service<Stage>();
        painter.Collect(host.Screen, host.WindowWidth, Patient ? null : host.Arrivals, looksBehind: ++frames % lookEach == 0);
        foreach (var particles in stage.Particles)
            foreach (var camera in stage.Cameras)
                if (particles.Node is not RectNode && IsSeen(camera) && camera.Sees(particles.Node)) painter.Add(particles, camera);
        changes.Clear();
        flat.Prepare(painter, fit, changes, host.Clock.RealNow);
        bool moving = false;

        (lastSeen, seen) = (seen, lastSeen);
        seen.Clear();
        models.Begin();
        foreach (var camera in stage.Cameras)
        {
            if (!IsSeen(camera)) continue;
            var shown = models.Draw(host, camera, fit, carefully);
            changes.Add(InWindow(shown.Fresh, fit));
            moving |= shown.StillFrames == 0;
            seen.Add((camera.Order, shown));
        }
        seen.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        if (!CollectionsMarshal.AsSpan(seen).SequenceEqual(CollectionsMarshal.AsSpan(lastSeen))) changes.Add(fit.Seen);
        if (fit != lastFit) changes.Add(Whole(fit));
        lastFit = fit;
        if (moving && !MovesRoughly) Watch(host.Clock.RealDelta);

        // Little things leave the screen calm.
        calmFrames = changes.Pixels > fit.Seen.Count / 4 ? 0 : calmFrames + 1;
        missing.Add(changes);
        stale.Add(changes);
        return changes.Any;

        bool IsSeen(Camera camera) => camera.Node.IsSeen && !host.Arrivals.Holds(camera.Node);
    }

    static PixelArea Whole(in ScreenFit fit) => new(0, 0, fit.WindowWidth, fit.WindowHeight);

    static PixelArea InWindow(in PixelArea part, in ScreenFit fit) => part with { Left = fit.Seen.Left + part.Left, Bottom = fit.Seen.Bottom + part.Bottom };

    void Watch(float frameTime)
    {
        const float slow = 1 / 35f;
        const int patience = 40;
        slowFrames = Math.Max(slowFrames + (frameTime > slow ? 1 : -1), 0);
        if (slowFrames <= patience) return;
        MovesRoughly = true;
        Log.Info("drawing", "Moving things are drawn roughly from now on, because frames take too long");
    }

    /// <summary>Draws what was prepared into the window, where it has changed, and has that copied.</summary>
    internal void Show(in ScreenFit fit, WindowCopy window)
    {
        Gl.BindFramebuffer(Framebuffer, 0);
        foreach (var part in stale.Areas) Compose(fit, part.Common(Whole(fit)));
        foreach (var part in stale.Areas) window.Show(part.Common(Whole(fit)));
        stale.Clear();
    }

    /// <summary>All of the window has to be drawn anew when something changes.</summary>
    internal void Forget(in ScreenFit fit) => stale.Add(Whole(fit));

    /// <summary>Draws into the window whatever was prepared.</summary>
    internal void Show(in ScreenFit fit)
    {
        stale.Clear();
        if (changes.Pixels > Whole(fit).Count / 3)
        {
            // Where much changes all of it may as well be drawn, straight into the window.
            Gl.BindFramebuffer(Framebuffer, 0);
            Compose(fit, Whole(fit));
        }
        else Keep(fit).CopyTo(null, Whole(fit));
    }

    /// <summary>Draws what the kept picture still misses.</summary>
    internal GpuTarget Keep(in ScreenFit fit)
    {
        if (kept is null || (kept.Width, kept.Height) != (fit.WindowWidth, fit.WindowHeight))
        {
            LetGoOfKept();
            kept = new(fit.WindowWidth, fit.WindowHeight);
            canvas = new GpuTarget(kept.Width, kept.Height).With(kept);
            missing.Add(Whole(fit));
        }
        canvas!.Use();
        foreach (var part in missing.Areas) Compose(fit, part);
        missing.Clear();
        return canvas;
    }

    void LetGoOfKept()
    {
        kept?.Dispose();
        canvas?.Dispose();
        (kept, canvas) = (null, null);
    }

    /// <summary>Puts a part of the window together, on whatever is being drawn on.</summary>
    void Compose(in ScreenFit fit, in PixelArea part)
    {
        part.Cut();
        Gl.ClearColor(0.1f, 0.25f, 0.46f, 1);
        Gl.Clear((uint)ColorBufferBit);
        Gl.Viewport(0, 0, (uint)fit.WindowWidth, (uint)fit.WindowHeight);
        Gl.Enable(Blend);
        // Where both have the same order, the interface lies above what the camera sees.
        for (int layer = 0, camera = 0; layer < painter.Layers.Count || camera < seen.Count;)
        {
            bool isCamerasTurn = layer == painter.Layers.Count || camera < seen.Count && seen[camera].Order <= painter.Layers.Keys[layer];
            if (isCamerasTurn) Draw(seen[camera++].Picture, fit, part);
            else flat.Draw(layer++, part);
        }
        DarkenSides(fit, part);
        Gl.Disable(ScissorTest);
    }

    void DarkenSides(in ScreenFit fit, in PixelArea part)
    {
        int right = fit.Left + fit.Width;
        aside.Use();
        aside.Set("screen", new(fit.Left, right, 0, 0));
        foreach (var side in (ReadOnlySpan<PixelArea>)[new(0, 0, fit.Left, fit.WindowHeight), new(right, 0, fit.WindowWidth - right, fit.WindowHeight)])
        {
            var seen = side.Common(part);
            if (seen.IsEmpty) continue;
            seen.Cut();
            GpuProgram.DrawWhole();
        }
    }

    void Draw(CameraPicture shown, in ScreenFit fit, in PixelArea part)
    {
        var seen = InWindow(shown.Drawn, fit).Common(part);
        if (seen.IsEmpty) return;
        seen.Cut();
        Gl.Viewport(fit.Seen.Left, fit.Seen.Bottom + shown.Rows.Bottom, (uint)shown.Width, (uint)shown.Rows.Height);
        picture.Use();
        shown.Texture.Bind();
        GpuProgram.DrawWhole();
        Gl.Viewport(0, 0, (uint)fit.WindowWidth, (uint)fit.WindowHeight);
        part.Cut();
    }

    public void Dispose()
    {
        flat.Dispose();
        models.Dispose();
        picture.Dispose();
        aside.Dispose();
        LetGoOfKept();
    }
}
