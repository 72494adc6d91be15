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
    /// When the warm-up of the full-quality painter starts, and the interval between its steps, both counted in pictures drawn in lower
    /// quality. The player sees a loading screen then.
    /// </summary>
    const int WarmUpStart = 20, WarmUpInterval = 4;

    readonly Dictionary<Camera, CameraPicture> pictures = [];
    readonly ScenePainter painter = new();
    readonly SoftwarePainter softwarePainter = new();

    /// <summary>The picture to which the painter's present shadow map belongs.</summary>
    CameraPicture? shadowMapPicture;

    /// <summary>Whether the full-quality painter has been used yet.</summary>
    bool isWarmedUp;

    int simplifiedPictureCount;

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
        // Where motion is simplified, the painter draws a picture only once, when it has come to rest. So even visible meshes can go.
        painter.TidyUp(includesVisible: SimplifiesMotion);
        shadowMapPicture = null;
        softwarePainter.TidyUp();
        FreeInactivePictures();
    }

    void FreeInactivePictures()
    {
        foreach (var inactive in pictures.Keys.Where(static camera => !camera.IsLive).ToArray())
            if (pictures.Remove(inactive, out var picture)) picture.Dispose();
    }

    /// <summary>Returns the picture of a camera and redraws it where it has changed.</summary>
    public CameraPicture Draw(Host host, Camera camera, in ScreenFit fit, bool inFullQuality)
    {
        var picture = PictureOf(camera, fit.CameraArea.Width, fit.CameraArea.Height);
        var halfUnits = new Vector2(picture.Width / fit.PixelsPerUnit, fit.UnitsHigh) / 2;
        Vector2 scale = new Vector2(RectNode.UnitsPerWorld * camera.Zoom) / halfUnits, shift = camera.Shift / halfUnits;
        var wholePicture = new Area(-Vector2.One, Vector2.One);
        Collect(wholePicture);
        var bounds = painter.Scene.Bounds;
        picture.Update(painter.Scene.Instances, new(scale, shift.X, shift.Y), new(bounds.Min * scale + shift, bounds.Max * scale + shift));
        if (picture.IsEmpty) return picture;

        if (inFullQuality)
        {
            picture.ChangedBounds = picture.ChangedBounds.Union(picture.ContentBounds);
            DrawWhole(picture);
        }
        else if (picture.UnchangedFrames == 0)
        {
            if (SimplifiesMotion) DrawSimplified(picture);
            else DrawWhole(picture);
        }
        else if (SimplifiesMotion && !hasDrawnStrip && picture.UnchangedFrames >= MinUnchangedFrames && picture.FullQualityStrips < StripCount)
        {
            hasDrawnStrip = true;
            DrawNextStrip();
        }
        return picture;

        // Areas of the picture go from (-1, -1) to (1, 1).
        void Collect(in Area part)
        {
            // The time makes outlines pulse. Where motion is simplified it stands still, because each new picture is expensive.
            float time = SimplifiesMotion ? 0 : (float)host.Clock.RealNow;
            painter.Scene.Collect(host.Service<SceneComponents>(), camera, time, new((part.Min - shift) / scale, (part.Max - shift) / scale));
        }

        void DrawNextStrip()
        {
            int strip = picture.FullQualityStrips;
            // The first strip waits until all models are loaded, which can take several frames.
            if (strip == 0 && !painter.LoadSomeModels()) return;
            picture.FullQualityStrips++;
            var part = picture.ContentBounds.Strip(strip, StripCount);
            picture.ChangedBounds = part;
            if (part.IsEmpty) return;
            if (strip == 0 || shadowMapPicture != picture) DrawShadowMap(picture);
            var halfPixels = new Vector2(picture.Width, picture.Height) / 2;
            Collect(new(new Vector2(part.Left, part.Bottom) / halfPixels - Vector2.One, new Vector2(part.Right, part.Top) / halfPixels - Vector2.One));
            painter.Paint(picture, part);
        }
    }

    void DrawWhole(CameraPicture picture)
    {
        DrawShadowMap(picture);
        painter.Paint(picture, picture.ContentBounds);
    }

    void DrawSimplified(CameraPicture picture)
    {
        var (toPicture, pixelToCamera) = painter.GetTransforms(picture);
        softwarePainter.Paint(painter.Scene, picture, toPicture, pixelToCamera);
        simplifiedPictureCount++;
        if (!isWarmedUp) WarmUp(picture, simplifiedPictureCount - WarmUpStart);
    }

    void DrawShadowMap(CameraPicture picture)
    {
        painter.DrawShadowMap();
        shadowMapPicture = picture;
        isWarmedUp = true;
    }

    /// <summary>
    /// Draws a small sample of each kind of thing, one at a time, so that the driver compiles the shaders for it. Without a graphics card
    /// that takes longer than a frame, and the game would stutter when things first lie still.
    /// </summary>
    void WarmUp(CameraPicture picture, int picturesSinceStart)
    {
        var pass = (ModelSorter.Pass)(picturesSinceStart / WarmUpInterval);
        if (picturesSinceStart < 0 || picturesSinceStart % WarmUpInterval != 0 || !Enum.IsDefined(pass)) return;
        using var sample = new CameraPicture(picture.Width, picture.Height / StripCount);
        painter.Scene.CollectSample(pass);
        // Not this class's own method, which would end the warm-up.
        painter.DrawShadowMap();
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
