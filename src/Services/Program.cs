using System.Threading.Tasks;

namespace Tumbletray.Services;

static class Program
{
    /// <summary>Given to whoever is started by a game: say little, and end when no game is left.</summary>
    const string WhileNeeded = "--while-needed";

    /// <param name="arguments">The folder for the state; without one it is where the game keeps its own.</param>
    static async Task Main(string[] arguments)
    {
        bool whileNeeded = arguments.Contains(WhileNeeded);
        Journal.TellsAll = !whileNeeded;
        string folder = arguments.FirstOrDefault(argument => argument != WhileNeeded)
            ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Tumbletray");
        var settings = Settings.Load(Path.Combine(folder, "services.db")) with { Patience = whileNeeded ? TimeSpan.FromSeconds(10) : null };
        try
        {
            await using var services = await OnlineServices.Start(settings);
            Journal.Line($"The services listen at {services.Address} and remember in {settings.DataFile}. Ctrl+C ends them.");
            await services.Ended;
        }
        catch (IOException e) when (whileNeeded)
        {
            // Two games have started at once, and the other one's services were quicker.
            Journal.Line(e.Message);
        }
    }
}
