using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>
/// Measures whole frames of a picture scene in a window of 540 × 1080 pixels. It uses a virtual display if there is no real one.
/// </summary>
abstract class FrameBenchmark(string name, string scene = "heap", int rounds = 60) : Benchmark(name, rounds)
{
    Host? host;
    Window? window;

    protected Host Host => host ??= new(new());

    protected void RunFrame()
    {
        if (window is null)
        {
            VirtualDisplay.StartIfNeeded();
            window = new(Host, "Bench", (540, 1080));
            PictureSceneAttribute.FindAll(typeof(ClayModels).Assembly, typeof(UIPanel).Assembly, typeof(GameFeatures).Assembly, typeof(EventFeatures).Assembly)[scene](Host);
        }
        window.RunFrame(1 / 60f);
    }

    public override void Dispose()
    {
        window?.Dispose();
        host?.Dispose();
    }
}

class FallingFrameBenchmark() : FrameBenchmark("drawing: a frame of 150 falling things")
{
    int frame;

    public override void Run()
    {
        RunFrame();
        if (++frame % 60 != 0) return;
        foreach (var body in Host.Physics.Bodies)
            if (!body.IsKinematic) body.Node.WorldPosition += new Vector3(0, 3, 0);
    }
}

class RestingFrameBenchmark() : FrameBenchmark("drawing: a frame of 150 things at rest")
{
    const int FramesUntilRefined = 12;

    int sleepingFrames;

    public override void Run()
    {
        do
        {
            RunFrame();
            sleepingFrames = Host.Physics.AllAsleep ? sleepingFrames + 1 : 0;
        }
        while (sleepingFrames < FramesUntilRefined);
    }
}

/// <summary>A hall full of buttons for events and offers, with a furnished home and the cat in it.</summary>
class HallFrameBenchmark() : FrameBenchmark("drawing: a frame of the hall with sixteen events", "hall-events", 300)
{
    public override void Run() => RunFrame();
}

/// <summary>Two homes stand for all of them. The lighthouse has the most objects in its sky.</summary>
abstract class HomeFrameBenchmark(string home) : FrameBenchmark($"drawing: a frame of the finished {home}", $"home-{home}")
{
    /// <summary>The number of frames until the clouds have stopped.</summary>
    const int FramesUntilSettled = 1000;

    bool isSettled;

    public override void Prepare()
    {
        for (int i = 0; !isSettled && i < FramesUntilSettled; i++) RunFrame();
        isSettled = true;
    }

    public override void Run() => RunFrame();
}

class KitchenFrameBenchmark() : HomeFrameBenchmark("kitchen");

class LighthouseFrameBenchmark() : HomeFrameBenchmark("lighthouse");

class HomeBenchmark() : GameBenchmark("homes: the first picture of a kitchen that was seen before")
{
    public override void Run()
    {
        Home? home = null;
        ResManager.Instance.Load<Home>("Assets/ResCDN/HousePrefab/Area1/Area_2.prefab", loaded => home = loaded);
        while (home is null) Host.RunFrame(0.016f);
    }
}

/// <summary>Logs how fast this machine draws, independent of any scene of the game.</summary>
static class DrawingScore
{
    public static void Log()
    {
        Engine.Log.Target.Threshold = LogLevel.Info;
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "Score", (540, 1080));
        using var test = new PerformanceTest(Things.ModelOf("robot")!);
        do window.RunFrame(1 / 60f);
        while (test.Measure());
    }
}

/// <summary>Measures frames of the toy clinic while a patient is being brushed.</summary>
class PatientFrameBenchmark() : FrameBenchmark("drawing: a frame of a patient", "clinic", 300)
{
    /// <summary>The number of frames until all pictures are ready.</summary>
    const int FramesUntilReady = 300;

    int frame;

    /// <summary>Waits until all pictures are ready, then brushes the patient.</summary>
    public override void Prepare()
    {
        for (; frame < FramesUntilReady; frame++) RunFrame();
        if (frame == FramesUntilReady) Host.Input.Press(Vector2.Zero);
        frame++;
        Host.Input.Move(new(frame % 40 * 5, 0));
    }

    public override void Run() => RunFrame();
}
