namespace Tumbletray.Game;

/// <summary>
/// Who wants to be called for which key, in the order in which they came. A handler that fails is logged and the others
/// are called all the same. Who comes or goes during a dispatch counts from the next one on.
/// </summary>
sealed class HandlerTable<TKey, THandle> where TKey : notnull where THandle : Delegate
{
    readonly Dictionary<TKey, THandle> lasting = [], once = [];

    /// <summary>With <paramref name="onlyOne"/> a handler that is there already isn't added again.</summary>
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

    /// <summary>Costs no garbage. <paramref name="call"/> hands the arguments to one handler.</summary>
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
