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
        Log.Book = new LogBook(console: false);
        Log.Book.Heard += log.Add;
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
            var written = 0;
            for (var i = 0; i < 5; i++)
                store.SetString("written late", () => $"{++written}");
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
        Assert.Equal("1", again.GetString("written late"));
        Assert.Equal(["empty", "least", "text", "was a number", "written late"], again.Keys.Order());
        Assert.Empty(log);
    }

    [Theory]
    [InlineData("no database", 0, 0)]
    [InlineData("a hole", 36, 39)]
    [InlineData("cut off", 5, 39)]
    public void ADamagedFileIsKeptAndItsReadableRowsCarriedOver(string damage, int least, int most)
    {
        using (var store = new PreferenceStore(folder.Path))
            for (var i = 0; i < 40; i++)
                store.SetString($"{i}", new string((char)('a' + i % 26), 10_000));
        var bytes = File.ReadAllBytes(FilePath);
        var middle = bytes.Length / 2 / 16384 * 16384;
        if (damage == "no database")
            new Random(1).NextBytes(bytes);
        else if (damage == "a hole")
            bytes.AsSpan(middle, 32768).Clear();
        else
            Array.Resize(ref bytes, middle);
        File.WriteAllBytes(FilePath, bytes);

        using (var store = new PreferenceStore(folder.Path))
        {
            Assert.InRange(store.Keys.Count, least, most);
            Assert.All(store.Keys, key => Assert.Equal(new string((char)('a' + int.Parse(key) % 26), 10_000), store.GetString(key)));
            store.SetInt("after", 1);
        }
        Assert.Equal(LogLevel.Error, Assert.Single(log).Level);
        Assert.Equal(bytes, File.ReadAllBytes(Assert.Single(Directory.GetFiles(folder.Path, "preferences.db.2*"))));

        using var again = new PreferenceStore(folder.Path);
        Assert.InRange(again.Keys.Count, least + 1, most + 1);
        Assert.Equal(1, again.GetInt("after"));
        Assert.Single(log);
    }

    [Fact]
    public void WithoutAUsableDiskTheGameGoesOnInMemory()
    {
        File.WriteAllText(folder["file"], "");
        using var store = new PreferenceStore(folder["file"]);
        store.SetInt("coins", 5);
        store.Commit();
        Assert.Equal(5, store.GetInt("coins"));
        Assert.Equal(LogLevel.Error, Assert.Single(log).Level);
    }

    [Fact]
    public void AFileLockedForGoodIsReadButNeverWritten()
    {
        using (var store = new PreferenceStore(folder.Path))
            store.SetInt("coins", 5);
        using (var other = new SqliteConnection($"Data Source={FilePath};Pooling=False"))
        {
            other.Open();
            Run(other, "PRAGMA locking_mode = EXCLUSIVE; BEGIN EXCLUSIVE");
            using var store = new PreferenceStore(folder.Path);
            Assert.Equal(5, store.GetInt("coins"));
            store.SetInt("coins", 6);
        }
        Assert.Equal(LogLevel.Error, Assert.Single(log).Level);
        using var again = new PreferenceStore(folder.Path);
        Assert.Equal(5, again.GetInt("coins"));
    }

    [Fact]
    public void WhatCouldNotBeSavedIsSavedWithALaterFrame()
    {
        using var store = new PreferenceStore(folder.Path);
        using var other = new SqliteConnection($"Data Source={FilePath};Pooling=False");
        other.Open();
        Run(other, "BEGIN IMMEDIATE");
        store.SetInt("early", 1);
        store.Commit();
        Run(other, "ROLLBACK");
        Assert.Equal(LogLevel.Error, Assert.Single(log).Level);

        store.SetInt("late", 1);
        for (var frame = 0; frame < 1000; frame++)
            store.Commit();
        using var reader = new PreferenceStore(folder.Path);
        Assert.Equal(["early", "late"], reader.Keys.Order());
        Assert.Single(log);
    }

    [Fact]
    public async Task TwoGamesOnOneFolderHarmNothing()
    {
        await Task.WhenAll(Play("a"), Play("b"));
        using var store = new PreferenceStore(folder.Path);
        Assert.Equal(300, store.GetInt("a"));
        Assert.Equal(300, store.GetInt("b"));
        Assert.Contains(store.GetString("shared")[0], "ab");
        Assert.Empty(log);

        Task Play(string name) => Task.Run(() =>
        {
            using var store = new PreferenceStore(folder.Path);
            for (var frame = 1; frame <= 300; frame++)
            {
                store.SetInt(name, frame);
                store.SetString("shared", name + new string('.', frame * 500));
                store.Commit();
            }
        });
    }

    [Fact]
    public void TheLogBesideTheFileIsMergedWhileTheGameRuns()
    {
        using var store = new PreferenceStore(folder.Path);
        for (var burst = 0; burst < 10; burst++)
        {
            for (var frame = 0; frame < 25; frame++)
            {
                store.SetString("long", new string((char)('a' + frame), 200_000));
                store.Commit();
            }
            store.Flush();
            Thread.Sleep(50);
        }
        // All ten bursts together are 50 MB.
        Assert.InRange(new FileInfo(FilePath + "-wal").Length, 1, 30_000_000);
    }

    [Fact]
    public void EntriesSetAsideNeverReplaceOneAnother()
    {
        using var store = new PreferenceStore();
        foreach (var broken in new[] { "first", "second", "second", "third" })
        {
            store.SetString("record", broken);
            store.SetAside("record");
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
