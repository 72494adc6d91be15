namespace Tumbletray.Game;

/// <summary>The one object of its class in a running game, made when <see cref="Instance"/> is first read.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    public static T Instance => Host.Current.Service<T>(static made => made.Begin());

    /// <summary>Called once, when <see cref="Instance"/> answers already.</summary>
    private protected virtual void Begin()
    {
    }
}

/// <summary>
/// A component of which a game has one: the first that comes to life. <see cref="Instance"/> is null before that and
/// stays readable after its end, until another one comes. Who overrides <see cref="OnCreated"/> calls the base.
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
