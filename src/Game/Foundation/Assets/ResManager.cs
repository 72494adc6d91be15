namespace Tumbletray.Game;

/// <summary>
/// The door to everything that is found by its address. Answers come on a later frame; what is missing has left a line in
/// the log then.
/// </summary>
public sealed class ResManager : Singleton<ResManager>
{
    readonly ObjectPool pools = new();

    /// <summary>Nodes are made anew for every request and belong to the caller; all else is shared.</summary>
    public void Load<T>(string path, Action<T> call, Action? failCall = null) where T : class => LoadProcess(path, call, failCall);

    /// <summary>For what comes over the network: the answer tells at any time how much has arrived.</summary>
    public Loading LoadProcess<T>(string path, Action<T> call, Action? failCall = null) where T : class =>
        Host.Current.Catalogue.Load(path, loading =>
        {
            if (loading.Result is T asset)
            {
                call(asset);
                return;
            }
            if (!loading.Failed) DebugLog.LogEorr($"加载资源错误：{path}===no {typeof(T).Name}");
            failCall?.Invoke();
        });

    /// <summary>
    /// Lends a copy of a layout that comes again and again; it looks as if it were new. Within the call when one is idle,
    /// else on a later frame. It lies above all views, or in the world when it isn't part of the interface, until it is put
    /// elsewhere. An <see cref="Effect"/> goes back by itself when it has played out; all else is given back with
    /// <see cref="PoolRecovery"/>.
    /// </summary>
    public void LoadPools<T>(string path, Action<T> call) where T : Node => pools.Spawn(path, copy => call((T)copy));

    /// <summary>Ends all movements of a copy and keeps it for the next who asks.</summary>
    public void PoolRecovery(Node obj)
    {
        if (obj.Get<PooledCopy>() is { } copy) copy.Return();
        else DebugLog.LogEorr($"当前对象池未注册！！！{obj}");
    }

    private protected override void Begin() => GameArt.Provide(Host.Current.Catalogue);
}
