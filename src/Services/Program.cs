using System.Threading.Tasks;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Services;

static class Program
{
    /// <summary>Passed by a game that starts the services. They then log only warnings, and end when no game is left.</summary>
    const string WhileNeeded = "--while-needed";

    /// <param name="arguments">The data folder of the game that the services belong to. The default is the usual one.</param>
    static async Task Main(string[] arguments)
    {
        bool whileNeeded = arguments.Contains(WhileNeeded);
        Journal.TellsAll = !whileNeeded;
        string folder = arguments.FirstOrDefault(argument => argument != WhileNeeded)
            ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Tumbletray");
        var settings = Settings.Load(folder) with { Patience = whileNeeded ? TimeSpan.FromSeconds(10) : null };
        try
        {
            await using var services = await OnlineServices.Start(settings);
            Journal.Line($"The services listen at {settings.Door!.Desk} and remember in {settings.DataFile}. Ctrl+C ends them.");
            await services.Ended;
        }
        catch (IOException e) when (whileNeeded)
        {
            // Other services were started meanwhile, for example by hand.
            Journal.Line(e.Message);
        }
        catch (Exception e) when (whileNeeded && e is SqliteException or UnauthorizedAccessException)
        {
            // The disk may be full, or the folder may belong to another user. The game tries again.
            Journal.Warning($"{settings.DataFile} can't be used now: {e.Message}");
        }
    }
}
