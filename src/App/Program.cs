using System.Threading.Tasks;
using Tumbletray.Art;
using Tumbletray.Game;

namespace Tumbletray.App;

static class Program
{
    const string Name = "Tumbletray";

    static int Main()
    {
        try
        {
            Play(UserFolders.Of(Name));
            return 0;
        }
        catch (StartException reason)
        {
            Window.Apologise(Name, GameStart.Explain(reason));
            return 1;
        }
    }

    static void Play(UserFolders folders)
    {
        Task.Run(GameStart.WarmUp);
        using var book = Log.Book = new(folders.Data);
#if !DEBUG
        DebugLog.Init(isDebug: false);
#endif
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => book.Write(LogLevel.Error, "game", "The game has crashed", crash.ExceptionObject as Exception);
        using var host = new Host(new() { Store = new(folders.Data), Audio = new(GameSounds.All) });
        using var window = new Window(host, Name);
        host.World.Add(new LocalServices(folders.Data));
        GameStart.Begin();
        QZGuildAgentMgr.Instance.OnCreat(folders.Data);
        Task.Run(() =>
        {
            var icon = ClayPortrait.Draw(ClayModels.All["duck"], 64, Portraits.ThreeQuarter);
            host.MainThread.Post(() => window.SetIcon(icon));
        });
        window.Run();
    }
}
