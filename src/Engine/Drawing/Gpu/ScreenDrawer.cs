using System.Runtime.InteropServices;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>
/// Draws a running game on the screen: interface layers and camera pictures in one common order. The result is kept, so that only changed
/// parts have to be redrawn.
/// </summary>
public sealed class ScreenDrawer : IDisposable
{
    const string PictureFragment = """
        in vec2 at;
        uniform sampler2D picture;
        out vec4 shown;
        void main() { shown = texture(picture, at); }
        """;

    /// <summary>
    /// Darkens the window a little toward its sides, to keep the player's eyes in the middle. Noise hides the steps between shades.
    /// </summary>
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

    /// <summary>The areas that differ from the last frame, and those that are outdated in the kept picture.</summary>
    readonly Changes changes = new(), missing = new();

    /// <summary>The areas that are outdated in the window.</summary>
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
        // All shaders are compiled by now. Without a graphics card, the driver's compiler would keep its memory.
        if (isSoftware) Gl.ReleaseShaderCompiler();
        Gl.DepthFunc(Lequal);
        Gl.BlendFunc(One, OneMinusSrcAlpha);
    }

    /// <summary>
    /// Whether things are drawn in lower quality while they move. Machines without a graphics card start this way; others switch to it when
    /// their frames take too long.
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
    /// Returns whether this frame can be skipped. If only small things have moved for a while, half the frame rate looks the same and saves
    /// half the work on a machine without a graphics card.
    /// </summary>
    internal bool Pauses() => hasPaused = isSoftware && !hasPaused && calmFrames > 60;

    /// <summary>
    /// Frees the memory that old pages and pictures have left behind, once the game is at rest. This takes as long as two frames, so it
    /// happens between frames and while little moves.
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
    /// Draws what is new in a frame and returns whether the screen has to change. In a game at rest it often doesn't have to, which saves
    /// power.
    /// </summary>
    /// <param name="carefully">Whether to draw moving things in full quality too, however long it takes.</param>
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

        // Small changes leave the screen calm.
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

    /// <summary>Draws the prepared frame where it has changed, and copies only these areas to the window.</summary>
    internal void Show(in ScreenFit fit, WindowCopy window)
    {
        Gl.BindFramebuffer(Framebuffer, 0);
        foreach (var part in stale.Areas) Compose(fit, part.Common(Whole(fit)));
        foreach (var part in stale.Areas) window.Show(part.Common(Whole(fit)));
        stale.Clear();
    }

    /// <summary>Marks the whole window as outdated, so that the next change redraws all of it.</summary>
    internal void Forget(in ScreenFit fit) => stale.Add(Whole(fit));

    /// <summary>Draws the prepared frame into the window.</summary>
    internal void Show(in ScreenFit fit)
    {
        stale.Clear();
        if (changes.Pixels > Whole(fit).Count / 3)
        {
            // If much has changed, drawing everything straight into the window is faster.
            Gl.BindFramebuffer(Framebuffer, 0);
            Compose(fit, Whole(fit));
        }
        else Keep(fit).CopyTo(null, Whole(fit));
    }

    /// <summary>Brings the kept picture up to date and returns it.</summary>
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

    /// <summary>Draws a part of the window, with all layers, on the present target.</summary>
    void Compose(in ScreenFit fit, in PixelArea part)
    {
        part.Cut();
        Gl.ClearColor(0.1f, 0.25f, 0.46f, 1);
        Gl.Clear((uint)ColorBufferBit);
        Gl.Viewport(0, 0, (uint)fit.WindowWidth, (uint)fit.WindowHeight);
        Gl.Enable(Blend);
        // Of an interface layer and a camera with the same order, the interface is in front.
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
