namespace Tumbletray.Game;

/// <summary>
/// Effects, flying rewards and other small layouts that come again and again. They are lent as
/// <see cref="ResManager.LoadPools"/> says.
/// </summary>
public sealed partial class ResLoadMgr
{
    const string Effects = "Assets/Res/Prefab/", Layouts = "Assets/Res/UIPrefab/Common/";

    static ResManager Resources => ResManager.Instance;

    // On the board
    public void LoadMergeEffect(Action<Effect> call) => Resources.LoadPools(Effects + "TX_Prefab/mergeEffect.prefab", call);
    public void LoadCleFlyKeyEffect(Action<Effect> call) => Resources.LoadPools(Effects + "CoinStarEnd 1.prefab", call);
    public void LoadMangetEffect(Action<Effect> call) => Resources.LoadPools(Effects + "magnet_Effect.prefab", call);
    public void LoadFlashEffect1(Action<Effect> call) => Resources.LoadPools(Effects + "TX_Prefab/sandian_xiaochu.prefab", call);
    public void LoadFlashEffect_Flash(Action<Effect> call) => Resources.LoadPools(Effects + "Lightning.prefab", call);
    public void RocketFlyAni(Action<FlyingThing> call) => Resources.LoadPools(Effects + "TX_Prefab/RocketAni/FlyAniRocket.prefab", call);
    public void RocketBoomFog(Action<Effect> call) => Resources.LoadPools(Effects + "RocketBoomFog.prefab", call);
    public void BoxTuowei(Action<FlyingThing> call) => Resources.LoadPools(Effects + "tuowei.prefab", call);
    public void LoadslingshotHitEffect(Action<Effect> call) => Resources.LoadPools(Effects + "slingshotHit.prefab", call);
    public void LoadClockEffect(Action<LightStreaks> call) => Resources.LoadPools("Assets/Res/Effect/Prefab/Clock_Effect.prefab", call);

    // Rewards on their way to where they are counted
    public void LoadCoinsAni(Action<CoinShower> call) => Resources.LoadPools(Layouts + "Coins.prefab", call);
    public void LoadNumAni(Action<Label> call) => Resources.LoadPools(Layouts + "Num.prefab", call);
    public void LoadWorldFlyAni(Action<Label> call) => Resources.LoadPools(Layouts + "FlyWorld.prefab", call);
    public void LoadpowerAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "Power.prefab", call);
    public void LoadpowerLiveBankAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "PowerLiveBank.prefab", call);
    public void LoadWxpowerAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "WxPower.prefab", call);
    public void LoadWxpowerNumAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "PowerNum.prefab", call);
    public void LoadTeamGivePower(Action<FlyingThing> call) => Resources.LoadPools(Effects + "TeamPowerFly.prefab", call);
    public void LoadCoinReser(Action<CoinShower> call) => Resources.LoadPools(Layouts + "CoinReser.prefab", call);
    public void LoadGameStarFlyClock(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "ClockFly.prefab", call);
    public void LoadFlyAniEffect(string name, Action<FlyingThing> call) => Resources.LoadPools($"{Effects}TX_Prefab/StarLizi/{name}.prefab", call);
    public void Loadlizi(Action<Effect> call) => Resources.LoadPools(Layouts + "FinishStarEnd.prefab", call);
    public void LoadLightLoopEffect(Action<ShiningRays> call) => Resources.LoadPools(Effects + "abyssalLight/ItemLight.prefab", call);
    public void LoadSkillAni(int proId, Action<FlyingThing> call) => LendIcon("SkillItem.prefab", proId, call);
    public void LoadCollectReward(int proId, Action<FlyingThing> call) => LendIcon("CollectReward.prefab", proId, call);

    // What a level has brought to the events in the hall
    public void LoadCollectAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "Collect.prefab", call);
    public void LoadStarJumpAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "StarJump.prefab", call);
    public void LoadRaceCarStarAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "RaceCarStar.prefab", call);
    public void LoadJewelAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "jewel.prefab", call);
    public void LoadMagnifyingGlassAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "MagnifyingGlassAni.prefab", call);
    public void LoadNaviResuGlassAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "NaviResu.prefab", call);
    public void LoadTreasureAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "TreasureGet.prefab", call);
    public void LoadTeamTreasureAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "TeamTreasureGet.prefab", call);
    public void LoadTeamBattleAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "TeamBattleGet.prefab", call);
    public void LoadArenaAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "ArenaAward.prefab", call);
    public void LoadArenaGetAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "ArenaGet.prefab", call);
    public void LoadHiddenAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "HiddenGet.prefab", call);
    public void LoadVaultHeistAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "VaultHeist.prefab", call);
    public void LoadDailyAni(Action<FlyingThing> call) => Resources.LoadPools(Layouts + "NewDaily.prefab", call);

    /// <summary>Floats an amount up from a place below <paramref name="parent"/> and fades it.</summary>
    public void PlayFontPngAni(long earings, Vector3 startPos, Node parent, Action callBack) =>
        Resources.LoadPools("Assets/Res/UIPrefab/UIRewardFlyView/ShowOrderLerp.prefab", (Label number) =>
        {
            parent.Add(number);
            (number.Text, number.Active) = ($"+{earings}", earings > 0);
            (number.Position, number.Scale) = (startPos, new(0.8f));
            new Sequence()
                .Append(number.MoveToY(startPos.Y + 100, 1.5f))
                .Insert(1, number.FadeTo(0, 0.5f))
                .Then(callBack)
                .Finally(() => Resources.PoolRecovery(number));
        });

    void LendIcon(string layout, int proId, Action<FlyingThing> call) => Resources.LoadPools(Layouts + layout, (FlyingThing thing) =>
    {
        LoadPro(thing.Icon, proId, isGoldChange: true);
        call(thing);
    });
}
