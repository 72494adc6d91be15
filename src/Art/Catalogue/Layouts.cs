namespace Tumbletray.Art;

/// <summary>The address of a layout, and what is found there.</summary>
public sealed record Layout<T>(string Address) where T : Node;

/// <summary>Effects and small layouts. Each request gets a new one, so pools keep what has been used.</summary>
public static class Layouts
{
    /// <summary>Some rewards are told by the name of what flies, which is a file in here.</summary>
    public const string Flights = Effects + "TX_Prefab/StarLizi/";

    const string Effects = "Assets/Res/Prefab/", Common = "Assets/Res/UIPrefab/Common/";

    static readonly Dictionary<string, Func<Node>> all = [];

    /// <summary>How each is made, by its address.</summary>
    public static IReadOnlyDictionary<string, Func<Node>> All => all;

    // On the board
    public static readonly Layout<ParticleEffect> Merge = New(Effects + "TX_Prefab/mergeEffect.prefab", () => new ParticleEffect(Bursts.Flash, Bursts.Wave, Bursts.Merge));
    public static readonly Layout<ParticleEffect> CoinLanding = New(Effects + "CoinStarEnd 1.prefab", () => new ParticleEffect(Bursts.Flash, Bursts.Landing));
    public static readonly Layout<ParticleEffect> Magnet = New(Effects + "magnet_Effect.prefab", () => new ParticleEffect(Bursts.Pull));
    public static readonly Layout<ParticleEffect> Lightning = New(Effects + "Lightning.prefab", () => new ParticleEffect(Bursts.Bolt, Bursts.Flash, Bursts.Sparks));
    public static readonly Layout<ParticleEffect> LightningHit = New(Effects + "TX_Prefab/sandian_xiaochu.prefab", () => new ParticleEffect(Bursts.Flash, Bursts.Sparks));
    public static readonly Layout<ParticleEffect> RocketFog = New(Effects + "RocketBoomFog.prefab", () => new ParticleEffect(Bursts.Flash, Bursts.Puff));
    public static readonly Layout<ParticleEffect> SlingshotHit = New(Effects + "slingshotHit.prefab", () => new ParticleEffect(Bursts.Wave, Bursts.Puff));
    public static readonly Layout<FlyingThing> BoxTrail = New(Effects + "tuowei.prefab", () => new FlyingThing());
    public static readonly Layout<FlyingThing> Rocket = New(Effects + "TX_Prefab/RocketAni/FlyAniRocket.prefab", () => Flying("rocket"));
    public static readonly Layout<LightStreaks> ClockStreaks = New("Assets/Res/Effect/Prefab/Clock_Effect.prefab", () => new LightStreaks());

    // Rewards on their way to where they are counted
    public static readonly Layout<CoinShower> Coins = New(Common + "Coins.prefab", () => new CoinShower());
    public static readonly Layout<CoinShower> CoinReserve = New(Common + "CoinReser.prefab", () => new CoinShower());
    public static readonly Layout<FlyingThing> TeamCoin = New(Effects + "TeamPowerFly.prefab", () => Flying("coin"));
    public static readonly Layout<FlyingThing> Life = New(Common + "Power.prefab", () => Flying("heart"));
    public static readonly Layout<FlyingThing> BankedLife = New(Common + "PowerLiveBank.prefab", () => Flying("heart"));
    public static readonly Layout<FlyingThing> LifeNumber = New(Common + "PowerNum.prefab", () => Flying("heart"));
    public static readonly Layout<FlyingThing> UnlimitedLives = New(Common + "WxPower.prefab", () => Flying("heart_infinite"));
    public static readonly Layout<FlyingThing> Clock = New(Common + "ClockFly.prefab", () => Flying("clock"));
    public static readonly Layout<FlyingThing> Booster = New(Common + "SkillItem.prefab", () => new FlyingThing());
    public static readonly Layout<FlyingThing> Reward = New(Common + "CollectReward.prefab", () => new FlyingThing());
    public static readonly Layout<FlyingThing> FlyingReward = New(Flights + "RewardObj.prefab", () => new FlyingThing());
    public static readonly Layout<FlyingThing> AreaStar = New(Flights + "AreLizi.prefab", () => Flying("star"));
    public static readonly Layout<FlyingThing> HomeStar = New(Flights + "HomeClothLizi.prefab", () => Flying("star"));
    public static readonly Layout<ParticleEffect> StarLanding = New(Common + "FinishStarEnd.prefab", () => new ParticleEffect(Bursts.Flash, Bursts.Landing));
    public static readonly Layout<ShiningRays> Shine = New(Effects + "abyssalLight/ItemLight.prefab", () => new ShiningRays());

    // What a level has brought to the events in the hall
    public static readonly Layout<FlyingThing> JumpStar = New(Common + "StarJump.prefab", () => Flying("star"));
    public static readonly Layout<FlyingThing> RaceStar = New(Common + "RaceCarStar.prefab", () => Flying("star"));
    public static readonly Layout<FlyingThing> Crown = New(Common + "Collect.prefab", () => Flying("crown"));
    public static readonly Layout<FlyingThing> Jewel = New(Common + "jewel.prefab", () => Flying("gemred"));
    public static readonly Layout<FlyingThing> Magnifier = New(Common + "MagnifyingGlassAni.prefab", () => Flying("magnifier"));
    public static readonly Layout<FlyingThing> Compass = New(Common + "NaviResu.prefab", () => Flying("compass"));
    public static readonly Layout<FlyingThing> Spyglass = New(Common + "TreasureGet.prefab", () => Flying("find_spyglass"));
    public static readonly Layout<FlyingThing> TeamChest = New(Common + "TeamTreasureGet.prefab", () => Flying("chest"));
    public static readonly Layout<FlyingThing> TeamShield = New(Common + "TeamBattleGet.prefab", () => Flying("shield"));
    public static readonly Layout<FlyingThing> ArenaPrize = New(Common + "ArenaAward.prefab", () => Flying("glove"));
    public static readonly Layout<FlyingThing> ArenaGlove = New(Common + "ArenaGet.prefab", () => Flying("glove"));
    public static readonly Layout<FlyingThing> Pickaxe = New(Common + "HiddenGet.prefab", () => Flying("pickaxe"));
    public static readonly Layout<FlyingThing> Flame = New(Common + "NewDaily.prefab", () => Flying("flame"));
    public static readonly Layout<FlyingThing> VaultKey = New(Common + "VaultHeist.prefab", () => Flying("key"));

    // Amounts that float up
    public static readonly Layout<Label> Amount = New(Common + "Num.prefab", Number);
    public static readonly Layout<Label> WorldAmount = New(Common + "FlyWorld.prefab", Number);
    public static readonly Layout<Label> RisingAmount = New("Assets/Res/UIPrefab/UIRewardFlyView/ShowOrderLerp.prefab", Number);

    static Layout<T> New<T>(string address, Func<T> make) where T : Node
    {
        all.Add(address, make);
        return new(address);
    }

    static FlyingThing Flying(string thing) => new(Things.Portrait(thing));

    static Label Number() => new("", Lettering.OnScene);
}
