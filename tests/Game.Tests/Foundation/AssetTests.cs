/*
 * Runs a game without a player and checks that art is found, lent, given back to its pool and
 * replaced when it is missing. Loaders answer through a callback, so the tests start a load and
 * then let the driver run frames until something has arrived. xUnit builds a new instance of the
 * class for each test, so every test has its own game, and Dispose ends it before the next one
 * starts.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public sealed class AssetTests : IDisposable
{
    readonly TestGame game = new();

    static ResManager Resources => ResManager.Instance;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Turns a loader with a callback into a plain call: the callback stores the copy, and frames
    /// run until it is set. This works whether the loader answers at once or some frames later. The
    /// caller owns the copy until it passes it to PoolRecovery.
    /// </summary>
    T Lend<T>(Action<Action<T>> load) where T : Node
    {
        T? lent = null;
        load(copy => lent = copy);
        Assert.True(game.Driver.RunUntil(() => lent is not null), "Nothing was lent.");
        return lent!;
    }

    [Fact]
    public void PoolsReuseTheLastReturnedCopyInACleanState()
    {
        var loader = ResLoadMgr.Instance;
        var heart = Lend<FlyingReward>(loader.LoadFlyAniEffect);
        var other = Lend<FlyingReward>(loader.LoadFlyAniEffect);
        Assert.NotSame(heart, other);

        var shop = Host.Current.Screen.Add(new RectNode());
        shop.Add(heart);
        // These changes and the running fade are what the pool must undo before it lends the copy
        // again.
        heart.Scale = new(3);
        heart.Anchor = Anchor.Top;
        heart.Offset = new(50, 60);
        heart.Alpha = 0.2f;
        heart.Icon.Active = false;
        heart.FadeTo(0, 1);
        // The order matters: heart goes back last, so it must be lent first. It is returned twice,
        // and the second return must not count, or the second load below would lend heart again
        // instead of other.
        Resources.PoolRecovery(other);
        Resources.PoolRecovery(heart);
        Resources.PoolRecovery(heart);
        game.Driver.RunFrames(3);
        Assert.False(heart.IsLive);

        Assert.Same(heart, Lend<FlyingReward>(loader.LoadFlyAniEffect));
        Assert.True(heart is { IsLive: true, Alpha: 1, Position: { X: 0, Y: 0 }, Scale.X: 1, Icon.Active: true });
        Assert.Same(other, Lend<FlyingReward>(loader.LoadFlyAniEffect));

        // Pooled copies may be destroyed with the view that they were left in, before or after they are returned.
        shop.Add(heart);
        shop.Destroy();
        Resources.PoolRecovery(heart);
        // Heart was destroyed together with the shop and returned afterwards, so the pool has to
        // lend another copy.
        Assert.NotSame(heart, Lend<FlyingReward>(loader.LoadFlyAniEffect));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void MissingAssetsShowAPlaceholderAndAreLoggedOnce()
    {
        var icon = new Image();
        // The second round asks for the same names again, which must not add to the log.
        for (int i = 0; i < 2; i++)
        {
            ResLoadMgr.Instance.LoadCommonIcon(icon, "nobody drew this");
            Assert.Same(Placeholders.Sprite, Things.SpriteOf("gaer"));
            Assert.Same(Placeholders.Sprite, Lend<Image>(call => Resources.LoadPools("Assets/Res/nothing.prefab", call)).Sprite);
        }
        Assert.Same(Placeholders.Sprite, icon.Sprite);
        Assert.Same(Placeholders.Model, Lend<Node>(call => ResLoadMgr.Instance.Loadmodel("nothing", call)).Get<Model>()!.Shape);
        // Seven requests were made, but for four different names: the icon, "gaer", the prefab and
        // the model. Each is logged once.
        Assert.Equal(4, game.Faults.Count);
        Assert.Contains(game.Faults, fault => fault.Contains("图片加载失败：nobody drew this"));

        // An empty name leaves the picture as it is.
        ResLoadMgr.Instance.LoadCommonIcon(icon, "");
        Assert.Same(Placeholders.Sprite, icon.Sprite);
    }

    [Fact]
    public void EveryLoaderFindsItsAsset()
    {
        foreach (var loader in typeof(ResLoadMgr).GetMethods())
        {
            var asks = loader.GetParameters();
            // Keeps the loaders whose last parameter is a generic callback for a Node or a class
            // derived from it. The list pattern also drops methods without parameters.
            if (asks is not [.., { ParameterType: { IsGenericType: true } call }] || !call.GenericTypeArguments[0].IsAssignableTo(typeof(Node))) continue;
            Node? lent = null;
            // Action is contravariant, so this one delegate fits callbacks for every kind of Node.
            Action<Node> lend = copy => lent = copy;
            // Fills each int parameter with 1002 and each other one with "RewardObj". The callback
            // goes last, where the filter found it.
            loader.Invoke(ResLoadMgr.Instance, [.. asks[..^1].Select(value => value.ParameterType == typeof(int) ? 1002 : (object)"RewardObj"), lend]);
            Assert.True(game.Driver.RunUntil(() => lent is not null, timeout: 1), loader.Name);
        }
    }

    [Fact]
    public void PictureNamesFromTablesAndOtherPlayersAreResolved()
    {
        game.StartUp();
        var loader = ResLoadMgr.Instance;
        Shows("coin", icon => loader.LoadPro(icon, 1000));
        Shows("coins", icon => loader.LoadPro(icon, 1000, isGoldChange: true));
        Shows("chest", icon => loader.LoadPro(icon, -1));
        Shows("cup_gold", icon => loader.LoadCup(icon, 3));
        Shows("avatar5", icon => loader.LoadHeadIcon(icon, "5"));
        // Names of head icons come from other players and can be anything. "5" is kept, while "13"
        // and "../1" both end at avatar1, without a logged fault.
        Shows("avatar1", icon => loader.LoadHeadIcon(icon, "13"));
        Shows("avatar1", icon => loader.LoadHeadIcon(icon, "../1"));
        Shows("fox", icon => loader.LoadCommonIcon(icon, "ui_gh_gicon_1"));
        Shows("snail", icon => loader.LoadLaborIcn_big(icon, "ui_gh_gicon_40"));
        Shows("fox", icon => loader.LoadLaborIcn_big(icon, "strange"));
        Shows("duck", icon => loader.LoadModel(icon, "duck"));
        Assert.Empty(game.Faults);

        // Uses a new Image for each case, so a picture from the case before cannot pass for the
        // expected one.
        void Shows(string thing, Action<Image> load)
        {
            var icon = new Image();
            load(icon);
            Assert.True(game.Driver.RunUntil(() => icon.Sprite is not null), $"No {thing} came.");
            Assert.Equal(thing, icon.Sprite!.Name);
        }
    }

    [Fact]
    public void RewardsReachTheirCounterAndGoBackToThePool()
    {
        var counter = Host.Current.Screen.Add(new RectNode { Offset = new(300, 900) });
        List<int> landed = [];
        var coins = Lend<CoinShower>(ResLoadMgr.Instance.LoadCoinsAni);
        coins.FlyTo(counter, landed.Add);
        game.Driver.RunSeconds(1.25f);
        Assert.Empty(landed);
        game.Driver.RunSeconds(0.6f);
        // All six coins land between 1.25 and 1.85 seconds after the start. The callback gets the
        // number of coins still in the air, so it counts down to 0.
        Assert.Equal([5, 4, 3, 2, 1, 0], landed);
        Assert.True(game.Driver.RunUntil(() => !coins.IsLive, timeout: 1));

        // In the middle of the screen, the number appears above the counter.
        counter.Offset = Vector2.Zero;
        UtilsTools.FloatNumber(50, counter);
        // Single throws unless exactly one label matches. The test uses this twice: to find the
        // number, and later to show that it has gone.
        Label Number() => UIManager.Instance.CanvasOf(UILayer.Effect).GetBelow<Label>().Single(label => label.Text == "+50");
        game.Driver.RunSeconds(0.5f);
        Assert.True(Number().WorldPosition.Y > counter.WorldPosition.Y);
        game.Driver.RunSeconds(1);
        Assert.Throws<InvalidOperationException>(Number);
        Assert.Equal(Vector3.One, counter.Scale);
    }

    [Fact]
    public void EveryEffectEndsByItself()
    {
        foreach (var (address, make) in Layouts.All)
        {
            // The layout is built here only to learn its type. The effect under test is lent by
            // the pool.
            if (make() is not ParticleEffect) continue;
            var effect = Lend<Effect>(call => Resources.LoadPools(address, call));
            Assert.True(game.Driver.RunUntil(() => !effect.IsLive, timeout: 5), address);
        }
    }
}
