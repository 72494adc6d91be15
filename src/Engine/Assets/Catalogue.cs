using System.Collections.Concurrent;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>A request to the catalogue: how far it is and what came of it. It is always answered on a later frame.</summary>
public sealed class Loading
{
    public string Address { get; internal init; } = "";

    public bool IsDone { get; internal set; }

    /// <summary>What was found; null while it is loading and when there is no such thing.</summary>
    public object? Result { get; internal set; }

    public bool Failed => IsDone && Result is null;

    /// <summary>How much has arrived, from 0 to 1. Everything lies on this machine, so there is nothing between.</summary>
    public float Progress => IsDone ? 1 : 0;
}

/// <summary>
/// Finds everything by its address. Pictures, models, sounds and templates are recipes, provided once under an address
/// or a beginning of addresses; all else is a file below the content folder, whose path is its address. Files are read
/// and parsed on worker threads; the answer comes on the main thread, never in the frame of the request.
/// </summary>
public sealed class Catalogue(string contentFolder)
{
    readonly string root = Path.GetFullPath(contentFolder);
    readonly Dictionary<string, Func<object?>> single = [];
    readonly List<(string Start, Func<string, object?> Find)> families = [];
    readonly ConcurrentDictionary<string, bool> missing = [];

    public void Provide(string address, Func<object?> make) => single[address] = make;

    /// <summary>
    /// The function gets what follows the beginning and answers null for what it doesn't know. It is called on worker
    /// threads.
    /// </summary>
    public void ProvideAll(string start, Func<string, object?> find) => families.Add((start, find));

    /// <summary>Asks for a recipe's result or, failing that, for the bytes of a file.</summary>
    public Loading Load(string address, Action<Loading>? done = null)
    {
        if (single.TryGetValue(address, out var make)) return Answer(address, make, done);
        foreach (var (start, find) in families)
            if (address.StartsWith(start, StringComparison.Ordinal)) return Work(address, () => find(address[start.Length..]), done);
        return LoadFile(address, static bytes => bytes, done);
    }

    /// <summary>Reads a file and turns its bytes into something on a worker thread.</summary>
    public Loading LoadFile<T>(string address, Func<byte[], T> parse, Action<Loading>? done = null) where T : class =>
        Work(address, () => PathOf(address) is { } file && File.Exists(file) ? parse(File.ReadAllBytes(file)) : null, done);

    /// <summary>The file behind an address; null for addresses that lead out of the content folder.</summary>
    public string? PathOf(string address)
    {
        string file = Path.GetFullPath(Path.Combine(root, address));
        return file.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? file : null;
    }

    Loading Work(string address, Func<object?> make, Action<Loading>? done)
    {
        var loading = new Loading { Address = address };
        var game = Host.Current;
        game.Expect(Task.Run(() =>
        {
            object? result = null;
            try
            {
                result = make();
                if (result is null && missing.TryAdd(address, true)) Log.Warning("catalogue", $"There is no {address}");
            }
            catch (Exception e)
            {
                Log.Error("catalogue", $"{address} can't be read", e);
            }
            game.MainThread.Post(() => Finish(loading, result, done));
        }));
        return loading;
    }

    static Loading Answer(string address, Func<object?> make, Action<Loading>? done)
    {
        var loading = new Loading { Address = address };
        Host.Current.MainThread.Post(() =>
        {
            object? result = null;
            Guarded.Run("catalogue", () => result = make());
            Finish(loading, result, done);
        });
        return loading;
    }

    static void Finish(Loading loading, object? result, Action<Loading>? done)
    {
        (loading.Result, loading.IsDone) = (result, true);
        if (done is not null) Guarded.Run("catalogue", done, loading);
    }
}
