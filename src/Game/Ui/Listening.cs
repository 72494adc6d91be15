namespace Tumbletray.Game;

/// <summary>
/// Subscriptions for views and widgets, made once in the constructor. They are active while their owner is live and need no unsubscribing.
/// </summary>
public static class Listening
{
    public static void Listen(this Lifecycle owner, EventEnum key, Action heard) => owner.Listen(key, _ => heard());

    public static void Listen(this Lifecycle owner, EventEnum key, EventHandle heard) =>
        owner.WhileLive(() => EventGlobal.AddEvent(key, heard), () => EventGlobal.RemoveEvent(key, heard));

    public static void Listen(this Lifecycle owner, UILevelEvent key, EventConter.ListenerDelegate heard) =>
        owner.WhileLive(() => EventConter.Instance.Register(key, heard), () => EventConter.Instance.UnRegister(key, heard));

    /// <summary>Calls <paramref name="show"/> whenever the owner becomes live, one of the events is sent or the language changes.</summary>
    public static void Follow(this Lifecycle owner, Action show, params EventEnum[] keys)
    {
        EventHandle heard = _ => show();
        LinkedListNode<Action>? language = null;
        owner.WhileLive(
            () =>
            {
                foreach (var key in keys) EventGlobal.AddEvent(key, heard);
                language = I18N.ListenLanguageChanged(show);
                show();
            },
            () =>
            {
                foreach (var key in keys) EventGlobal.RemoveEvent(key, heard);
                I18N.UnlistenLanguageChanged(language!);
            });
    }

    /// <summary>Calls <paramref name="show"/> once a second, and at once when the owner becomes live. Meant for countdowns.</summary>
    public static void EachSecond(this Lifecycle owner, Action show) => owner.Follow(show, EventEnum.UpdateAcitityTime);
}
