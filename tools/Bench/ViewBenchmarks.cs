using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>How long a player waits for the largest view there is, until its first frame is ready to be drawn.</summary>
abstract class ViewBenchmark(string name) : Benchmark($"views: {name}", 19)
{
    Host? host;

    protected void StartUp()
    {
        host?.Dispose();
        host = new(new());
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(12);
        host.Frame(0.016f);
    }

    public override void Run()
    {
        UIHallView.OnShow();
        host!.Frame(0.016f);
    }

    public override void Dispose() => host?.Dispose();
}

class FirstViewBenchmark() : ViewBenchmark("open the hall for the first time")
{
    public override void Prepare() => StartUp();
}

class LaterViewBenchmark : ViewBenchmark
{
    public LaterViewBenchmark() : base("open the hall again") => StartUp();

    public override void Prepare() => UIHallView.OnClose();
}
