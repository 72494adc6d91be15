namespace Tumbletray.Game;

/// <summary>
/// How views and widgets hear of changes: from the moment they are there until they are gone, so nobody has to let go.
/// Say it once, in the constructor.
/// </summary>
public static class Listening
{
    public static void Listen(this Lifecycle owner, EventEnum key, Action heard) => owner.Listen(key, _ => heard());

    public static void Listen(this Lifecycle owner, EventEnum key, EventHandle heard) =>
        owner.WhileLive(() => EventGlobal.AddEvent(key, heard), () => EventGlobal.RemoveEvent(key, heard));

    public static void Listen(this Lifecycle owner, UILevelEvent key, EventConter.ListenerDelegate heard) =>
        owner.WhileLive(() => EventConter.Instance.Register(key, heard), () => EventConter.Instance.UnRegister(key, heard));

    /// <summary>Shows how things are: whenever the owner appears, each time that one of these is told, and in a new language.</summary>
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

    /// <summary>Calls once a second, and at once when the owner appears: for everything that counts down.</summary>
    public static void EachSecond(this Lifecycle owner, Action show) => owner.Follow(show, EventEnum.UpdateAcitityTime);
}
