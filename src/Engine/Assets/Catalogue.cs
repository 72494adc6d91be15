using System.Collections.Concurrent;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>A request to the <see cref="Catalogue"/>, with its progress and its result. It is always answered in a later frame.</summary>
public sealed class Loading
{
    /// <summary>The request on which the present thread is working. Threads that it starts inherit it.</summary>
    static readonly AsyncLocal<Loading?> current = new();

    int parts, made;

    public string Address { get; internal init; } = "";

    public bool IsDone { get; internal set; }

    /// <summary>The loaded object; null while loading, and if there is no such address or reading it failed.</summary>
    public object? Result { get; internal set; }

    public bool Failed => IsDone && Result is null;

    /// <summary>
    /// The progress from 0 to 1. Steps in between exist only for things that announce their parts with <see cref="Expect"/>.
    /// </summary>
    public float Progress => IsDone ? 1 : Volatile.Read(ref made) / MathF.Max(Volatile.Read(ref parts), made + 1);

    /// <summary>
    /// Announces how many parts of the present request take time. Call it first when making something large for the catalogue.
    /// </summary>
    public static void Expect(int parts)
    {
        if (current.Value is { } loading) Volatile.Write(ref loading.parts, parts);
    }

    /// <summary>Counts one of the announced parts as finished.</summary>
    internal static void Arrive()
    {
        if (current.Value is { } loading) Interlocked.Increment(ref loading.made);
    }

    internal bool IsBesideGame { get; init; }

    /// <summary>Whether the present request is loading in the background while the player is playing.</summary>
    internal static bool IsSideline => current.Value is { IsBesideGame: true };

    /// <summary>The number of threads that the present request may use.</summary>
    internal static int Workers => IsSideline ? Math.Max(1, Environment.ProcessorCount / 2) : Environment.ProcessorCount;

    internal void Begin() => current.Value = this;
}

/// <summary>
/// Loads assets by their address. Pictures, models and templates are made by recipes, each registered once for an address or for a prefix
/// of addresses. Every other address is the path of a file below the content folder. Files are read and parsed on worker threads. The
/// callback runs on the main thread, never in the frame of the request.
/// </summary>
public sealed class Catalogue(string contentFolder)
{
    readonly string root = Path.GetFullPath(contentFolder);
    readonly Dictionary<string, Func<object?>> single = [];
    readonly List<(string Start, Func<string, object?> Find)> families = [];
    readonly ConcurrentDictionary<string, bool> missing = [];
    readonly List<Request> open = [];

    /// <summary>Whether the player is playing already. New requests then leave half of the processors to the game.</summary>
    public bool IsBesideGame { get; set; }

    public void Provide(string address, Func<object?> make) => single[address] = make;

    /// <summary>
    /// Registers a recipe for all addresses that begin with <paramref name="start"/>. The function gets the rest of the address and returns
    /// null if there is no such thing. It is called on worker threads.
    /// </summary>
    public void ProvideAll(string start, Func<string, object?> find) => families.Add((start, find));

    /// <summary>Loads what the recipe for this address makes or, if there is none, the bytes of a file.</summary>
    public Loading Load(string address, Action<Loading>? done = null)
    {
        if (single.TryGetValue(address, out var make)) return Ask(address, make, done).Loading;
        foreach (var (start, find) in families)
            if (address.StartsWith(start, StringComparison.Ordinal)) return Work(address, () => find(address[start.Length..]), done);
        return LoadFile(address, static bytes => bytes, done);
    }

    /// <summary>Reads a file and parses its bytes on a worker thread.</summary>
    public Loading LoadFile<T>(string address, Func<byte[], T> parse, Action<Loading>? done = null) where T : class =>
        Work(address, () => PathOf(address) is { } file && File.Exists(file) ? parse(File.ReadAllBytes(file)) : null, done);

    /// <summary>The path of the file for an address; null for addresses outside the content folder.</summary>
    public string? PathOf(string address)
    {
        string file = Path.GetFullPath(Path.Combine(root, address));
        return file.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? file : null;
    }

    Loading Work(string address, Func<object?> make, Action<Loading>? done)
    {
        var request = Ask(address, null, done);
        Host.Current.Expect(Task.Run(() => request.Make(make, missing)));
        return request.Loading;
    }

    /// <param name="make">The recipe if the main thread has to run it; null if a worker does the work.</param>
    Request Ask(string address, Func<object?>? make, Action<Loading>? done)
    {
        var request = new Request(new() { Address = address, IsBesideGame = IsBesideGame }, make, done);
        open.Add(request);
        return request;
    }

    /// <summary>
    /// Answers the finished requests in the order in which they were made. A game that waits for its workers therefore runs the same way
    /// every time.
    /// </summary>
    internal void Answer()
    {
        if (open.Count == 0) return;
        // Requests made by these callbacks are answered in a later frame, however fast they are.
        Request[] asked = [.. open];
        open.Clear();
        List<Request> made = [];
        foreach (var request in asked) (request.IsMade ? made : open).Add(request);
        foreach (var request in made) request.Answer();
    }

    sealed class Request(Loading loading, Func<object?>? makeNow, Action<Loading>? done)
    {
        object? result;
        volatile bool isMade = makeNow is not null;

        public Loading Loading => loading;

        public bool IsMade => isMade;

        public void Make(Func<object?> make, ConcurrentDictionary<string, bool> missing)
        {
            loading.Begin();
            try
            {
                result = make();
                if (result is null && missing.TryAdd(loading.Address, true)) Log.Warning("catalogue", $"There is no {loading.Address}");
            }
            catch (Exception e)
            {
                Log.Error("catalogue", $"{loading.Address} can't be read", e);
            }
            isMade = true;
        }

        public void Answer()
        {
            if (makeNow is not null) Guarded.Run("catalogue", () => result = makeNow());
            (loading.Result, loading.IsDone) = (result, true);
            if (done is not null) Guarded.Run("catalogue", done, loading);
        }
    }
}
