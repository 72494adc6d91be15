namespace Tumbletray.Game;

/// <summary>Loads assets by their address. Callbacks come on a later frame. Missing assets are logged.</summary>
public sealed class ResManager : Singleton<ResManager>
{
    readonly ObjectPool pools = new();

    /// <summary>
    /// Loads an asset. Each request for a node creates a new one, which belongs to the caller. All other assets are shared.
    /// </summary>
    public void Load<T>(string address, Action<T> onLoaded, Action? onFailed = null) where T : class => LoadProcess(address, onLoaded, onFailed);

    /// <summary>Like <see cref="Load"/>, but returns the request, so that a progress bar can show how much has arrived.</summary>
    public AssetRequest LoadProcess<T>(string address, Action<T> onLoaded, Action? onFailed = null) where T : class =>
        Host.Current.Assets.Load(address, loading =>
        {
            if (loading.Result is T asset)
            {
                onLoaded(asset);
                return;
            }
            // The log says that the asset has another type.
            if (!loading.HasFailed) DebugLog.LogEorr($"加载资源错误：{address}===no {typeof(T).Name}");
            onFailed?.Invoke();
        });

    /// <summary>
    /// Takes a copy of a layout from its pool and restores its initial state. If a copy is idle, <paramref name="onReady"/> gets it at
    /// once, otherwise on a later frame. UI nodes are placed on <see cref="UILayer.Effect"/>, above pages and pop-ups, and other nodes in
    /// the world. The caller can move them elsewhere. An <see cref="Effect"/> returns to the pool by itself when it has ended. Return
    /// anything else with <see cref="ReturnToPool"/>.
    /// </summary>
    public void LoadPools<T>(string address, Action<T> onReady) where T : Node => pools.Spawn(address, copy => onReady((T)copy));

    /// <summary>Stops all tweens of a copy and returns it to its pool.</summary>
    public void ReturnToPool(Node node)
    {
        if (node.Get<PooledCopy>() is { } copy) copy.ReturnToPool();
        // The log says that the node doesn't come from a pool.
        else DebugLog.LogEorr($"当前对象池未注册！！！{node}");
    }

    private protected override void OnFirstUse() => GameArt.Provide(Host.Current.Assets);

    [Obsolete("Use ReturnToPool")] public void PoolRecovery(Node obj) => ReturnToPool(obj);
}
