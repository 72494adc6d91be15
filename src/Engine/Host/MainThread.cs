using System.Collections.Concurrent;
using System.Threading;

namespace Tumbletray.Engine;

/// <summary>Runs work from other threads on the game's main thread. Code after an await on the main thread also runs there, in a later frame.</summary>
public sealed class MainThread : SynchronizationContext
{
    readonly ConcurrentQueue<Action> pending = new();

    public void Post(Action action) => pending.Enqueue(action);

    public override void Post(SendOrPostCallback callback, object? state) => Post(() => callback(state));

    internal void Run()
    {
        // Actions posted from now on wait for the next frame.
        for (int count = pending.Count; count > 0 && pending.TryDequeue(out var action); count--) Guarded.Run("main thread", action);
    }
}
