using System.Collections.Concurrent;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>A request to the catalogue: how far it is and what came of it. It is always answered on a later frame.</summary>
public sealed class Loading
{
    /// <summary>What is being made here, on this thread or those that help it.</summary>
    static readonly AsyncLocal<Loading?> current = new();

    int parts, made;

    public string Address { get; internal init; } = "";

    public bool IsDone { get; internal set; }

    /// <summary>What was found; null while it is loading and when there is no such thing.</summary>
    public object? Result { get; internal set; }

    public bool Failed => IsDone && Result is null;

    /// <summary>How much has arrived, from 0 to 1. Between them are only things of which <see cref="Expect"/> told the parts.</summary>
    public float Progress => IsDone ? 1 : Volatile.Read(ref made) / MathF.Max(Volatile.Read(ref parts), made + 1);

    /// <summary>Whoever makes something large for the catalogue says first how many parts take their time.</summary>
    public static void Expect(int parts)
    {
        if (current.Value is { } loading) Volatile.Write(ref loading.parts, parts);
    }

    /// <summary>One of them is there.</summary>
    internal static void Arrive()
    {
        if (current.Value is { } loading) Interlocked.Increment(ref loading.made);
    }

    internal bool IsBesideGame { get; init; }

    /// <summary>What is being made here is made while somebody plays.</summary>
    internal static bool IsSideline => current.Value is { IsBesideGame: true };

    /// <summary>How many processors may work at what is being made here.</summary>
    internal static int Workers => IsSideline ? Math.Max(1, Environment.ProcessorCount / 2) : Environment.ProcessorCount;

    internal void Begin() => current.Value = this;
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
    readonly List<Request> open = [];

    /// <summary>Somebody plays meanwhile. Whatever is asked for from then on leaves half of the processors to the game.</summary>
    public bool IsBesideGame { get; set; }

    public void Provide(string address, Func<object?> make) => single[address] = make;

    /// <summary>
    /// The function gets what follows the beginning and answers null for what it doesn't know. It is called on worker
    /// threads.
    /// </summary>
    public void ProvideAll(string start, Func<string, object?> find) => families.Add((start, find));

    /// <summary>Asks for a recipe's result or, failing that, for the bytes of a file.</summary>
    public Loading Load(string address, Action<Loading>? done = null)
    {
        if (single.TryGetValue(address, out var make)) return Ask(address, make, done).Loading;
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
        var request = Ask(address, null, done);
        Host.Current.Expect(Task.Run(() => request.Make(make, missing)));
        return request.Loading;
    }

    /// <param name="make">For what the main thread makes itself.</param>
    Request Ask(string address, Func<object?>? make, Action<Loading>? done)
    {
        var request = new Request(new() { Address = address, IsBesideGame = IsBesideGame }, make, done);
        open.Add(request);
        return request;
    }

    /// <summary>
    /// Answers what has been made by now, in the order in which it was asked for: then a game whose workers are waited for goes
    /// the same way every time.
    /// </summary>
    internal void Answer()
    {
        if (open.Count == 0) return;
        // What callbacks ask for is answered in a later frame, however fast it is made.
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
