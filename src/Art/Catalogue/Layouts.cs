namespace Tumbletray.Art;

/// <summary>Effects and small layouts by their addresses. Each request gets a new one, so pools keep what has been used.</summary>
public static class Layouts
{
    const string Effects = "Assets/Res/Prefab/", Common = "Assets/Res/UIPrefab/Common/";

    public static readonly Dictionary<string, Func<Node>> All = new()
    {
        // On the board
        [Effects + "TX_Prefab/mergeEffect.prefab"] = () => new ParticleEffect(Bursts.Flash, Bursts.Wave, Bursts.Merge),
        [Effects + "CoinStarEnd 1.prefab"] = () => new ParticleEffect(Bursts.Flash, Bursts.Landing),
        [Effects + "magnet_Effect.prefab"] = () => new ParticleEffect(Bursts.Pull),
        [Effects + "Lightning.prefab"] = () => new ParticleEffect(Bursts.Bolt, Bursts.Flash, Bursts.Sparks),
        [Effects + "TX_Prefab/sandian_xiaochu.prefab"] = () => new ParticleEffect(Bursts.Flash, Bursts.Sparks),
        [Effects + "RocketBoomFog.prefab"] = () => new ParticleEffect(Bursts.Flash, Bursts.Puff),
        [Effects + "slingshotHit.prefab"] = () => new ParticleEffect(Bursts.Wave, Bursts.Puff),
        [Effects + "tuowei.prefab"] = () => new FlyingThing(),
        [Effects + "TX_Prefab/RocketAni/FlyAniRocket.prefab"] = () => Flying("rocket"),
        ["Assets/Res/Effect/Prefab/Clock_Effect.prefab"] = () => new LightStreaks(),

        // Rewards on their way to where they are counted
        [Common + "Coins.prefab"] = () => new CoinShower(),
        [Common + "CoinReser.prefab"] = () => new CoinShower(),
        [Effects + "TeamPowerFly.prefab"] = () => Flying("coin"),
        [Common + "Power.prefab"] = () => Flying("heart"),
        [Common + "PowerLiveBank.prefab"] = () => Flying("heart"),
        [Common + "PowerNum.prefab"] = () => Flying("heart"),
        [Common + "WxPower.prefab"] = () => Flying("heart_infinite"),
        [Common + "ClockFly.prefab"] = () => Flying("clock"),
        [Common + "SkillItem.prefab"] = () => new FlyingThing(),
        [Common + "CollectReward.prefab"] = () => new FlyingThing(),
        [Effects + "TX_Prefab/StarLizi/RewardObj.prefab"] = () => new FlyingThing(),
        [Effects + "TX_Prefab/StarLizi/AreLizi.prefab"] = () => Flying("star"),
        [Effects + "TX_Prefab/StarLizi/HomeClothLizi.prefab"] = () => Flying("star"),
        [Common + "FinishStarEnd.prefab"] = () => new ParticleEffect(Bursts.Flash, Bursts.Landing),
        [Effects + "abyssalLight/ItemLight.prefab"] = () => new ShiningRays(),

        // What a level has brought to the events in the hall
        [Common + "StarJump.prefab"] = () => Flying("star"),
        [Common + "RaceCarStar.prefab"] = () => Flying("star"),
        [Common + "Collect.prefab"] = () => Flying("crown"),
        [Common + "jewel.prefab"] = () => Flying("gemred"),
        [Common + "MagnifyingGlassAni.prefab"] = () => Flying("magnifier"),
        [Common + "NaviResu.prefab"] = () => Flying("compass"),
        [Common + "TreasureGet.prefab"] = () => Flying("find_spyglass"),
        [Common + "TeamTreasureGet.prefab"] = () => Flying("chest"),
        [Common + "TeamBattleGet.prefab"] = () => Flying("shield"),
        [Common + "ArenaAward.prefab"] = () => Flying("glove"),
        [Common + "ArenaGet.prefab"] = () => Flying("glove"),
        [Common + "HiddenGet.prefab"] = () => Flying("pickaxe"),
        [Common + "NewDaily.prefab"] = () => Flying("flame"),
        [Common + "VaultHeist.prefab"] = () => Flying("key"),

        // Amounts that float up
        [Common + "Num.prefab"] = Number,
        [Common + "FlyWorld.prefab"] = Number,
        ["Assets/Res/UIPrefab/UIRewardFlyView/ShowOrderLerp.prefab"] = Number,
    };

    static FlyingThing Flying(string thing) => new(Things.Portrait(thing) ?? StandIns.Sprite);

    static Label Number() => new("", Lettering.OnScene);
}
