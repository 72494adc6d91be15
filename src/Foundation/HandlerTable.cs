namespace Tumbletray.Game;

/// <summary>
/// Event handlers by key. They are called in the order in which they were added, one-time handlers last. If a handler throws, the error is
/// logged and the others are still called. A handler that is added or removed during a dispatch takes effect with the next one.
/// </summary>
sealed class HandlerTable<TKey, THandler> where TKey : notnull where THandler : Delegate
{
    readonly Dictionary<TKey, THandler> permanent = [], oneTime = [];

    /// <summary>
    /// Adds a handler. With <paramref name="isOneTime"/> it is called only once. With this or <paramref name="skipsDuplicates"/>, a handler
    /// that is already there isn't added again.
    /// </summary>
    public void Add(TKey key, THandler handler, bool isOneTime = false, bool skipsDuplicates = false)
    {
        var table = isOneTime ? oneTime : permanent;
        var handlers = table.GetValueOrDefault(key);
        if ((isOneTime || skipsDuplicates) && handlers is not null && handlers.GetInvocationList().Contains(handler))
            Log.Warning("events", $"already existing EventType: {key} handle: {Guarded.NameOf(handler)}");
        else table[key] = (THandler)Delegate.Combine(handlers, handler);
    }

    public void Remove(TKey key, THandler handler)
    {
        Remove(permanent, key, handler);
        Remove(oneTime, key, handler);
    }

    public void Remove(TKey key)
    {
        permanent.Remove(key);
        oneTime.Remove(key);
    }

    /// <summary>
    /// Calls all handlers of a key without allocating memory. <paramref name="call"/> passes the arguments to one handler.
    /// </summary>
    public void Dispatch<TArguments>(TKey key, TArguments arguments, Action<THandler, TArguments> call)
    {
        var permanentHandlers = permanent.GetValueOrDefault(key);
        oneTime.Remove(key, out var oneTimeHandlers);
        Call(permanentHandlers);
        Call(oneTimeHandlers);

        void Call(THandler? handlers)
        {
            foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            {
                try
                {
                    call(handler, arguments);
                }
                catch (Exception e)
                {
                    Guarded.LogFailure($"events, {key}", handler, e);
                }
            }
        }
    }

    static void Remove(Dictionary<TKey, THandler> table, TKey key, THandler handler)
    {
        if (!table.TryGetValue(key, out var handlers)) return;
        if (Delegate.Remove(handlers, handler) is THandler remaining) table[key] = remaining;
        else table.Remove(key);
    }
}
