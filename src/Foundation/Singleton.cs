namespace Tumbletray.Game;

/// <summary>An object that exists once in a running game. It is created when <see cref="Instance"/> is first read.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    public static T Instance => Host.Current.Service<T>(static instance => instance.OnFirstUse());

    /// <summary>Called once, right after creation. <see cref="Instance"/> already returns this object then.</summary>
    private protected virtual void OnFirstUse()
    {
    }
}

/// <summary>
/// A component that exists once in a running game: the first one that becomes live. <see cref="Instance"/> is null before that. It still
/// returns a destroyed component until another one takes its place. An override of <see cref="OnCreated"/> must call the base method.
/// Nothing uses this class at present.
/// </summary>
public abstract class SingletonMono<T> : Component where T : SingletonMono<T>
{
    public static T Instance => Host.Current.Service<Registration>().Component!;

    protected override void OnCreated()
    {
        var registration = Host.Current.Service<Registration>();
        if (registration.Component is not { IsDestroyed: false }) registration.Component = (T)this;
    }

    sealed class Registration
    {
        public T? Component;
    }
}
