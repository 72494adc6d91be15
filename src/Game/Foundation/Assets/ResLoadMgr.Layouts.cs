namespace Tumbletray.Game;

/// <summary>Effects, flying rewards and other small layouts that come again and again. They are lent as <see cref="ResManager.LoadPools"/> says.</summary>
public sealed partial class ResLoadMgr
{
    /// <summary>Three alike have become one bright moment.</summary>
    public void LoadMergeEffect(Action<Effect> call) => Lend(Layouts.Merge, call);

    public void LoadCoinsAni(Action<CoinShower> call) => Lend(Layouts.Coins, call);

    /// <summary>Give it a picture and a place, and let it fly.</summary>
    public void LoadFlyAniEffect(Action<FlyingThing> call) => Lend(Layouts.Flying, call);

    /// <summary>For an amount that floats up. Give it back when it has gone.</summary>
    public void LoadNumAni(Action<Label> call) => Lend(Layouts.Amount, call);

    static void Lend<T>(Layout<T> layout, Action<T> call) where T : Node => ResManager.Instance.LoadPools(layout.Address, call);
}
