namespace Tumbletray.App;

static class Program
{
    static void Main()
    {
        using var host = new Host(new());
        using var window = new Window(host, "Tumbletray");
        window.Run();
    }
}
