namespace Tumbletray.Engine;

/// <summary>
/// Keeps the picture of each camera and redraws it when something in it changes. A machine without a good graphics card draws moving things
/// in lower quality. Once everything is still, the full quality follows, strip by strip and one camera after another, so that no frame
/// takes long.
/// </summary>
sealed class ModelDrawer : IDisposable
{
    const int MinUnchangedFrames = 3, StripCount = 8;

    /// <summary>
    /// The full-quality painter is prepared after this many pictures in lower quality, with this many between its steps. The player sees a
    /// loading screen then.
    /// </summary>
    const int WarmUpStart = 20, WarmUpInterval = 4;

    readonly Dictionary<Camera, CameraPicture> pictures = [];
    readonly ScenePainter painter = new();
    readonly SoftwarePainter software = new();

    /// <summary>The picture to which the painter's present shadow map belongs.</summary>
    CameraPicture? shadowMapPicture;

    /// <summary>Whether the full-quality painter has been used yet.</summary>
    bool isWarmedUp;

    int simplifiedPictures;

    /// <summary>Whether a strip has been drawn in this frame.</summary>
    bool hasDrawnStrip;

    public bool SimplifiesMotion { get; set; }

    /// <summary>Called before the first camera of each frame.</summary>
    public void BeginFrame()
    {
        hasDrawnStrip = false;
        painter.BeginFrame();
    }

    /// <summary>Frees the pictures of inactive cameras, unused meshes, and buffers that the next redraw creates again.</summary>
    public void TidyUp()
    {
        painter.TidyUp(includesVisible: SimplifiesMotion);
        shadowMapPicture = null;
        software.TidyUp();
        FreeInactivePictures();
    }

    void FreeInactivePictures()
    {
        foreach (var inactive in pictures.Keys.Where(static camera => !camera.IsLive).ToArray())
            if (pictures.Remove(inactive, out var picture)) picture.Dispose();
    }

    public CameraPicture Draw(Host host, Camera camera, in ScreenFit fit, bool inFullQuality)
    {
        var view = fit.CameraArea;
        var picture = PictureOf(camera, view.Width, view.Height);
        var half = new Vector2(view.Width / fit.PixelsPerUnit, fit.UnitsHigh) / 2;
        var (scale, shift) = (new Vector2(RectNode.UnitsPerWorld * camera.Zoom) / half, camera.Shift / half);
        Collect(new(-Vector2.One, Vector2.One));
        var covered = painter.Scene.Bounds;
        picture.Update(painter.Scene.Instances, new(scale, shift.X, shift.Y), new(covered.Min * scale + shift, covered.Max * scale + shift));
        int strip = picture.FullQualityStrips;
        if (inFullQuality) picture.ChangedBounds = picture.ChangedBounds.Union(picture.ContentBounds);
        else if (SimplifiesMotion && !hasDrawnStrip && !picture.IsEmpty && picture.UnchangedFrames >= MinUnchangedFrames && strip < StripCount)
        {
            hasDrawnStrip = true;
            if (strip == 0 && !painter.LoadSomeModels()) return picture;
            picture.ChangedBounds = picture.ContentBounds.Strip(strip, StripCount);
            picture.FullQualityStrips++;
        }
        if (picture.IsEmpty || picture.ChangedBounds.IsEmpty) return picture;
        if (inFullQuality || picture.UnchangedFrames == 0)
        {
            if (SimplifiesMotion && !inFullQuality)
            {
                var (toPicture, pixelToSpace) = painter.GetTransforms(picture);
                software.Paint(painter.Scene, picture, toPicture, pixelToSpace);
                if (!isWarmedUp) WarmUp(view, ++simplifiedPictures - WarmUpStart);
                return picture;
            }
            CastShadows();
            painter.Paint(picture, picture.ContentBounds);
        }
        else
        {
            if (strip == 0 || shadowMapPicture != picture) CastShadows();
            var part = picture.ChangedBounds;
            var size = new Vector2(view.Width, view.Height) / 2;
            var low = new Vector2(part.Left, part.Bottom) / size - Vector2.One;
            Collect(new(low, low + new Vector2(part.Width, part.Height) / size));
            painter.Paint(picture, part);
        }
        return picture;

        // Areas of the picture go from (-1, -1) to (1, 1). Outlines don't pulse where each new picture is expensive.
        void Collect(in Area part)
        {
            float seconds = SimplifiesMotion ? 0 : (float)host.Clock.RealNow;
            painter.Scene.Collect(host.Service<SceneComponents>(), camera, seconds, new((part.Min - shift) / scale, (part.Max - shift) / scale));
        }

        void CastShadows()
        {
            painter.CastShadows();
            shadowMapPicture = picture;
            isWarmedUp = true;
        }
    }

    /// <summary>
    /// Draws a small sample of each kind of thing, one at a time, so that the driver compiles the shaders for it. Without a graphics card
    /// that takes longer than a frame, and the game would stutter when things first lie still.
    /// </summary>
    void WarmUp(in PixelArea view, int step)
    {
        var part = (ModelSorter.Pass)(step / WarmUpInterval);
        if (step < 0 || step % WarmUpInterval != 0 || !Enum.IsDefined(part)) return;
        using var sample = new CameraPicture(view.Width, view.Height / StripCount);
        painter.Scene.CollectSample(part);
        painter.CastShadows();
        painter.Paint(sample, new(0, 0, sample.Width, sample.Height));
    }

    CameraPicture PictureOf(Camera camera, int width, int height)
    {
        if (pictures.TryGetValue(camera, out var picture) && picture.Width == width && picture.Height == height) return picture;
        picture?.Dispose();
        FreeInactivePictures();
        return pictures[camera] = new(width, height);
    }

    public void Dispose()
    {
        painter.Dispose();
        foreach (var picture in pictures.Values) picture.Dispose();
    }
}
