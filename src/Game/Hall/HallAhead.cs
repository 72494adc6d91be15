namespace Tumbletray.Game;

/// <summary>
/// Prepares what the player will see next while something else is on the screen. First come the home, the hall's pictures and the views
/// that open first. All other pictures are drawn when the machine is idle. Headless play needs no pictures, so nothing is prepared.
/// </summary>
sealed class HallAhead(UIHallView hall) : RectNode
{
    /// <summary>The first level has the machine for itself. Preparation begins with the second one.</summary>
    const int FromLevel = 2;

    /// <summary>After this many seconds without input the player may be away. Then other programs can use the idle machine.</summary>
    const double Present = 20;

    bool isSeen;

    protected override void OnDraw(Painter painter) => isSeen = true;

    protected override void OnStart() => Run(Ready());

    IEnumerator<Wait> Ready()
    {
        yield return Wait.Until(() => isSeen && UserModel.Instance.CurLevel >= FromLevel);
        hall.Scenery.Fetch();
        var game = Host.Current;
        SpareTime.Use(Things.DrawAll(game.PixelsPerUnit, game.WindowWidth), () => game.Clock.RealNow - game.Input.LastUsed < Present);
        Func<IEnumerable<Sprite>>[] soon =
        [
            Boosters,
            () => PicturesOf(hall),
            PicturesOf<UILevelEnterPro>,
            PicturesOf<UIQuestionView>,
            .. hall.Pages.Select(static page => new Func<IEnumerable<Sprite>>(() => PicturesOf(page()))),
            PicturesOf<UISignView>,
            FrameCom.All,
            TeamCom.OfTheBest,
        ];
        foreach (var sprites in soon)
        {
            yield return Wait.Real(1);
            yield return Wait.Until(() => !hall.Scenery.IsComing);
            var pictures = Add(new DrawnAhead([.. sprites().Select(sprite => sprite.SeenIn(game.WindowWidth))]));
            // The pictures are requested when they are first drawn.
            yield return Wait.Real(0.2f);
            yield return Wait.Until(() => pictures.IsReady);
            pictures.Destroy();
        }
        Destroy();
    }

    /// <summary>Returns the pictures of the boosters. Locks still hide those that the next levels unlock.</summary>
    static IEnumerable<Sprite> Boosters() => UILevel.Instance is { } level ? PicturesOf(level.Boosters) : [];

    static IEnumerable<Sprite> PicturesOf<T>() where T : UIPanel, new()
    {
        UIManager.Instance.LoadView<T>();
        return UIManager.Instance.GetUIPanle<T>() is { } view ? PicturesOf(view) : [];
    }

    static IEnumerable<Sprite> PicturesOf(Node view) => view.GetBelow<Image>().Select(static image => image.Sprite).OfType<Sprite>().Distinct();
}
