using System.Threading.Tasks;

namespace Tumbletray.Game;

/// <summary>The entry points of the game, for use once its <see cref="Host"/> exists.</summary>
public static class GameStart
{
    /// <summary>
    /// Prepares text drawing and the reading of saved records, which takes time but needs no running game. Call it on another thread while
    /// the window opens. Without it, the game only starts more slowly.
    /// </summary>
    public static void WarmUp()
    {
        // Both are slow only at their first use, so the results don't matter here.
        Task.Run(static () => new TextLayout("100%", TextStyles.OnBlue).DrawPicture(pixelsPerUnit: 1));
        JsonUtil.FormatJson<Dictionary<string, string>>("{ \"some\": \"text\" }");
        Type[] types = [.. FeatureList.All.SelectMany(static list => list.GetType().Assembly.GetTypes())];
        Parallel.ForEach(types, static type =>
        {
            if (type.IsAbstract) return;
            for (var baseType = type.BaseType; baseType is not null; baseType = baseType.BaseType)
            {
                bool isModel = baseType.IsGenericType && baseType.GetGenericTypeDefinition() == typeof(BaseModel<,>);
                if (isModel) JsonUtil.Prepare(record: baseType.GenericTypeArguments[1]);
            }
        });
    }

    /// <summary>Starts the game with its loading screen, as players see it.</summary>
    public static void Start()
    {
        // Reads the settings now, because saved records can't be read without them. If they are missing, the game must fail here and not
        // behind the loading screen.
        _ = AppSettings.Instance;
        Host.Current.Audio.Prepare(GameSounds.OfInterface);
        UIManager.Instance.CanvasOf(UILayer.Load).Add(new UILoadView());
        if (Host.Current.IsTester) UITesterPanel.AddOpenButton();
    }

    /// <summary>
    /// Returns the message for a failed start. If the game is already open, the message is in the machine's language, provided that the
    /// texts can be read.
    /// </summary>
    public static string MessageFor(StartException exception)
    {
        const string openAlready = "ID30390";
        string? translated = exception is AlreadyOpenException ? LanguageController.ReadText(openAlready) : null;
        return translated ?? exception.Message;
    }

    /// <summary>The first part of the message after a crash. The path of the log follows.</summary>
    public const string EnglishCrashMessage = "Sorry, the game has crashed. Your progress is saved. This file says what happened:";

    /// <summary>The same in the machine's language, provided that the texts can be read.</summary>
    public static string CrashMessage => LanguageController.ReadText("ID30393") ?? EnglishCrashMessage;

    /// <summary>Starts the game without its loading screen, for picture scenes and benchmarks. Returns a driver for what follows.</summary>
    public static Driver StartWithoutLoadingScreen(Host host)
    {
        var driver = new Driver(host);
        var game = GameController.Instance;
        game.StartUp();
        driver.RunUntil(() => game.loadingMgr._loadingDone);
        game.InitCompelted();
        // Marks today's offer as seen, so that it doesn't cover what the scene shows.
        PlayerHistory.Instance.HasSeenCoinCardToday = true;
        return driver;
    }
}
