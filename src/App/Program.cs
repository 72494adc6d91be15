namespace Tumbletray.App;

static class Program
{
    static void Main()
    {
    }
}
