namespace Tumbletray.Game;

/// <summary>
/// Prepares what the player will see next while something else is on the screen. First come the home, the hall's pictures and the views
/// that open first. All other pictures are drawn when the machine is idle. Headless play needs no pictures, so nothing is prepared.
/// </summary>
sealed class HallPreloader(UIHallView hall) : RectNode
{
    /// <summary>The first level has the machine for itself. Preparation begins with the second one.</summary>
    const int FirstLevelWithPreloading = 2;

    /// <summary>After this many seconds without input the player may be away. Then other programs can use the idle machine.</summary>
    const double MaxIdleSeconds = 20;

    /// <summary>Stays false in headless play.</summary>
    bool isDrawn;

    protected override void OnDraw(Painter painter) => isDrawn = true;

    protected override void OnStart() => Run(Preload());

    IEnumerator<Wait> Preload()
    {
        yield return Wait.Until(() => isDrawn && UserModel.Instance.CurLevel >= FirstLevelWithPreloading);
        hall.Scenery.Preload();
        var game = Host.Current;
        BackgroundWork.Start(Things.GetDrawingTasks(game.PixelsPerUnit, game.WindowUnitsWide), canRun: IsPlayerActive);
        Func<IEnumerable<Sprite>>[] batches =
        [
            PicturesOfBoosters,
            () => PicturesOf(hall),
            PicturesOf<UIBeforeLevel>,
            PicturesOf<UIQuestionView>,
            .. hall.PageGetters.Select(static page => new Func<IEnumerable<Sprite>>(() => PicturesOf(page()))),
            .. Participants.All<IPreparedPictures>().Select(static feature => new Func<IEnumerable<Sprite>>(feature.PicturesToPrepare)),
            PlayerPicture.AllPictures,
        ];
        foreach (var sprites in batches)
        {
            yield return Wait.Real(1);
            yield return Wait.Until(() => !hall.Scenery.IsLoading);
            var pictures = Add(new SpritePreloader([.. sprites().Select(sprite => sprite.ForWindow(game.WindowUnitsWide))]));
            // The pictures are requested when they are first drawn.
            yield return Wait.Real(0.2f);
            yield return Wait.Until(() => pictures.IsReady);
            pictures.Destroy();
        }
        Destroy();

        bool IsPlayerActive() => game.Clock.RealNow - game.Input.LastInputTime < MaxIdleSeconds;
    }

    /// <summary>Returns the pictures of the boosters. Locks still hide those that the next levels unlock.</summary>
    static IEnumerable<Sprite> PicturesOfBoosters() => UILevel.Instance is { } level ? PicturesOf(level.Boosters) : [];

    /// <summary>Returns the pictures of a view, and creates it if necessary.</summary>
    public static IEnumerable<Sprite> PicturesOf<T>() where T : UIPanel, new()
    {
        UIManager.Instance.LoadView<T>();
        return UIManager.Instance.GetView<T>() is { } view ? PicturesOf(view) : [];
    }

    static IEnumerable<Sprite> PicturesOf(Node view) => view.Descendants<Image>().Select(static image => image.Sprite).OfType<Sprite>().Distinct();
}
