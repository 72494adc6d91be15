namespace Tumbletray.Game;

/// <summary>
/// Event handlers by key. They are called in the order in which they were added, one-time handlers last. If a handler throws, the error is
/// logged and the others are still called. A handler that is added or removed during a dispatch takes effect with the next one.
/// </summary>
sealed class HandlerTable<TKey, THandle> where TKey : notnull where THandle : Delegate
{
    readonly Dictionary<TKey, THandle> permanent = [], oneTime = [];

    /// <summary>
    /// Adds a handler. With <paramref name="isUseOnce"/> it is called only once. With this or <paramref name="skipsDuplicates"/>, a handler
    /// that is already there isn't added again.
    /// </summary>
    public void Add(TKey key, THandle handle, bool isUseOnce = false, bool skipsDuplicates = false)
    {
        var table = isUseOnce ? oneTime : permanent;
        var handles = table.GetValueOrDefault(key);
        if ((isUseOnce || skipsDuplicates) && handles is not null && handles.GetInvocationList().Contains(handle))
            Log.Warning("events", $"already existing EventType: {key} handle: {Guarded.NameOf(handle)}");
        else table[key] = (THandle)Delegate.Combine(handles, handle);
    }

    public void Remove(TKey key, THandle handle)
    {
        Remove(permanent, key, handle);
        Remove(oneTime, key, handle);
    }

    public void Remove(TKey key)
    {
        permanent.Remove(key);
        oneTime.Remove(key);
    }

    /// <summary>
    /// Calls all handlers of a key without allocating memory. <paramref name="call"/> passes the arguments to one handler.
    /// </summary>
    public void Dispatch<TArguments>(TKey key, TArguments arguments, Action<THandle, TArguments> call)
    {
        var permanentHandlers = permanent.GetValueOrDefault(key);
        oneTime.Remove(key, out var oneTimeHandlers);
        Call(permanentHandlers);
        Call(oneTimeHandlers);

        void Call(THandle? handles)
        {
            foreach (var handle in Delegate.EnumerateInvocationList(handles))
            {
                try
                {
                    call(handle, arguments);
                }
                catch (Exception e)
                {
                    Guarded.LogFailure($"events, {key}", handle, e);
                }
            }
        }
    }

    static void Remove(Dictionary<TKey, THandle> table, TKey key, THandle handle)
    {
        if (!table.TryGetValue(key, out var handles)) return;
        if (Delegate.Remove(handles, handle) is THandle remaining) table[key] = remaining;
        else table.Remove(key);
    }
}
