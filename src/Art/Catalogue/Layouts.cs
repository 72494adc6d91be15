namespace Tumbletray.Art;

/// <summary>The address of a layout, and the type of node that it creates.</summary>
/// <param name="Address">The key by which the game requests the layout. It looks like a path, but there is no such file.</param>
public sealed record Layout<T>(string Address) where T : Node;

/// <summary>Effects and small layouts. Each request creates a new node, so pools keep used ones.</summary>
public static class Layouts
{
    static readonly Dictionary<string, Func<Node>> all = [];

    /// <summary>The function that creates each layout, by address.</summary>
    public static IReadOnlyDictionary<string, Func<Node>> All => all;

    public static readonly Layout<ParticleEffect> MergeEffect =
        Register("Assets/Res/Prefab/TX_Prefab/mergeEffect.prefab", () => new ParticleEffect(ParticleEffects.Flash, ParticleEffects.Wave, ParticleEffects.Merge));
    public static readonly Layout<CoinShower> CoinShower = Register("Assets/Res/UIPrefab/Common/Coins.prefab", () => new CoinShower());
    public static readonly Layout<FlyingReward> FlyingReward = Register("Assets/Res/Prefab/TX_Prefab/StarLizi/RewardObj.prefab", () => new FlyingReward());
    public static readonly Layout<Label> Amount = Register("Assets/Res/UIPrefab/Common/Num.prefab", () => new Label("", TextStyles.OnScene));

    static Layout<T> Register<T>(string address, Func<T> create) where T : Node
    {
        all.Add(address, create);
        return new(address);
    }
}
