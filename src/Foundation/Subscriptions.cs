namespace Tumbletray.Game;

/// <summary>
/// Subscriptions for views and widgets, made once in the constructor. They are active while their owner is live and need no unsubscribing.
/// </summary>
public static class Subscriptions
{
    public static void Listen(this Lifecycle owner, EventEnum key, Action handler) => owner.Listen(key, _ => handler());

    public static void Listen<T>(this Lifecycle owner, EventKey<T> key, Action<T> handler) where T : notnull =>
        owner.Listen(key.Key, args => handler((T)args[0]));

    static void Listen(this Lifecycle owner, EventEnum key, EventHandle handler) =>
        owner.WhileLive(() => EventGlobal.AddEvent(key, handler), () => EventGlobal.RemoveEvent(key, handler));

    /// <summary>
    /// Calls <paramref name="update"/> whenever the owner becomes live, one of the events is sent or the language changes.
    /// </summary>
    public static void KeepUpdated(this Lifecycle owner, Action update, params EventEnum[] keys)
    {
        EventHandle handler = _ => update();
        LinkedListNode<Action>? languageListener = null;
        owner.WhileLive(
            () =>
            {
                foreach (var key in keys) EventGlobal.AddEvent(key, handler);
                languageListener = I18N.ListenLanguageChanged(update);
                update();
            },
            () =>
            {
                foreach (var key in keys) EventGlobal.RemoveEvent(key, handler);
                I18N.UnlistenLanguageChanged(languageListener!);
            });
    }

    /// <summary>Calls <paramref name="update"/> once a second, and at once when the owner becomes live. Meant for countdowns.</summary>
    public static void EachSecond(this Lifecycle owner, Action update) => owner.KeepUpdated(update, EventGlobal.EverySecond);
}
