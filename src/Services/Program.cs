using System.Threading.Tasks;

namespace Tumbletray.Services;

static class Program
{
    static async Task Main(string[] arguments)
    {
        Journal.TellsAll = true;
        var folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Tumbletray");
        await using var services = await OnlineServices.Start(Settings.Load(Path.Combine(folder, "services.db")));
        Journal.Line($"The services listen at {services.Address}");
        await services.Ended();
    }
}
