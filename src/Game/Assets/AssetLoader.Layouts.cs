namespace Tumbletray.Game;

/// <summary>
/// Effects, flying rewards and other small layouts that are used again and again. They come from a pool, see
/// <see cref="ResManager.LoadPools"/>.
/// </summary>
public sealed partial class ResLoadMgr // alias AssetLoader
{
    /// <summary>The flash when a set clears.</summary>
    public void LoadMergeEffect(Action<Effect> onLoaded) => LoadFromPool(Layouts.MergeEffect, onLoaded);

    public void LoadCoinsAni(Action<CoinShower> onLoaded) => LoadFromPool(Layouts.CoinShower, onLoaded);

    /// <summary>A flying reward. The caller sets its picture and position and starts its flight.</summary>
    public void LoadFlyingReward(Action<FlyingReward> onLoaded) => LoadFromPool(Layouts.FlyingReward, onLoaded);

    /// <summary>
    /// A label for an amount that floats up. Return it with <see cref="ResManager.ReturnToPool"/> when it has disappeared.
    /// </summary>
    public void LoadNumAni(Action<Label> onLoaded) => LoadFromPool(Layouts.Amount, onLoaded);

    static void LoadFromPool<T>(Layout<T> layout, Action<T> onLoaded) where T : Node => ResManager.Instance.LoadPools(layout.Address, onLoaded);

    [Obsolete("Use LoadFlyingReward")] public void LoadFlyAniEffect(Action<FlyingReward> onLoaded) => LoadFlyingReward(onLoaded);
}
