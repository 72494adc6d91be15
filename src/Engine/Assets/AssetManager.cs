using System.Collections.Concurrent;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>A request to the <see cref="AssetManager"/>, with its progress and its result. It is always answered in a later frame.</summary>
public sealed class AssetRequest
{
    /// <summary>The request on which the current thread is working. Threads that it starts inherit it.</summary>
    static readonly AsyncLocal<AssetRequest?> current = new();

    int partCount, finishedParts;

    public string Address { get; internal init; } = "";

    public bool IsDone { get; internal set; }

    /// <summary>The loaded object; null while loading, and if there is no such address or reading it failed.</summary>
    public object? Result { get; internal set; }

    public bool HasFailed => IsDone && Result is null;

    /// <summary>
    /// The progress, from 0 to 1. It jumps from 0 to 1 unless the recipe announces its parts with <see cref="AnnounceParts"/>.
    /// </summary>
    public float Progress
    {
        get
        {
            if (IsDone) return 1;
            int finished = Volatile.Read(ref finishedParts);
            // At least one part counts as unfinished until the request is done, even if too few were announced.
            return finished / MathF.Max(Volatile.Read(ref partCount), finished + 1);
        }
    }

    /// <summary>
    /// Announces how many parts of the current request take time. Call it first when making a large asset.
    /// </summary>
    public static void AnnounceParts(int count)
    {
        if (current.Value is { } request) Volatile.Write(ref request.partCount, count);
    }

    /// <summary>Counts one of the announced parts as finished.</summary>
    internal static void FinishPart()
    {
        if (current.Value is { } request) Interlocked.Increment(ref request.finishedParts);
    }

    /// <summary>Whether the request was made while the player was playing.</summary>
    internal bool IsBackground { get; init; }

    /// <summary>Whether the current request is loading in the background while the player is playing.</summary>
    internal static bool IsCurrentInBackground => current.Value is { IsBackground: true };

    /// <summary>The number of threads that the current request may use.</summary>
    internal static int MaxThreads => IsCurrentInBackground ? Math.Max(1, Environment.ProcessorCount / 2) : Environment.ProcessorCount;

    /// <summary>Makes this the request on which the current thread is working.</summary>
    internal void MakeCurrent() => current.Value = this;
}

/// <summary>
/// Loads assets by their address. Pictures, models and templates are made by recipes, each registered once for an address or for a prefix
/// of addresses. Every other address is the path of a file below the content folder. Files are read and parsed on worker threads. The
/// callback runs on the main thread, never in the frame of the request.
/// </summary>
public sealed class AssetManager(string contentFolder)
{
    readonly string root = Path.GetFullPath(contentFolder);
    readonly Dictionary<string, Func<object?>> recipes = [];
    readonly List<(string Prefix, Func<string, object?> Find)> prefixRecipes = [];
    readonly ConcurrentDictionary<string, bool> reportedMissing = []; // a set of addresses; the values have no meaning
    readonly List<Job> pending = [];

    /// <summary>Whether the player is playing already. New requests then leave half of the processors to the game.</summary>
    public bool LoadsInBackground { get; set; }

    /// <summary>Registers the recipe for one address. It is called on the main thread.</summary>
    public void Register(string address, Func<object?> make) => recipes[address] = make;

    /// <summary>
    /// Registers a recipe for all addresses that begin with <paramref name="prefix"/>. The function gets the rest of the address and
    /// returns null if there is no such thing. It is called on worker threads.
    /// </summary>
    public void RegisterPrefix(string prefix, Func<string, object?> find) => prefixRecipes.Add((prefix, find));

    /// <summary>Loads what the recipe for this address makes or, if there is none, the bytes of a file.</summary>
    public AssetRequest Load(string address, Action<AssetRequest>? onLoaded = null)
    {
        if (recipes.TryGetValue(address, out var make)) return AddJob(address, make, onLoaded).Request;
        foreach (var (prefix, find) in prefixRecipes)
            if (address.StartsWith(prefix, StringComparison.Ordinal)) return LoadOnWorker(address, () => find(address[prefix.Length..]), onLoaded);
        return LoadFile(address, static bytes => bytes, onLoaded);
    }

    /// <summary>Reads a file and parses its bytes on a worker thread.</summary>
    public AssetRequest LoadFile<T>(string address, Func<byte[], T> parse, Action<AssetRequest>? onLoaded = null) where T : class =>
        LoadOnWorker(address, () => PathOf(address) is { } file && File.Exists(file) ? parse(File.ReadAllBytes(file)) : null, onLoaded);

    /// <summary>The path of the file for an address; null for addresses outside the content folder.</summary>
    public string? PathOf(string address)
    {
        string file = Path.GetFullPath(Path.Combine(root, address));
        return file.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? file : null;
    }

    AssetRequest LoadOnWorker(string address, Func<object?> make, Action<AssetRequest>? onLoaded)
    {
        var job = AddJob(address, makeOnMainThread: null, onLoaded);
        Host.Current.TrackWork(Task.Run(() => job.Run(make, reportedMissing)));
        return job.Request;
    }

    /// <param name="makeOnMainThread">The recipe if the main thread has to run it; null if a worker thread does.</param>
    Job AddJob(string address, Func<object?>? makeOnMainThread, Action<AssetRequest>? onLoaded)
    {
        var job = new Job(new() { Address = address, IsBackground = LoadsInBackground }, makeOnMainThread, onLoaded);
        pending.Add(job);
        return job;
    }

    /// <summary>
    /// Answers the finished requests in the order in which they were made. A game that waits for its workers therefore runs the same way
    /// every time.
    /// </summary>
    internal void CompleteRequests()
    {
        if (pending.Count == 0) return;
        // Requests made by these callbacks are answered in a later frame, however fast they are.
        Job[] jobs = [.. pending];
        pending.Clear();
        List<Job> ready = [];
        foreach (var job in jobs) (job.IsReady ? ready : pending).Add(job);
        foreach (var job in ready) job.Complete();
    }

    /// <summary>A request with the work that is left to do for it.</summary>
    sealed class Job(AssetRequest request, Func<object?>? makeOnMainThread, Action<AssetRequest>? onLoaded)
    {
        object? result;
        volatile bool isReady = makeOnMainThread is not null;

        public AssetRequest Request => request;

        /// <summary>Whether <see cref="Complete"/> can run: the worker thread has finished, or none is needed.</summary>
        public bool IsReady => isReady;

        public void Run(Func<object?> make, ConcurrentDictionary<string, bool> reportedMissing)
        {
            request.MakeCurrent();
            try
            {
                result = make();
                if (result is null && reportedMissing.TryAdd(request.Address, true)) Log.Warning("assets", $"There is no {request.Address}");
            }
            catch (Exception e)
            {
                Log.Error("assets", $"{request.Address} can't be read", e);
            }
            isReady = true;
        }

        public void Complete()
        {
            if (makeOnMainThread is not null) Guarded.Run("assets", () => result = makeOnMainThread());
            request.Result = result;
            request.IsDone = true;
            if (onLoaded is not null) Guarded.Run("assets", onLoaded, request);
        }
    }
}
