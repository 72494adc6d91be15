/*
 * Times two jobs: making the levels from 1 to LevelFiles.LastLevel on several threads that share
 * one generator, and parsing one level file whose bytes a field initialiser reads, so that disk
 * access isn't timed.
 */
using System.Threading.Tasks;
using Tumbletray.Game;
using Tumbletray.Levels;

namespace Tumbletray.Tools;

class LevelGeneratorBenchmark() : Benchmark("levels: make all 24,000", 3)
{
    readonly ObjectCatalogue catalogue = new("content/Assets");

    public override void Run()
    {
        var generator = new LevelGenerator(catalogue);
        // The upper bound of Parallel.For is exclusive, hence the + 1.
        Parallel.For(1, LevelFiles.LastLevel + 1, level => generator.Make(level));
    }
}

class LevelFileBenchmark() : Benchmark("levels: load a file of 500", 30)
{
    readonly byte[] file = File.ReadAllBytes(Path.Combine("content/Assets/Res/Config/JsonCnf", LevelFiles.NameOf(40)));

    public override void Run() => LevelFiles.ReadLevels(file);
}
