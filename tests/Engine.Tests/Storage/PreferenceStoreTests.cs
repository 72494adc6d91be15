using System.Reflection;
using System.Threading;
using System.Threading.Tasks;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Engine.Tests;

public sealed class PreferenceStoreTests : IDisposable
{
    readonly ScratchFolder folder = new();
    readonly List<LogLine> log = [];

    public PreferenceStoreTests()
    {
        Log.Target = new LogBook(usesConsole: false);
        Log.Target.LineWritten += log.Add;
    }

    string FilePath => folder["preferences.db"];

    public void Dispose() => folder.Dispose();

    [Fact]
    public void EntriesReturnAfterARestart()
    {
        using (var store = new PreferenceStore(folder.Path))
        {
            store.SetString("text", "Räume 房间 🧸\0end");
            store.SetString("empty", "");
            store.SetInt("least", int.MinValue);
            store.SetInt("was a number", 1);
            store.SetString("gone", "x");
            int evaluations = 0;
            for (int i = 0; i < 5; i++) store.SetString("evaluated at the commit", () => $"{++evaluations}");
            store.Commit();
            store.SetString("was a number", "text now");
            store.Delete("gone");
        }

        using var again = new PreferenceStore(folder.Path);
        Assert.Equal("Räume 房间 🧸\0end", again.GetString("text", "none"));
        Assert.Equal("", again.GetString("empty", "none"));
        Assert.Equal(int.MinValue, again.GetInt("least"));
        Assert.Equal("text now", again.GetString("was a number"));
        Assert.Equal(7, again.GetInt("was a number", 7));
        Assert.Equal("1", again.GetString("evaluated at the commit"));
        Assert.Equal(["empty", "evaluated at the commit", "least", "text", "was a number"], again.Keys.Order());
        Assert.Empty(log);
    }

    [Theory]
    // Damage, the range of entries that can be recovered, recovered entries with a wrong text
    [InlineData("no database", 0, 0, 0)]
    [InlineData("a hole", 36, 39, 0)]
    [InlineData("cut off", 5, 39, 0)]
    [InlineData("no beginning", 40, 40, 0)]
    [InlineData("byte 18", 40, 40, 0)]
    [InlineData("byte 47", 40, 40, 0)]
    [InlineData("a flipped bit", 40, 40, 1)]
    public void DamagedFileIsKeptAndItsReadableEntriesAreRecovered(string damage, int minRecovered, int maxRecovered, int wrong)
    {
        FillWithTexts();
        byte[] damaged = Damage(File.ReadAllBytes(FilePath), damage);
        File.Delete(FilePath + ".copy");
        AssertRecovers(damaged, minRecovered, maxRecovered, wrong);
    }

    [Theory]
    [InlineData("no database")]
    [InlineData("a hole")]
    [InlineData("cut off")]
    [InlineData("no beginning")]
    [InlineData("byte 18")]
    [InlineData("byte 47")]
    [InlineData("a flipped bit")]
    public void CopyOfADamagedFileReturnsAllEntries(string damage)
    {
        FillWithTexts();
        byte[] damaged = Damage(File.ReadAllBytes(FilePath), damage);
        AssertRecovers(damaged, TextCount, TextCount, wrong: 0);
    }

    const int TextCount = 40;

    static string Text(int i) => new((char)('a' + i % 26), 10_000);

    void FillWithTexts()
    {
        using var store = new PreferenceStore(folder.Path);
        for (int i = 0; i < TextCount; i++) store.SetString($"{i}", Text(i));
    }

    static byte[] Damage(byte[] bytes, string damage)
    {
        const int pageSize = 16384;
        int middle = bytes.Length / 2 / pageSize * pageSize;
        if (damage == "no database") new Random(1).NextBytes(bytes);
        else if (damage == "a hole") bytes.AsSpan(middle, 2 * pageSize).Clear();
        else if (damage == "cut off") Array.Resize(ref bytes, middle);
        else if (damage == "no beginning") bytes.AsSpan(0, pageSize).Clear();
        else if (damage == "a flipped bit") bytes[bytes.AsSpan().IndexOf("kkkk"u8) + 99] ^= 1;
        else bytes[int.Parse(damage["byte ".Length..])] ^= 64;
        return bytes;
    }

    void AssertRecovers(byte[] damaged, int minRecovered, int maxRecovered, int wrong)
    {
        File.WriteAllBytes(FilePath, damaged);
        using (var store = new PreferenceStore(folder.Path))
        {
            Assert.InRange(store.Keys.Count, minRecovered, maxRecovered);
            Assert.Equal(wrong, store.Keys.Count(key => store.GetString(key) != Text(int.Parse(key))));
            store.SetInt("0", 1);
        }
        Assert.Equal(LogLevel.Error, Assert.Single(log).Level);
        string backup = Assert.Single(Directory.GetFiles(folder.Path, "preferences.db.2*"));
        Assert.Equal(damaged, File.ReadAllBytes(backup));

        using (var again = new PreferenceStore(folder.Path)) Assert.Equal(1, again.GetInt("0"));
        Assert.Single(log);
    }

