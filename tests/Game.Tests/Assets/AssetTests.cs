/*
 * Checks how pictures, models and effects get from the loaders to the screen, and how pooled
 * copies return. Loaders hand over their result through a callback, possibly frames later, so
 * LoadCopy and the other helpers run the game until it arrives. Most tests need no start-up; the
 * one that resolves item pictures starts the game fully because those names come from tables.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public sealed class AssetTests : IDisposable
{
    readonly TestGame game = new();

    static ResManager Resources => ResManager.Instance;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Wraps a loader with a callback as a call that returns the copy. It runs frames until the
    /// callback has been called and fails if that takes too long.
    /// </summary>
    T LoadCopy<T>(Action<Action<T>> load) where T : Node
    {
        T? loaded = null;
        load(copy => loaded = copy);
        Assert.True(game.Driver.RunUntil(() => loaded is not null), "Nothing was loaded.");
        return loaded!;
    }

    [Fact]
    public void PoolsReuseTheLastReturnedCopyInACleanState()
    {
        var loader = AssetLoader.Instance;
        var first = LoadCopy<FlyingReward>(loader.LoadFlyingReward);
        var second = LoadCopy<FlyingReward>(loader.LoadFlyingReward);
        Assert.NotSame(first, second);

        var view = Host.Current.Screen.Add(new RectNode());
        view.Add(first);
        // Changes what a user of the copy might leave behind, including a fade that is still
        // running, so that the checks below can tell whether the pool resets it.
        first.Scale = new(3);
        first.Anchor = Anchor.Top;
        first.Offset = new(50, 60);
        first.Alpha = 0.2f;
        first.Icon.Active = false;
        first.FadeTo(0, 1);
        Resources.ReturnToPool(second);
        Resources.ReturnToPool(first);
        // Returning the same copy twice must not store it twice. Otherwise the next two loads
        // would both get this copy and two users would share one node.
        Resources.ReturnToPool(first);
        game.Driver.RunFrames(3);
        Assert.False(first.IsLive);

        // The copy returned last comes out first, and the one returned before it comes second.
        Assert.Same(first, LoadCopy<FlyingReward>(loader.LoadFlyingReward));
        Assert.True(first is { IsLive: true, Alpha: 1, Position: { X: 0, Y: 0 }, Scale.X: 1, Icon.Active: true });
        Assert.Same(second, LoadCopy<FlyingReward>(loader.LoadFlyingReward));

        // Pooled copies may be destroyed with the view that they were left in, before or after they are returned.
        view.Add(first);
        view.Destroy();
        // The copy was destroyed together with its view, so the pool must not hand it out again.
        Resources.ReturnToPool(first);
        Assert.NotSame(first, LoadCopy<FlyingReward>(loader.LoadFlyingReward));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void MissingAssetsShowAPlaceholderAndAreLoggedOnce()
    {
        var icon = new Image();
        // The second round repeats the same three failures, which must not be logged again.
        for (int i = 0; i < 2; i++)
        {
            AssetLoader.Instance.LoadCommonIcon(icon, "nobody drew this");
            Assert.Same(Placeholders.Sprite, Things.SpriteOf("gaer"));
            Assert.Same(Placeholders.Sprite, LoadCopy<Image>(call => Resources.LoadPools("Assets/Res/nothing.prefab", call)).Sprite);
        }
        Assert.Same(Placeholders.Sprite, icon.Sprite);
        Assert.Same(Placeholders.Model, LoadCopy<Node>(call => AssetLoader.Instance.LoadObject("nothing", call)).Get<Model>()!.Shape);
        // Three different names in the loop and the missing model after it make four entries,
        // although seven loads failed.
        Assert.Equal(4, game.LoggedProblems.Count);
        Assert.Contains(game.LoggedProblems, fault => fault.Contains("图片加载失败：nobody drew this"));

        // An empty name leaves the picture as it is.
        AssetLoader.Instance.LoadCommonIcon(icon, "");
        Assert.Same(Placeholders.Sprite, icon.Sprite);
    }

    [Fact]
    public void EveryLoaderFindsItsAsset()
    {
        // Finds the loaders by reflection, so a newly added one is tested without changing this
        // test.
        foreach (var loader in typeof(AssetLoader).GetMethods())
        {
            var parameters = loader.GetParameters();
            // A loader counts if its last parameter is a generic callback whose argument is a
            // Node. Methods that fill an existing picture are passed over.
            bool loadsNode = parameters is [.., { ParameterType: { IsGenericType: true } callbackType }]
                && callbackType.GenericTypeArguments[0].IsAssignableTo(typeof(Node));
            if (!loadsNode) continue;
            Node? loaded = null;
            // One Action<Node> fits every such loader, because an Action of a base type can stand
            // in for an Action of a derived type.
            Action<Node> onLoaded = copy => loaded = copy;
            // Numbers become 1002 and other parameters become a string. A loader with a parameter
            // of another type would make Invoke throw here.
            var arguments = parameters[..^1].Select(static parameter => parameter.ParameterType == typeof(int) ? 1002 : (object)"RewardObj");
            loader.Invoke(AssetLoader.Instance, [.. arguments, onLoaded]);
            Assert.True(game.Driver.RunUntil(() => loaded is not null, timeout: 1), loader.Name);
        }
    }

    [Fact]
    public void PictureNamesFromTablesAndOtherPlayersAreResolved()
    {
        game.StartUp();
        var loader = AssetLoader.Instance;
        AssertShows("coin", icon => loader.LoadItemIcon(icon, ItemId.Coin));
        AssertShows("coins", icon => loader.LoadItemIcon(icon, ItemId.Coin, showsCoinPile: true));
        AssertShows("chest", icon => loader.LoadItemIcon(icon, -1));
        AssertShows("cup_gold", icon => loader.LoadCup(icon, 3));
        AssertShows("avatar5", icon => loader.LoadHeadIcon(icon, "5"));
        // Head icons that aren't known, including text shaped like a path, fall back to the first
        // avatar.
        AssertShows("avatar1", icon => loader.LoadHeadIcon(icon, "13"));
        AssertShows("avatar1", icon => loader.LoadHeadIcon(icon, "../1"));
        AssertShows("fox", icon => loader.LoadCommonIcon(icon, "ui_gh_gicon_1"));
        AssertShows("snail", icon => loader.LoadLaborIcn_big(icon, "ui_gh_gicon_40"));
        AssertShows("fox", icon => loader.LoadLaborIcn_big(icon, "strange"));
        AssertShows("duck", icon => loader.LoadObjectIcon(icon, "duck"));
        // The fallbacks for odd names above are expected results and must not be logged as
        // problems.
        Assert.Empty(game.LoggedProblems);

        void AssertShows(string picture, Action<Image> load)
        {
            // A fresh image has no sprite, so the first one to appear must come from this load.
            var icon = new Image();
            load(icon);
            Assert.True(game.Driver.RunUntil(() => icon.Sprite is not null), $"{picture} hasn't appeared.");
            Assert.Equal(picture, icon.Sprite!.Name);
        }
    }

    [Fact]
    public void RewardsReachTheirCounterAndGoBackToThePool()
    {
        var counter = Host.Current.Screen.Add(new RectNode { Offset = new(300, 900) });
        List<int> landed = [];
        var coins = LoadCopy<CoinShower>(AssetLoader.Instance.LoadCoinsAni);
        coins.FlyTo(counter, landed.Add);
        game.Driver.RunSeconds(1.25f);
        // Nothing has landed after 1.25 seconds, and all six coins have by 1.85 seconds.
        Assert.Empty(landed);
        game.Driver.RunSeconds(0.6f);
        // The callback receives the number of coins still in the air, so 0 marks the last one.
        Assert.Equal([5, 4, 3, 2, 1, 0], landed);
        Assert.True(game.Driver.RunUntil(() => !coins.IsLive, timeout: 1));

        // In the middle of the screen, the number appears above the counter.
        counter.Offset = Vector2.Zero;
        RewardAnimator.FloatNumber(50, counter);
        // Looks the label up anew at each call. Single throws once the label is gone, which is
        // what the check for InvalidOperationException below relies on.
        Label Number() => UIManager.Instance.CanvasOf(UILayer.Effect).Descendants<Label>().Single(label => label.Text == "+50");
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
            // Makes one instance only to learn its type; the effect that is tested comes from the
            // pool.
            if (make() is not ParticleEffect) continue;
            var effect = LoadCopy<Effect>(call => Resources.LoadPools(address, call));
            // Nobody returns the effect here, so it has to leave the screen by its own means.
            Assert.True(game.Driver.RunUntil(() => !effect.IsLive, timeout: 5), address);
        }
    }
}
