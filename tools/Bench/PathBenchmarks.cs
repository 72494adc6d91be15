using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>Measures how long it takes to open the path of a race, until its first frame is ready to be drawn.</summary>
abstract class PathBenchmark(string name) : ViewBenchmark(name)
{
    public override void Prepare()
    {
        StartUp();
        IRaceRecord race = LavaAdvModel.Instance.Data;
        race.DropoutCounts = [27, 13, 18, 9, 10, 6, 7];
        race.MakeFaces(13);
        race.Step = 3;
        race.SeenStep = 2;
        LavaAdvModel.Instance.MarkTutorialAsSeen();
    }
}

class RaceBenchmark() : PathBenchmark("open a race with its racers for the first time")
{
    public override void Run()
    {
        UILavaAdvView.OnShow();
        RunFrame();
    }
}

class RaceJoinBenchmark() : PathBenchmark("gather a hundred racers")
{
    public override void Run()
    {
        UILavaJoinView.OnShow();
        RunFrame();
    }
}

class SeedBenchmark() : PathBenchmark("open the seed's path for the first time")
{
    public override void Run()
    {
        UISeedView.OnShow();
        RunFrame();
    }
}
