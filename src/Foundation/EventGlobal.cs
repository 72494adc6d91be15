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

    public static void AddEvent<TKey>(TKey type, EventHandle handle, bool isOneTime = false) where TKey : struct, Enum =>
        Table<TKey, EventHandle>().Add(type, handle, isOneTime);

    public static void RemoveEvent<TKey>(TKey type, EventHandle handle) where TKey : struct, Enum =>
        Table<TKey, EventHandle>().Remove(type, handle);

    public static void RemoveEvent<TKey>(TKey type) where TKey : struct, Enum => Table<TKey, EventHandle>().Remove(type);

    public static void DispatchEvent<TKey>(TKey type, params object[] args) where TKey : struct, Enum =>
        Table<TKey, EventHandle>().Dispatch(type, args, static (handle, args) => handle(args));

    // Events with an argument

    public static void AddEvent<T>(EventKey<T> key, Action<T> handler) where T : notnull => AddEvent(key.Key, args => handler((T)args[0]));

    public static void DispatchEvent<T>(EventKey<T> key, T argument) where T : notnull => DispatchEvent(key.Key, argument);

    // String keys, which the game doesn't use at present

    public static void AddEvent(string eventKey, EventHandle handle, bool isOneTime = false) =>
        Table<string, EventHandle>().Add(eventKey, handle, isOneTime, skipsDuplicates: true);

    public static void RemoveEvent(string eventKey, EventHandle handle) => Table<string, EventHandle>().Remove(eventKey, handle);

    public static void RemoveEvent(string eventKey) => Table<string, EventHandle>().Remove(eventKey);

    public static void DispatchEvent(string eventKey, params object[] args) =>
        Table<string, EventHandle>().Dispatch(eventKey, args, static (handle, args) => handle(args));

    // Handlers that receive an action from the dispatcher. The game doesn't use them at present

    public static void AddEventHandleAction<TKey>(TKey type, EventHandleAction handle, bool isOneTime = false)
        where TKey : struct, Enum => Table<TKey, EventHandleAction>().Add(type, handle, isOneTime);

    public static void RemoveEvent<TKey>(TKey type, EventHandleAction handle) where TKey : struct, Enum =>
        Table<TKey, EventHandleAction>().Remove(type, handle);

    public static void RemoveEventAction<TKey>(TKey type) where TKey : struct, Enum =>
        Table<TKey, EventHandleAction>().Remove(type);

    public static void DispatchEventAction<TKey>(TKey type, Action action) where TKey : struct, Enum =>
        Table<TKey, EventHandleAction>().Dispatch(type, action, static (handle, action) => handle(action));

    // Types as keys, which the game doesn't use at present

    public static void AddTypeEvent<T>(EventHandle<T> handle, bool isOneTime = false) =>
        Table<Type, EventHandle<T>>().Add(typeof(T), handle, isOneTime);

    public static void RemoveTypeEvent<T>(EventHandle<T> handle) => Table<Type, EventHandle<T>>().Remove(typeof(T), handle);

    public static void DispatchTypeEvent<T>(T e, params object[] args) =>
        Table<Type, EventHandle<T>>().Dispatch(typeof(T), (e, args), static (handle, sent) => handle(sent.e, sent.args));

    static HandlerTable<TKey, THandle> Table<TKey, THandle>() where TKey : notnull where THandle : Delegate =>
        Host.Current.Service<HandlerTable<TKey, THandle>>();
}
