namespace Tumbletray.Game;

public delegate void EventHandle(params object[] args);

public delegate void EventHandle<in T>(T e, params object[] args);

public delegate void EventHandleAction(Action action);

/// <summary>
/// An event that carries an argument of this type. The compiler then checks the argument where the event is sent and where it is received.
/// </summary>
public readonly record struct EventKey<T>(EventEnum Key) where T : notnull;

/// <summary>
/// The event bus by which features notify each other without knowing each other: a feature that changes something dispatches a key. Views
/// and widgets subscribe through <see cref="Subscriptions"/>, which unsubscribes them automatically. A key is a member of
/// <see cref="EventEnum"/> or another enumeration, a string, or a type. A handler that is added twice is called twice, but only once
/// under a string.
/// </summary>
public static class EventGlobal
{
#pragma warning disable CS0618 // Only this line uses the agreed name.
    /// <summary>The event for everything that counts down. Also sent after a change of the language.</summary>
    public const EventEnum EverySecond = EventEnum.UpdateAcitityTime;
#pragma warning restore CS0618

    public static void AddEvent<TKey>(TKey key, EventHandle handler, bool isOneTime = false) where TKey : struct, Enum =>
        Table<TKey, EventHandle>().Add(key, handler, isOneTime);

    public static void RemoveEvent<TKey>(TKey key, EventHandle handler) where TKey : struct, Enum =>
        Table<TKey, EventHandle>().Remove(key, handler);

    public static void RemoveEvent<TKey>(TKey key) where TKey : struct, Enum => Table<TKey, EventHandle>().Remove(key);

    public static void DispatchEvent<TKey>(TKey key, params object[] args) where TKey : struct, Enum =>
        Table<TKey, EventHandle>().Dispatch(key, args, static (handler, args) => handler(args));

    // Events with an argument

    public static void AddEvent<T>(EventKey<T> key, Action<T> handler) where T : notnull => AddEvent(key.Key, args => handler((T)args[0]));

    public static void DispatchEvent<T>(EventKey<T> key, T argument) where T : notnull => DispatchEvent(key.Key, argument);

    // String keys, which the game doesn't use at present

    public static void AddEvent(string key, EventHandle handler, bool isOneTime = false) =>
        Table<string, EventHandle>().Add(key, handler, isOneTime, skipsDuplicates: true);

    public static void RemoveEvent(string key, EventHandle handler) => Table<string, EventHandle>().Remove(key, handler);

    public static void RemoveEvent(string key) => Table<string, EventHandle>().Remove(key);

    public static void DispatchEvent(string key, params object[] args) =>
        Table<string, EventHandle>().Dispatch(key, args, static (handler, args) => handler(args));

    // Handlers that receive an action from the dispatcher. The game doesn't use them at present

    public static void AddEventHandleAction<TKey>(TKey key, EventHandleAction handler, bool isOneTime = false)
        where TKey : struct, Enum => Table<TKey, EventHandleAction>().Add(key, handler, isOneTime);

    public static void RemoveEvent<TKey>(TKey key, EventHandleAction handler) where TKey : struct, Enum =>
        Table<TKey, EventHandleAction>().Remove(key, handler);

    public static void RemoveEventAction<TKey>(TKey key) where TKey : struct, Enum =>
        Table<TKey, EventHandleAction>().Remove(key);

    public static void DispatchEventAction<TKey>(TKey key, Action action) where TKey : struct, Enum =>
        Table<TKey, EventHandleAction>().Dispatch(key, action, static (handler, action) => handler(action));

    // Types as keys, which the game doesn't use at present

    public static void AddTypeEvent<T>(EventHandle<T> handler, bool isOneTime = false) =>
        Table<Type, EventHandle<T>>().Add(typeof(T), handler, isOneTime);

    public static void RemoveTypeEvent<T>(EventHandle<T> handler) => Table<Type, EventHandle<T>>().Remove(typeof(T), handler);

    public static void DispatchTypeEvent<T>(T e, params object[] args) =>
        Table<Type, EventHandle<T>>().Dispatch(typeof(T), (e, args), static (handler, sent) => handler(sent.e, sent.args));

    static HandlerTable<TKey, THandler> Table<TKey, THandler>() where TKey : notnull where THandler : Delegate =>
        Host.Current.Service<HandlerTable<TKey, THandler>>();
}
