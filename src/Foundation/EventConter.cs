namespace Tumbletray.Game;

/// <summary>The data of an event: a command, the object that it concerns and anything else.</summary>
public sealed class EventData
{
    public EventData(object data) => Data = data;

    public EventData(string command) => Cmd = command;

    public EventData(string command, object target) : this(command) => Target = target;

    public EventData(string command, object target, object data) : this(command, target) => Data = data;

    public string? Cmd { get; set; }
    public object? Data { get; set; }
    public object? Target { get; set; }

    public T? GetData<T>() => Data is null ? default : (T)Data;
}

/// <summary>
/// An event bus with arbitrary objects as keys, for messages between a controller and its views. Use <see cref="EventGlobal"/> for
/// everything else.
/// </summary>
public sealed class EventConter : Singleton<EventConter>
{
    public delegate void ListenerDelegate(EventData data);

    readonly HandlerTable<object, ListenerDelegate> listeners = new();

    public void Register(object key, ListenerDelegate listener) => listeners.Add(key, listener);

    public void UnRegister(object key, ListenerDelegate listener) => listeners.Remove(key, listener);

    /// <summary>Removes all listeners of an event.</summary>
    public void Destory(object key) => listeners.Remove(key);

    /// <summary>Sends an event to its listeners.</summary>
    public void Dispatcher(object key, EventData data) =>
        listeners.Dispatch(key, data, static (listener, data) => listener(data));
}
