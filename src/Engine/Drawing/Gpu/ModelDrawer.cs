namespace Tumbletray.Engine;

/// <summary>
/// Keeps the picture of each camera and redraws it when something in it changes. A machine without a good graphics card draws moving things
/// in lower quality. Once everything is still, the full quality follows, strip by strip and one camera after another, so that no frame
/// takes long.
/// </summary>
sealed class ModelDrawer : IDisposable
{
    const int StillFrames = 3, Strips = 8;

    /// <summary>
    /// The full-quality painter is prepared after this many pictures in lower quality, with this many between its steps. The player sees a
    /// loading screen then.
    /// </summary>
    const int ReadyFrom = 20, ReadyEach = 4;

    readonly Dictionary<Camera, CameraPicture> pictures = [];
    readonly ScenePainter painter = new();
    readonly SoftwarePainter software = new();

    /// <summary>The picture to which the painter's present shadow map belongs.</summary>
    CameraPicture? shadowed;

    /// <summary>Whether the full-quality painter has been used yet.</summary>
    bool hasPainted;

    int roughPictures;

    /// <summary>Whether a strip has been drawn in this frame.</summary>
    bool hasStrip;

    public bool MovesRoughly { get; set; }

    /// <summary>Called before the first camera of each frame.</summary>
    public void Begin()
    {
        hasStrip = false;
        painter.BeginFrame();
    }

    /// <summary>Frees the pictures of inactive cameras, unused meshes, and buffers that the next redraw creates again.</summary>
    public void TidyUp()
    {
        painter.TidyUp(all: MovesRoughly);
        shadowed = null;
        software.TidyUp();
        ForgetGone();
    }

    void ForgetGone()
    {
        foreach (var gone in pictures.Keys.Where(static camera => !camera.IsLive).ToArray())
            if (pictures.Remove(gone, out var old)) old.Dispose();
    }

    public CameraPicture Draw(Host host, Camera camera, in ScreenFit fit, bool carefully)
    {
        var seen = fit.Seen;
        var picture = PictureOf(camera, seen.Width, seen.Height);
        var half = new Vector2(seen.Width / fit.PixelsPerUnit, fit.UnitsHigh) / 2;
        var (scale, shift) = (new Vector2(RectNode.UnitsPerWorld * camera.Zoom) / half, camera.Shift / half);
        Collect(new(-Vector2.One, Vector2.One));
        var covered = painter.Scene.Covered;
        picture.Update(painter.Scene.Copies, new(scale, shift.X, shift.Y), new(covered.Min * scale + shift, covered.Max * scale + shift));
        int strip = picture.CarefulStrips;
        if (carefully) picture.Fresh = picture.Fresh.With(picture.Drawn);
        else if (MovesRoughly && !hasStrip && !picture.IsEmpty && picture.StillFrames >= StillFrames && strip < Strips)
        {
            hasStrip = true;
            if (strip == 0 && !painter.GetReady()) return picture;
            picture.Fresh = picture.Drawn.Strip(strip, Strips);
            picture.CarefulStrips++;
        }
        if (picture.IsEmpty || picture.Fresh.IsEmpty) return picture;
        if (carefully || picture.StillFrames == 0)
        {
            if (MovesRoughly && !carefully)
            {
                var (toPicture, pixelToSpace) = painter.Place(picture);
                software.Paint(painter.Scene, picture, toPicture, pixelToSpace);
                if (!hasPainted) GetReady(seen, ++roughPictures - ReadyFrom);
                return picture;
            }
            CastShadows();
            painter.Paint(picture, picture.Drawn);
        }
        else
        {
            if (strip == 0 || shadowed != picture) CastShadows();
            var part = picture.Fresh;
            var size = new Vector2(seen.Width, seen.Height) / 2;
            var low = new Vector2(part.Left, part.Bottom) / size - Vector2.One;
            Collect(new(low, low + new Vector2(part.Width, part.Height) / size));
            painter.Paint(picture, part);
        }
        return picture;

        // Areas of the picture go from (-1, -1) to (1, 1). Outlines don't pulse where each new picture is expensive.
        void Collect(in Area part)
        {
            float seconds = MovesRoughly ? 0 : (float)host.Clock.RealNow;
            painter.Scene.Collect(host.Service<Stage>(), camera, seconds, new((part.Min - shift) / scale, (part.Max - shift) / scale));
        }

        void CastShadows()
        {
            painter.CastShadows();
            (shadowed, hasPainted) = (picture, true);
        }
    }

    /// <summary>
    /// Draws a small sample of each kind of thing, one at a time, so that the driver compiles the shaders for it. Without a graphics card
    /// that takes longer than a frame, and the game would stutter when things first lie still.
    /// </summary>
    void GetReady(in PixelArea seen, int step)
    {
        var part = (ModelSorter.Part)(step / ReadyEach);
        if (step < 0 || step % ReadyEach != 0 || !Enum.IsDefined(part)) return;
        using var sample = new CameraPicture(seen.Width, seen.Height / Strips);
        painter.Scene.CollectSample(part);
        painter.CastShadows();
        painter.Paint(sample, new(0, 0, sample.Width, sample.Height));
    }

    CameraPicture PictureOf(Camera camera, int width, int height)
    {
        if (pictures.TryGetValue(camera, out var picture) && picture.Width == width && picture.Height == height) return picture;
        picture?.Dispose();
        ForgetGone();
        return pictures[camera] = new(width, height);
    }

    public void Dispose()
    {
        painter.Dispose();
        foreach (var picture in pictures.Values) picture.Dispose();
    }
}