    [Fact]
    public void FailedRepairLeavesNothingButTheDamagedFile()
    {
        File.WriteAllText(FilePath, "damaged");
        // The repaired file can't be written here.
        Directory.CreateDirectory(FilePath + ".new");
        using (var store = new PreferenceStore(folder.Path)) Assert.False(store.CanSave);
        Assert.Equal("damaged", File.ReadAllText(FilePath));
        Assert.Empty(Directory.GetFiles(folder.Path, "preferences.db.2*"));
    }

    /// <summary>The process was killed after the damaged file's log had been deleted.</summary>
    [Fact]
    public void InterruptedRepairIsFinishedAtTheNextStart()
    {
        FillWithTexts();
        File.Delete(FilePath + ".copy");
        File.Move(FilePath, FilePath + ".repaired");
        File.WriteAllText(FilePath, "damaged");
        using var store = new PreferenceStore(folder.Path);
        Assert.Equal(TextCount, store.Keys.Count);
        Assert.Empty(log);
    }

    /// <summary>On a full disk, SQLite can't merge the log of the new file, but reports no error.</summary>
    [Fact]
    public void DamagedFileIsNotReplacedByOneWithAnUnmergedLog()
    {
        File.WriteAllText(FilePath, "damaged");
        using var connection = new SqliteConnection($"Data Source={FilePath}.new;Pooling=False");
        Assert.Throws<IOException>(() => SqliteRepair.Replace(FilePath, _ =>
        {
            connection.Open();
            Run(connection, "PRAGMA journal_mode = WAL; CREATE TABLE preferences (key, value)");
        }));
        Assert.Equal("damaged", File.ReadAllText(FilePath));
        Assert.Equal([FilePath], Directory.GetFiles(folder.Path));
    }

