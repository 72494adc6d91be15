using System.Diagnostics;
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
    const string CameraPictureFragment = """
        in vec2 at;
        uniform sampler2D picture;
        out vec4 result;
        void main() { result = texture(picture, at); }
        """;

    /// <summary>
    /// Darkens the window a little toward its sides, to keep the player's eyes in the middle. Interleaved gradient noise
    /// hides the steps between shades.
    /// </summary>
    const string SidesFragment = """
        uniform vec4 screen; // x: the left side, y: the right side, in pixels
        out vec4 result;
        void main() {
            float far = max(screen.x - gl_FragCoord.x, gl_FragCoord.x - screen.y) / screen.x;
            float noise = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584)))) - 0.5;
            result = vec4(0.02, 0.06, 0.22, 1.0) * max(0.08 * smoothstep(0.0, 1.0, far) + noise / 140.0, 0.0);
        }
        """;

    readonly FramePainter painter = new();
    readonly InterfaceDrawer interfaceDrawer = new();
    readonly ModelDrawer modelDrawer = new();
    readonly GpuProgram pictureProgram = new("picture", GpuProgram.FullTargetVertex, CameraPictureFragment),
        sidesProgram = new("sides", GpuProgram.FullTargetVertex, SidesFragment);
    readonly bool rendersInSoftware = RendersInSoftware;

    /// <summary>The areas that differ from the last frame, and those that are outdated in the kept picture.</summary>
    readonly ChangedAreas changes = new(), staleInKeptPicture = new();

    /// <summary>The areas that are outdated in the window.</summary>
    readonly ChangedAreas staleInWindow = new();

    List<(int Order, CameraPicture Picture)> cameraPictures = [], lastCameraPictures = [];
    ScreenFit lastFit;
    GpuTexture? keptPicture;
    GpuTarget? keptPictureTarget;
    int frames;
    /// <summary>Rises by 1 with each slow frame and falls by 1 with each fast one, but not below 0.</summary>
    int slowness;

    /// <summary>The number of frames since much of the screen last changed.</summary>
    int calmFrames;

    long allocatedAtTidyUp, tidyUpTime;
    bool hasSkippedFrame;

    internal ScreenDrawer()
    {
        SimplifiesMotion = rendersInSoftware;
        if (rendersInSoftware)
        {
            // Software drivers allocate and free megabytes in every call.
            KeepFreedMemory();
            // All shaders are compiled by now, so the memory of the driver's compiler isn't needed any more.
            Gl.ReleaseShaderCompiler();
        }
        Gl.DepthFunc(Lequal);
        Gl.BlendFunc(One, OneMinusSrcAlpha);
    }

    /// <summary>
    /// Whether things are drawn in lower quality while they move. Machines without a graphics card start this way; others switch to it when
    /// their frames take too long.
    /// </summary>
    public bool SimplifiesMotion
    {
        get => modelDrawer.SimplifiesMotion;
        set => modelDrawer.SimplifiesMotion = value;
    }

    /// <summary>Whether frames wait for pictures that take long to draw.</summary>
    public bool WaitsForPictures
    {
        get => interfaceDrawer.Atlas.WaitsForPictures;
        set => interfaceDrawer.Atlas.WaitsForPictures = value;
    }

    /// <inheritdoc cref="InterfaceDrawer.PictureMissed"/>
    public Action<Sprite>? PictureMissed
    {
        get => interfaceDrawer.PictureMissed;
        set => interfaceDrawer.PictureMissed = value;
    }

    /// <summary>
    /// Returns whether this frame can be skipped. If only small things have moved for a while, half the frame rate looks the same and saves
    /// half the work on a machine without a graphics card.
    /// </summary>
    internal bool TrySkipFrame()
    {
        const int minCalmFrames = 60;
        hasSkippedFrame = rendersInSoftware && !hasSkippedFrame && calmFrames > minCalmFrames;
        return hasSkippedFrame;
    }

    /// <summary>
    /// Frees the memory that old pages and pictures have left behind, once the game is at rest. This takes as long as two frames, so it
    /// happens between frames and while little moves.
    /// </summary>
    internal void TidyUp(AudioPlayer audio)
    {
        const int minCalmFrames = 150, restingFrames = 600, minSeconds = 30;
        const long minBytes = 6 << 20, minBytesAtRest = 1 << 20;
        // Normally there has to be much memory to free. At the moment when the game counts as resting, a little is enough.
        bool isMomentOfRest = calmFrames == restingFrames;
        long allocated = GC.GetTotalAllocatedBytes() - allocatedAtTidyUp;
        if (calmFrames < minCalmFrames || allocated < (isMomentOfRest ? minBytesAtRest : minBytes)) return;
        // Pictures that are drawn ahead allocate megabytes in each frame. Without this pause, the game and its music would stutter for minutes.
        if (!isMomentOfRest && Stopwatch.GetElapsedTime(tidyUpTime).TotalSeconds < minSeconds) return;
        modelDrawer.TidyUp();
        FreeKeptPicture();
        interfaceDrawer.Atlas.TidyUp();
        Clay.ReleaseDeferred();
        SkiaSharp.SKGraphics.PurgeAllCaches();
        audio.PlayThrough(static () => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive));
        ReturnFreedMemory();
        allocatedAtTidyUp = GC.GetTotalAllocatedBytes();
        tidyUpTime = Stopwatch.GetTimestamp();
    }

    /// <summary>
    /// Draws what is new in a frame and returns whether the screen has to change. In a game at rest it often doesn't have to, which saves
    /// power.
    /// </summary>
    /// <param name="inFullQuality">Whether to draw moving things in full quality too, however long it takes.</param>
    internal bool Prepare(Host host, in ScreenFit fit, bool inFullQuality = false)
    {
        changes.Clear();
        PrepareInterface(host, fit);
        DrawCameras(host, fit, inFullQuality);
        if (fit != lastFit) changes.Add(WholeWindow(fit));
        lastFit = fit;

        // Small changes leave the screen calm.
        calmFrames = changes.PixelCount > fit.CameraArea.PixelCount / 4 ? 0 : calmFrames + 1;
        staleInKeptPicture.Add(changes);
        staleInWindow.Add(changes);
        return changes.Any;
    }

    void PrepareInterface(Host host, in ScreenFit fit)
    {
        // Covered sprites are collected only now and then, to keep their pictures from being removed as unused.
        const int coveredInterval = 100;
        var scene = host.Service<SceneComponents>();
        // Views normally stay hidden until their pictures are ready. If the frame itself waits for the pictures, no view has to.
        var pendingViews = WaitsForPictures ? null : host.PendingViews;
        frames++;
        painter.Collect(host.Screen, host.WindowUnitsWide, pendingViews, includesCovered: frames % coveredInterval == 0);
        // The particles of interface nodes have been collected already.
        foreach (var particles in scene.Particles)
            foreach (var camera in scene.Cameras)
                if (particles.Node is not RectNode && IsVisible(host, camera) && camera.Sees(particles.Node)) painter.Add(particles, camera);
        interfaceDrawer.Prepare(painter, fit, changes, host.Clock.RealNow);
    }

    void DrawCameras(Host host, in ScreenFit fit, bool inFullQuality)
    {
        bool isMoving = false;
        (lastCameraPictures, cameraPictures) = (cameraPictures, lastCameraPictures);
        cameraPictures.Clear();
        modelDrawer.BeginFrame();
        foreach (var camera in host.Service<SceneComponents>().Cameras)
        {
            if (!IsVisible(host, camera)) continue;
            var cameraPicture = modelDrawer.Draw(host, camera, fit, inFullQuality);
            changes.Add(ToWindow(cameraPicture.ChangedBounds, fit));
            isMoving |= cameraPicture.UnchangedFrames == 0;
            cameraPictures.Add((camera.Order, cameraPicture));
        }
        cameraPictures.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        if (!CollectionsMarshal.AsSpan(cameraPictures).SequenceEqual(CollectionsMarshal.AsSpan(lastCameraPictures))) changes.Add(fit.CameraArea);
        if (isMoving && !SimplifiesMotion) CheckFrameTime(host.Clock.RealDelta);
    }

    static bool IsVisible(Host host, Camera camera) => camera.Node.IsVisible && !host.PendingViews.IsHidden(camera.Node);

    static PixelArea WholeWindow(in ScreenFit fit) => new(0, 0, fit.WindowWidth, fit.WindowHeight);

    /// <summary>Converts a part of a camera's picture to pixels of the window.</summary>
    static PixelArea ToWindow(in PixelArea part, in ScreenFit fit) =>
        part with { Left = fit.CameraArea.Left + part.Left, Bottom = fit.CameraArea.Bottom + part.Bottom };

    /// <summary>Simplifies moving things from now on if many frames have been slow.</summary>
    void CheckFrameTime(float frameSeconds)
    {
        const float slow = 1 / 35f;
        const int maxSlowness = 40;
        slowness = Math.Max(slowness + (frameSeconds > slow ? 1 : -1), 0);
        if (slowness <= maxSlowness) return;
        SimplifiesMotion = true;
        Log.Info("drawing", "Moving things are drawn in lower quality from now on, because frames take too long");
    }

    /// <summary>
    /// Draws the prepared frame into the back buffer where it has changed, and copies only these areas to the window. The buffers needn't be
    /// swapped afterwards.
    /// </summary>
    internal void ShowChanges(in ScreenFit fit, WindowCopier copier)
    {
        Gl.BindFramebuffer(Framebuffer, 0);
        foreach (var part in staleInWindow.Areas) Compose(fit, part.Intersect(WholeWindow(fit)));
        foreach (var part in staleInWindow.Areas) copier.CopyPart(part.Intersect(WholeWindow(fit)));
        staleInWindow.Clear();
    }

    /// <summary>Marks the whole window as outdated, so that the next change redraws all of it.</summary>
    internal void MarkWholeWindowStale(in ScreenFit fit) => staleInWindow.Add(WholeWindow(fit));

    /// <summary>Draws the whole prepared frame into the back buffer, which the caller then shows by swapping the buffers.</summary>
    internal void Show(in ScreenFit fit)
    {
        staleInWindow.Clear();
        if (changes.PixelCount > WholeWindow(fit).PixelCount / 3)
        {
            // If much has changed, drawing everything straight into the back buffer is faster.
            Gl.BindFramebuffer(Framebuffer, 0);
            Compose(fit, WholeWindow(fit));
        }
        else UpdateKeptPicture(fit).CopyTo(target: null, WholeWindow(fit));
    }

    /// <summary>Brings the kept picture up to date and returns it.</summary>
    internal GpuTarget UpdateKeptPicture(in ScreenFit fit)
    {
        if (keptPicture is null || (keptPicture.Width, keptPicture.Height) != (fit.WindowWidth, fit.WindowHeight))
        {
            FreeKeptPicture();
            keptPicture = new(fit.WindowWidth, fit.WindowHeight);
            keptPictureTarget = new GpuTarget(keptPicture.Width, keptPicture.Height).Attach(keptPicture);
            staleInKeptPicture.Add(WholeWindow(fit));
        }
        keptPictureTarget!.Use();
        foreach (var part in staleInKeptPicture.Areas) Compose(fit, part);
        staleInKeptPicture.Clear();
        return keptPictureTarget;
    }

    void FreeKeptPicture()
    {
        keptPicture?.Dispose();
        keptPictureTarget?.Dispose();
        keptPicture = null;
        keptPictureTarget = null;
    }

    /// <summary>Draws a part of the window, with all layers, on the present target.</summary>
    void Compose(in ScreenFit fit, in PixelArea part)
    {
        part.ApplyScissor();
        Gl.ClearColor(0.1f, 0.25f, 0.46f, 1);
        Gl.Clear((uint)ColorBufferBit);
        Gl.Viewport(0, 0, (uint)fit.WindowWidth, (uint)fit.WindowHeight);
        Gl.Enable(Blend);
        // Of an interface layer and a camera with the same order, the interface is in front.
        int layer = 0, camera = 0;
        while (layer < painter.Layers.Count || camera < cameraPictures.Count)
        {
            bool isCameraNext = layer == painter.Layers.Count
                || camera < cameraPictures.Count && cameraPictures[camera].Order <= painter.Layers.Keys[layer];
            if (isCameraNext) Draw(cameraPictures[camera++].Picture, fit, part);
            else interfaceDrawer.Draw(layer++, part);
        }
        DarkenSides(fit, part);
        Gl.Disable(ScissorTest);
    }

    void DarkenSides(in ScreenFit fit, in PixelArea part)
    {
        int right = fit.Left + fit.Width;
        sidesProgram.Use();
        sidesProgram.Set("screen", new(fit.Left, right, 0, 0));
        foreach (var side in (ReadOnlySpan<PixelArea>)[new(0, 0, fit.Left, fit.WindowHeight), new(right, 0, fit.WindowWidth - right, fit.WindowHeight)])
        {
            var visible = side.Intersect(part);
            if (visible.IsEmpty) continue;
            visible.ApplyScissor();
            GpuProgram.DrawFullTarget();
        }
    }

    void Draw(CameraPicture cameraPicture, in ScreenFit fit, in PixelArea part)
    {
        var visible = ToWindow(cameraPicture.ContentBounds, fit).Intersect(part);
        if (visible.IsEmpty) return;
        visible.ApplyScissor();
        var texture = ToWindow(cameraPicture.TextureBounds, fit);
        Gl.Viewport(texture.Left, texture.Bottom, (uint)texture.Width, (uint)texture.Height);
        pictureProgram.Use();
        cameraPicture.Texture.Bind();
        GpuProgram.DrawFullTarget();
        Gl.Viewport(0, 0, (uint)fit.WindowWidth, (uint)fit.WindowHeight);
        part.ApplyScissor();
    }

    public void Dispose()
    {
        interfaceDrawer.Dispose();
        modelDrawer.Dispose();
        pictureProgram.Dispose();
        sidesProgram.Dispose();
        FreeKeptPicture();
    }
}
