namespace Tumbletray.Game;

/// <summary>Brings a fresh game to a level, for the pictures of the views around it.</summary>
static class ScreenPictures
{
    /// <param name="show">Called when the level can be played.</param>
    public static void Play(int level, Action? show = null) => Start(level, () =>
    {
        LevelGameContoller.Instance.Init();
        if (show is not null) GameController.Instance.Run(When(() => LevelGameContoller.Instance.IsCanClick, show));
    });

    /// <summary>Without the level itself, which takes long to draw.</summary>
    public static void Start(int level, Action show)
    {
        var game = GameController.Instance;
        game.InitLoad(game.Init);
        game.LoadConfigs();
        game.Run(game.InitModel());
        game.Run(When(() => game.loadingMgr._loadingDone, () =>
        {
            game.InitCompelted();
            UserModel.Instance.SetLevel(level, show);
        }));
    }

    static IEnumerator<Wait> When(Func<bool> condition, Action then)
    {
        yield return Wait.Until(condition);
        then();
    }
}
