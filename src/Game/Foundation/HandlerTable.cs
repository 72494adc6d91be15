namespace Tumbletray.Game;

/// <summary>
/// Event handlers by key. They are called in the order in which they were added, one-time handlers last. If a handler throws, the error is
/// logged and the others are still called. A handler that is added or removed during a dispatch takes effect with the next one.
/// </summary>
sealed class HandlerTable<TKey, THandle> where TKey : notnull where THandle : Delegate
{
    readonly Dictionary<TKey, THandle> lasting = [], once = [];

    /// <summary>
    /// Adds a handler. With <paramref name="isUseOnce"/> it is called only once. With this or <paramref name="onlyOne"/>, a handler that is
    /// already there isn't added again.
    /// </summary>
    public void Add(TKey key, THandle handle, bool isUseOnce = false, bool onlyOne = false)
    {
        var table = isUseOnce ? once : lasting;
        var handles = table.GetValueOrDefault(key);
        if ((isUseOnce || onlyOne) && handles is not null && handles.GetInvocationList().Contains(handle))
            Log.Warning("events", $"already existing EventType: {key} handle: {Guarded.NameOf(handle)}");
        else table[key] = (THandle)Delegate.Combine(handles, handle);
    }

    public void Remove(TKey key, THandle handle)
    {
        Remove(lasting, key, handle);
        Remove(once, key, handle);
    }

    public void Remove(TKey key)
    {
        lasting.Remove(key);
        once.Remove(key);
    }

    /// <summary>
    /// Calls all handlers of a key without allocating memory. <paramref name="call"/> passes the arguments to one handler.
    /// </summary>
    public void Dispatch<TArguments>(TKey key, TArguments arguments, Action<THandle, TArguments> call)
    {
        var first = lasting.GetValueOrDefault(key);
        once.Remove(key, out var last);
        Call(first);
        Call(last);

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
                    Guarded.Failed($"events, {key}", handle, e);
                }
            }
        }
    }

    static void Remove(Dictionary<TKey, THandle> table, TKey key, THandle handle)
    {
        if (!table.TryGetValue(key, out var handles)) return;
        if (Delegate.Remove(handles, handle) is THandle left) table[key] = left;
        else table.Remove(key);
    }
}
