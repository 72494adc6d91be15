using System.Diagnostics;

namespace Tumbletray.Tools;

/// <summary>
/// Base class of all benchmarks, which are found automatically. The first word of a benchmark's name is its group. Only <see cref="Run"/>
/// is measured, not the constructor, nor <see cref="Prepare"/>, which is called before each round.
/// </summary>
abstract class Benchmark(string name, int rounds = 9) : IDisposable
{
    public string Name { get; } = name;
    public int Rounds { get; } = rounds;
    public virtual void Prepare() { }
    public abstract void Run();
    public virtual void Dispose() { }
}

/// <summary>
/// Prints the median time of all benchmarks whose names start with one of the given words: <c>dotnet run --project tools/Bench -- clay</c>.
/// Instead, the word "score" logs how fast this machine draws, and "openings" prints the longest frame of everything that opens.
/// </summary>
static class Program
{
    static void Main(string[] wanted)
    {
        Log.Target.Threshold = LogLevel.Error;
        if (wanted is [HallArrivalBenchmark.ChildArgument])
        {
            HallArrivalBenchmark.GoToHall();
            return;
        }
        if (wanted is ["score"])
        {
            DrawingScore.Log();
            return;
        }
        if (wanted is ["openings"])
        {
            Openings.Print(720, 1440);
            return;
        }
        Console.WriteLine($"{"median ms",10} {"slowest",10} {"all cores",10} {"garbage kB",10} {"kept kB",10}");
        foreach (var type in typeof(Program).Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsSubclassOf(typeof(Benchmark))))
        {
            using var benchmark = (Benchmark)Activator.CreateInstance(type)!;
            if (wanted.Length > 0 && !wanted.Any(benchmark.Name.StartsWith)) continue;

            // Some rounds to warm up, until the JIT compiler has optimised the code.
            for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < 1;)
            {
                benchmark.Prepare();
                benchmark.Run();
            }
            double[] times = new double[benchmark.Rounds];
            double work = 0;
            long garbage = 0, kept = GC.GetTotalMemory(forceFullCollection: true);
            for (int i = 0; i < times.Length; i++)
            {
                benchmark.Prepare();
                long before = GC.GetAllocatedBytesForCurrentThread();
                var busy = Environment.CpuUsage.TotalTime;
                long start = Stopwatch.GetTimestamp();
                benchmark.Run();
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                work += (Environment.CpuUsage.TotalTime - busy).TotalMilliseconds / times.Length;
                garbage += GC.GetAllocatedBytesForCurrentThread() - before;
            }
            kept = GC.GetTotalMemory(forceFullCollection: true) - kept;
            Array.Sort(times);
            float Kilobytes(long bytes) => bytes / 1024f / times.Length;
            Console.WriteLine($"{times[times.Length / 2],10:0.00} {times[^1],10:0.00} {work,10:0.00} "
                + $"{Kilobytes(garbage),10:0.0} {Kilobytes(kept),10:0.0}  {benchmark.Name}");
        }
    }
}