    [Fact]
    public void DamagedFileKeepsItsEntriesIfItsCopyCannotBeReadAtTheStart()
    {
        FillWithTexts();
        File.WriteAllBytes(FilePath, Damage(File.ReadAllBytes(FilePath), "a hole"));
        var copy = File.Open(FilePath + ".copy", FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using (var store = new PreferenceStore(folder.Path))
        {
            copy.Dispose();
            store.SetInt("coins", 5);
            for (int frame = 0; frame < 1000; frame++) store.Commit();
        }
        using var again = new PreferenceStore(folder.Path);
        Assert.Equal(TextCount, again.Keys.Count);
    }

    /// <summary>The store deletes rows that it doesn't have in memory. It must never do that to rows it only failed to read.</summary>
    [Fact]
    public void NoEntriesAreLeftIfTheDiskFailsWhileTheyAreRead()
    {
        FillWithTexts();
        var entries = new FailingDictionary();
        Assert.Throws<IOException>(() => PreferenceFile.Open(FilePath, entries));
        Assert.Empty(entries);
    }

    /// <summary>Takes three entries and then fails like a disk.</summary>
    sealed class FailingDictionary : Dictionary<string, object>, IDictionary<string, object>
    {
        object IDictionary<string, object>.this[string key]
        {
            get => this[key];
            set => this[key] = Count < 3 ? value : throw new IOException("The disk can't be read");
        }
    }

    [Fact]
    public void ClearDeletesAllEntriesAndIgnoresLaterWrites()
    {
        using (var store = new PreferenceStore(folder.Path))
        {
            store.SetInt("coins", 5);
            store.Commit();
            store.SetString("late", () => "x");
            store.Clear();
            store.SetInt("coins", 6);
            store.SetString("later", () => "x");
            store.Commit();
        }
        using var again = new PreferenceStore(folder.Path);
        Assert.Equal([PreferenceStore.ClearedKey], again.Keys);
        again.SetInt("coins", 1);
        Assert.Equal(1, again.GetInt("coins"));
        Assert.Empty(log);
    }

    [Fact]
    public void SaveWithoutChecksumsCanStillBeRead()
    {
        using (var old = new SqliteConnection($"Data Source={FilePath};Pooling=False"))
        {
            old.Open();
            Run(old, "CREATE TABLE preferences (key TEXT PRIMARY KEY, value); INSERT INTO preferences VALUES ('coins', 5), ('name', 'Mia')");
        }
        using (var store = new PreferenceStore(folder.Path)) store.SetInt("coins", store.GetInt("coins") + 1);
        using var again = new PreferenceStore(folder.Path);
        Assert.Equal(6, again.GetInt("coins"));
        Assert.Equal("Mia", again.GetString("name"));
        Assert.Empty(log);
    }

    [Fact]
    public void StoreWorksInMemoryUntilItsFolderCanBeWritten()
    {
        File.WriteAllText(folder["file"], "");
        using (var store = new PreferenceStore(folder["file"]))
        {
            store.SetInt("coins", 5);
            store.Commit();
            Assert.Equal(5, store.GetInt("coins"));
            Assert.False(store.CanSave);
            Assert.Equal(LogLevel.Error, Assert.Single(log).Level);

            File.Delete(folder["file"]);
            for (int frame = 0; frame < 1000; frame++) store.Commit();
            Assert.True(store.CanSave);
        }
        using var again = new PreferenceStore(folder["file"]);
        Assert.Equal(5, again.GetInt("coins"));
    }

    [Fact]
    public void FailedCommitIsRetriedOnALaterFrame()
    {
        using (var store = new PreferenceStore(folder.Path))
        {
            using var other = new SqliteConnection($"Data Source={FilePath};Pooling=False");
            other.Open();
            Run(other, "BEGIN IMMEDIATE");
            store.SetInt("early", 1);
            store.Commit();
            Run(other, "ROLLBACK");
            Assert.False(store.CanSave);

            store.SetInt("late", 1);
            for (int frame = 0; frame < 1000; frame++) store.Commit();
            Assert.True(store.CanSave);
            Assert.Equal([LogLevel.Error, LogLevel.Info], log.Select(line => line.Level));
        }
        using var reader = new PreferenceStore(folder.Path);
        Assert.Equal(["early", "late"], reader.Keys.Order());
    }

    /// <summary>The game saves in the middle of a frame, so an exception there would end it.</summary>
    [Fact]
    public void FailingCommitNeitherEndsTheGameNorLosesChanges()
    {
        var field = typeof(PreferenceStore).GetField("file", BindingFlags.Instance | BindingFlags.NonPublic)!;
        using (var store = new PreferenceStore(folder.Path))
        using (var host = new Host(new() { Store = store }))
        {
            // Writing to a closed file throws neither an SQLite nor an IO exception.
            ((PreferenceFile)field.GetValue(store)!).Dispose();
            store.SetInt("coins", 5);
            host.RunFrame(0.02f, draw: static () => { });
            Assert.False(store.CanSave);
            Assert.IsType<InvalidOperationException>(Assert.Single(log).Exception);

            field.SetValue(store, PreferenceFile.Open(FilePath, new Dictionary<string, object>()));
            for (int frame = 0; frame < 1000; frame++) store.Commit();
            Assert.True(store.CanSave);
        }
        using var again = new PreferenceStore(folder.Path);
        Assert.Equal(5, again.GetInt("coins"));
    }

    [Fact]
    public async Task SecondGameIsRefusedUnlessTheFirstIsJustClosing()
    {
        using (new PreferenceStore(folder.Path)) Assert.Throws<AlreadyOpenException>(() => new PreferenceStore(folder.Path));

        var last = FolderLock.Acquire(folder.Path, wait: false);
        last.BeginClosing();
        var next = Task.Run(() => new PreferenceStore(folder.Path));
        await Task.Delay(2500);
        Assert.False(next.IsCompleted);
        last.Dispose();
        (await next).Dispose();
    }

    [Fact]
    public async Task ValuesWrittenDuringACommitAreNotLost()
    {
        using (var store = new PreferenceStore(folder.Path))
        {
            bool isOver = false;
            var saving = Task.Run(() =>
            {
                while (!Volatile.Read(ref isOver)) store.Commit();
            });
            for (int i = 0; i < 20_000; i++)
            {
                int number = i;
                store.SetInt($"{i % 100}", i);
                store.SetString("late", () => $"{number}");
            }
            Volatile.Write(ref isOver, true);
            await saving;
        }
        using var again = new PreferenceStore(folder.Path);
        Assert.Equal("19999", again.GetString("late"));
        Assert.Equal(Enumerable.Range(19_900, 100), Enumerable.Range(0, 100).Select(i => again.GetInt($"{i}")));
        Assert.Empty(log);
    }

    [Fact]
    public void WriteAheadLogIsMergedWhileTheGameRuns()
    {
        using var store = new PreferenceStore(folder.Path);
        // An unmerged log grows by 5 MB with each burst. The pauses get longer to give a slow disk enough time.
        for (int burst = 1; burst < 4 || new FileInfo(FilePath + "-wal").Length > burst * 4_000_000; burst++)
        {
            Assert.True(burst < 20, "The log grows without end");
            for (int frame = 0; frame < 25; frame++)
            {
                store.SetString("long", new string((char)('a' + frame), 200_000));
                store.Commit();
            }
            store.Flush();
            Thread.Sleep(50 * burst);
        }
    }

    [Fact]
    public void EntriesSetAsideNeverOverwriteOneAnother()
    {
        using var store = new PreferenceStore();
        foreach (string? broken in new[] { "first", "second", "second", "third" })
        {
            store.SetString("record", broken);
            store.Quarantine("record");
            Assert.False(store.Has("record"));
        }
        Assert.Equal(["first", "second", "third"], store.Keys.Order().Select(key => store.GetString(key)));
        Assert.Equal("first", store.GetString("record.bad"));
    }

    static void Run(SqliteConnection connection, string text)
    {
        using var command = connection.CreateCommand();
        command.CommandText = text;
        command.ExecuteNonQuery();
    }
}
