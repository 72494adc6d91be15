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
        [Effects + "RocketBoomFog.prefab"] = () => new ParticleEffect(Bursts.Flash, Bursts.Puff),
        [Effects + "slingshotHit.prefab"] = () => new ParticleEffect(Bursts.Wave, Bursts.Puff),

        // Rewards on their way
        [Common + "Coins.prefab"] = () => new CoinShower(),
        [Common + "Power.prefab"] = () => Flying("heart"),
        [Common + "PowerLiveBank.prefab"] = () => Flying("heart"),
        [Common + "WxPower.prefab"] = () => Flying("heart_infinite"),
        [Common + "ClockFly.prefab"] = () => Flying("clock"),
        [Common + "SkillItem.prefab"] = () => new FlyingThing(),
        [Common + "CollectReward.prefab"] = () => new FlyingThing(),
        [Common + "StarJump.prefab"] = () => Flying("star"),
        [Common + "FinishStarEnd.prefab"] = () => new ParticleEffect(Bursts.Flash, Bursts.Landing),
        [Effects + "TX_Prefab/StarLizi/RewardObj.prefab"] = () => new FlyingThing(),
        ["Assets/Res/UIPrefab/UIRewardFlyView/ShowOrderLerp.prefab"] = () => new Label("", Lettering.OnScene),
    };

    static FlyingThing Flying(string thing) => new(Things.Portrait(thing));
}
