namespace Tumbletray.Game;

/// <summary>
/// Effects, flying rewards and other small layouts that are used again and again. They come from a pool, see
/// <see cref="ResManager.LoadPools"/>.
/// </summary>
public sealed partial class ResLoadMgr
{
    /// <summary>The flash when three of a kind clear.</summary>
    public void LoadMergeEffect(Action<Effect> call) => Lend(Layouts.Merge, call);

    public void LoadCoinsAni(Action<CoinShower> call) => Lend(Layouts.Coins, call);

    /// <summary>A flying reward. The caller sets its picture and position and starts its flight.</summary>
    public void LoadFlyAniEffect(Action<FlyingThing> call) => Lend(Layouts.Flying, call);

    /// <summary>
    /// A label for an amount that floats up. Return it with <see cref="ResManager.PoolRecovery"/> when it has disappeared.
    /// </summary>
    public void LoadNumAni(Action<Label> call) => Lend(Layouts.Amount, call);

    static void Lend<T>(Layout<T> layout, Action<T> call) where T : Node => ResManager.Instance.LoadPools(layout.Address, call);
}
