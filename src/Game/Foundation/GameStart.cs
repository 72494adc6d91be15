using System.Threading.Tasks;

namespace Tumbletray.Game;

/// <summary>Where a game begins once its <see cref="Host"/> stands.</summary>
public static class GameStart
{
    /// <summary>
    /// What takes its time and needs no game yet, for another thread while the window opens. The start is only slower without it.
    /// </summary>
    public static void WarmUp()
    {
        Task.Run(static () => new TextLayout("100%", Lettering.OnBlue).Paint(1));
        JsonUtil.FormatJson<Dictionary<string, string>>("{ \"some\": \"text\" }");
        Type[] types = [.. typeof(GameStart).Assembly.GetTypes(), .. Features.Events?.GetType().Assembly.GetTypes() ?? []];
        Parallel.ForEach(types, static type =>
        {
            if (type.IsAbstract) return;
            for (var model = type.BaseType; model is not null; model = model.BaseType)
                if (model.IsGenericType && model.GetGenericTypeDefinition() == typeof(BaseModel<,>)) JsonUtil.Prepare(model.GenericTypeArguments[1]);
        });
    }

    /// <summary>With the loading screen, as players see it.</summary>
    public static void Begin()
    {
        // Without its settings the game can't read what the player has saved; then it fails here, not behind that screen.
        _ = MVCManager.Instance;
        Host.Current.Audio.Prepare(GameSounds.OfInterface);
        UIManager.Instance.CanvasOf(UILayer.Load).Add(new UILoadView());
        if (VanteoSdkManager.Instance.IsDebug()) UIGMView.AddDoor();
    }

    /// <summary>Why the game can't start, in the language of this machine if the texts are there.</summary>
    public static string Explain(StartException reason)
    {
        if (reason is not OpenAlreadyException) return reason.Message;
        using var host = new Host(new());
        LanguageController.Instance.LoadLanguageConfigs();
        new Driver(host).Frames(2);
        return I18N.GetText("ID30390", reason.Message);
    }

    /// <summary>For picture scenes and benchmarks: all is loaded at once. The driver goes on from there.</summary>
    public static Driver Skip(Host host)
    {
        var (driver, game) = (new Driver(host), GameController.Instance);
        game.StartUp();
        driver.Until(() => game.loadingMgr._loadingDone);
        game.InitCompelted();
        // Today's offer has been seen, so it doesn't lie over what somebody wants to look at.
        CommonModel.Instance.IsUIGoldMonthlyCardView = true;
        return driver;
    }
}
