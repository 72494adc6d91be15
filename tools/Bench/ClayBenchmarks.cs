namespace Tumbletray.Tools;

class PortraitBenchmark() : Benchmark("clay portrait of 256 pixels", 30)
{
    public override void Run() => ClayPortrait.Draw(ClayModels.All["apple"], 256, new(18, -28, 0));
}

class BakeBenchmark() : Benchmark($"clay bake all {ClayModels.All.Count} models", 3)
{
    public override void Run()
    {
        string folder = Directory.CreateTempSubdirectory("clay").FullName;
        ClayMeshCache.Load(folder, ClayModels.All);
        Directory.Delete(folder, recursive: true);
    }
}

class CacheBenchmark() : Benchmark($"clay load all {ClayModels.All.Count} models from the cache")
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("clay");

    public override void Run() => ClayMeshCache.Load(folder.FullName, ClayModels.All);

    public override void Dispose() => folder.Delete(recursive: true);
}
