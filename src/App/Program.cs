using System.Threading.Tasks;
using Tumbletray.Art;
using Tumbletray.Game;

namespace Tumbletray.App;

static class Program
{
    const string Name = "Tumbletray";

    /// <summary>Adds a button for the tester panel and uses a separate save, so that tests don't touch the player's game.</summary>
    const string TestArgument = "--test";

    /// <summary>Milliseconds until the message that the game is already open closes by itself.</summary>
    const int MessageMilliseconds = 30_000;

    static int Main(string[] arguments)
    {
        try
        {
            SystemSetup.Run();
            RunGame(UserFolders.ForGame(Name), arguments.Contains(TestArgument));
            return 0;
        }
        catch (StartException reason)
        {
            // The running game may cover this message, so it closes by itself. This process has nothing to save.
            if (reason is AlreadyOpenException) Task.Delay(MessageMilliseconds).ContinueWith(static _ => Environment.Exit(1));
            Window.ShowError(Name, GameStart.MessageFor(reason), english: reason.Message);
            return 1;
        }
    }

    static void RunGame(UserFolders folders, bool isTest)
    {
        string folder = isTest ? Path.Combine(folders.Data, "test") : folders.Data;
        Task.Run(GameStart.WarmUp);
        using var book = Log.Target = new(folder);
        DebugLog.Init(isTest);
        AppDomain.CurrentDomain.UnhandledException += (_, crash) =>
        {
            book.Write(LogLevel.Error, "game", "The game has crashed", crash.ExceptionObject as Exception);
            Window.ShowError(Name, $"{GameStart.CrashMessage}\n{book.FilePath}", english: $"{GameStart.EnglishCrashMessage}\n{book.FilePath}");
        };
        using var host = new Host(new() { Store = new(folder), Folders = folders, Audio = new(GameSounds.All), IsTester = isTest });
        host.World.Add(new LocalServices(folder)).Connect();
        using var window = new Window(host, Name);
        GameStart.Start();
        GuildClient.Instance.OnCreat(folder);
        RankingClient.Instance.OnCreat();
        Task.Run(() =>
        {
            var icon = ClayRenderer.Draw(ClayModels.All["duck"], 64, ClaySprites.ThreeQuarter);
            host.MainThread.Post(() => window.SetIcon(icon));
        });
        window.Run();
    }
}
