/*
 * Times clay drawing without a window, and the making and loading of the models' meshes through a
 * cache folder.
 */
namespace Tumbletray.Tools;

class PortraitBenchmark() : Benchmark("clay portrait of 256 pixels", 30)
{
    public override void Run() => ClayRenderer.Draw(ClayModels.All["apple"], 256, new(18, -28, 0));
}

class LandscapeBenchmark() : Benchmark("clay landscape of 60 things", 3)
{
    /// <summary>
    /// Things stand in ten columns from x -9 to 9 and six rows from z 2 back to -8.
    /// </summary>
    readonly ClayVista vista = new(eye: new(0, 8, 12), target: default, focalLength: 900)
    {
        Objects = static () => ClayIcons.All.Values.Take(60).Select(static (clay, i) => new VistaObject(clay, new(i % 10 * 2 - 9, 0.9f, 2 - i / 10 * 2))),
        Ground = Clay.Solid(0x7CB850, static p => p.Y), Sky = static _ => 0x86CCFF,
    };

    public override void Run() => vista.Draw(new(1080, 2160), 0.5f);
}

class BakeBenchmark() : Benchmark($"clay bake all {ClayModels.All.Count} models", 3)
{
    public override void Run()
    {
        // A new, empty folder in each round leaves no cached mesh to load.
        string folder = Directory.CreateTempSubdirectory("clay").FullName;
        ClayMeshCache.Load(folder, ClayModels.All);
        Directory.Delete(folder, recursive: true);
    }
}

class CacheBenchmark() : Benchmark($"clay load all {ClayModels.All.Count} models from the cache")
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("clay");

    /// <summary>
    /// The folder starts empty, so the first call fills it and later calls find the meshes there.
    /// </summary>
    public override void Run() => ClayMeshCache.Load(folder.FullName, ClayModels.All);

    public override void Dispose() => folder.Delete(recursive: true);
}
