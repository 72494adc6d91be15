namespace Tumbletray.Tools;

class PortraitBenchmark() : Benchmark("clay portrait of 256 pixels", 30)
{
    public override void Run() => ClayPortrait.Draw(ClayModels.All["apple"], 256, new(18, -28, 0));
}
