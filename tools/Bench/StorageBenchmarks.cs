namespace Tumbletray.Tools;

/// <summary>
/// Measures what saving adds to a frame. The first record has 300 kB, the others have 2 kB each, and all of them change completely.
/// </summary>
abstract class CommitBenchmark(int records) : Benchmark($"storage: commit of {records} records", 300)
{
    static readonly PreferenceStore store = new(Path.Combine(Path.GetTempPath(), "tumbletray-bench"));
    readonly string[][] versions = [Texts(records, 1), Texts(records, 2)];
    int round;

    public override void Run()
    {
        string[] texts = versions[round++ % versions.Length];
        for (int i = 0; i < texts.Length; i++) store.SetString($"record {i}", texts[i]);
        store.Commit();
    }

    static string[] Texts(int count, int seed)
    {
        var random = new Random(seed);
        return [.. Enumerable.Range(0, count).Select(i => random.GetString("abcdefghijklmnopqrstuvwxyz234567", i == 0 ? 300_000 : 2_000))];
    }
}

class SmallCommitBenchmark() : CommitBenchmark(1);

class CommonCommitBenchmark() : CommitBenchmark(10);

class FullCommitBenchmark() : CommitBenchmark(60);
