using System.Threading.Tasks;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Services;

static class Program
{
    /// <summary>Passed by a game that starts the services. They then log only warnings, and end when no game is left.</summary>
    const string WhileNeededArgument = "--while-needed";

    /// <param name="arguments">The data folder of the game that the services belong to. The default is the one that <c>./play</c> uses.</param>
    static async Task Main(string[] arguments)
    {
        bool endsWhenIdle = arguments.Contains(WhileNeededArgument);
        ServiceLog.IsVerbose = !endsWhenIdle;
        string folder = arguments.FirstOrDefault(argument => argument != WhileNeededArgument)
            ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Tumbletray");
        var settings = Settings.Load(folder) with { IdleTimeout = endsWhenIdle ? TimeSpan.FromSeconds(10) : null };
        try
        {
            await using var services = await OnlineServices.Start(settings);
            ServiceLog.Info($"The services listen at {settings.LocalSockets!.RequestSocket} and store their data in {settings.DataFile}. Ctrl+C ends them.");
            await services.Ended;
        }
        catch (IOException e) when (endsWhenIdle)
        {
            // Other services were started meanwhile, for example by hand.
            ServiceLog.Info(e.Message);
        }
        catch (Exception e) when (endsWhenIdle && e is (SqliteException or UnauthorizedAccessException))
        {
            // The disk may be full, or the folder may belong to another user. The game tries again.
            ServiceLog.Warning($"{settings.DataFile} can't be used now: {e.Message}");
        }
    }
}
