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
    public void LoadMergeEffect(Action<Node> call) => Resources.LoadPools(Effects + "TX_Prefab/mergeEffect.prefab", call);
    public void LoadCleFlyKeyEffect(Action<Node> call) => Resources.LoadPools(Effects + "CoinStarEnd 1.prefab", call);
    public void LoadMangetEffect(Action<Node> call) => Resources.LoadPools(Effects + "magnet_Effect.prefab", call);
    public void LoadFlashEffect1(Action<Node> call) => Resources.LoadPools(Effects + "TX_Prefab/sandian_xiaochu.prefab", call);
    public void LoadFlashEffect_Flash(Action<Node> call) => Resources.LoadPools(Effects + "Lightning.prefab", call);
    public void RocketFlyAni(Action<Node> call) => Resources.LoadPools(Effects + "TX_Prefab/RocketAni/FlyAniRocket.prefab", call);
    public void RocketBoomFog(Action<Node> call) => Resources.LoadPools(Effects + "RocketBoomFog.prefab", call);
    public void BoxTuowei(Action<Node> call) => Resources.LoadPools(Effects + "tuowei.prefab", call);
    public void LoadClearRobotEffect(Action<Node> call) => Resources.LoadPools(Effects + "Robot.prefab", call);
    public void LoadslingshotHitEffect(Action<Node> call) => Resources.LoadPools(Effects + "slingshotHit.prefab", call);
    public void LoadClockEffect(Action<Node> call) => Resources.LoadPools("Assets/Res/Effect/Prefab/Clock_Effect.prefab", call);
    public void LoadEarGamemodel(string modelName, Action<Node> call) => Resources.LoadPools($"{Effects}OtherPrefab/Game1/{modelName}.prefab", call);

    // Rewards on their way to where they are counted
    public void LoadCoinsAni(Action<Node> call) => Resources.LoadPools(Layouts + "Coins.prefab", call);
    public void LoadNumAni(Action<Node> call) => Resources.LoadPools(Layouts + "Num.prefab", call);
    public void LoadWorldFlyAni(Action<Node> call) => Resources.LoadPools(Layouts + "FlyWorld.prefab", call);
    public void LoadpowerAni(Action<Node> call) => Resources.LoadPools(Layouts + "Power.prefab", call);
    public void LoadpowerLiveBankAni(Action<Node> call) => Resources.LoadPools(Layouts + "PowerLiveBank.prefab", call);
    public void LoadWxpowerAni(Action<Node> call) => Resources.LoadPools(Layouts + "WxPower.prefab", call);
    public void LoadWxpowerNumAni(Action<Node> call) => Resources.LoadPools(Layouts + "PowerNum.prefab", call);
    public void LoadTeamGivePower(Action<Node> call) => Resources.LoadPools(Effects + "TeamPowerFly.prefab", call);
    public void LoadCoinReser(Action<Node> call) => Resources.LoadPools(Layouts + "CoinReser.prefab", call);
    public void LoadGameStarFlyClock(Action<Node> call) => Resources.LoadPools(Layouts + "ClockFly.prefab", call);
    public void LoadFlyAniEffect(string name, Action<Node> call) => Resources.LoadPools($"{Effects}TX_Prefab/StarLizi/{name}.prefab", call);
    public void Loadlizi(Action<Node> call) => Resources.LoadPools(Layouts + "FinishStarEnd.prefab", call);
    public void LoadLightLoopEffect(Action<Node> call) => Resources.LoadPools(Effects + "abyssalLight/ItemLight.prefab", call);
    public void LoadSkillAni(int proId, Action<Node> call) => LendIcon("SkillItem.prefab", proId, call);
    public void LoadCollectReward(int proId, Action<Node> call) => LendIcon("CollectReward.prefab", proId, call);

    // What a level has brought to the events in the hall
    public void LoadCollectAni(Action<Node> call) => Resources.LoadPools(Layouts + "Collect.prefab", call);
    public void LoadStarJumpAni(Action<Node> call) => Resources.LoadPools(Layouts + "StarJump.prefab", call);
    public void LoadRaceCarStarAni(Action<Node> call) => Resources.LoadPools(Layouts + "RaceCarStar.prefab", call);
    public void LoadJewelAni(Action<Node> call) => Resources.LoadPools(Layouts + "jewel.prefab", call);
    public void LoadMagnifyingGlassAni(Action<Node> call) => Resources.LoadPools(Layouts + "MagnifyingGlassAni.prefab", call);
    public void LoadNaviResuGlassAni(Action<Node> call) => Resources.LoadPools(Layouts + "NaviResu.prefab", call);
    public void LoadTreasureAni(Action<Node> call) => Resources.LoadPools(Layouts + "TreasureGet.prefab", call);
    public void LoadTeamTreasureAni(Action<Node> call) => Resources.LoadPools(Layouts + "TeamTreasureGet.prefab", call);
    public void LoadTeamBattleAni(Action<Node> call) => Resources.LoadPools(Layouts + "TeamBattleGet.prefab", call);
    public void LoadArenaAni(Action<Node> call) => Resources.LoadPools(Layouts + "ArenaAward.prefab", call);
    public void LoadArenaGetAni(Action<Node> call) => Resources.LoadPools(Layouts + "ArenaGet.prefab", call);
    public void LoadHiddenAni(Action<Node> call) => Resources.LoadPools(Layouts + "HiddenGet.prefab", call);
    public void LoadVaultHeistAni(Action<Node> call) => Resources.LoadPools(Layouts + "VaultHeist.prefab", call);
    public void LoadDailyAni(Action<Node> call) => Resources.LoadPools(Layouts + "NewDaily.prefab", call);
    public void LoadRunIconAni(Action<Node> call, bool isRight) =>
        Resources.LoadPools(Layouts + (isRight ? "RunIconAniRight.prefab" : "RunIconAni.prefab"), call);

    // Parts of screens
    public void LoadItemTip(Action<Node> call) => Resources.LoadPools(Layouts + "ItemTip.prefab", call);
    public void LoadTipBallonFestival(Action<Node> call) => Resources.LoadPools(Layouts + "TipBallonFestival.prefab", call);
    public void LoadWinStreakFail(Action<Node> call) => Resources.LoadPools(Layouts + "WinStreakFail.prefab", call);
    public void LoadWinStreakNum(Action<Node> call) => Resources.LoadPools(Layouts + "WinStreakNum.prefab", call);
    public void LoadWinStreakNum_1(Action<Node> call) => Resources.LoadPools(Layouts + "WinStreak+1.prefab", call);
    public void Loadplayer(Action<Node> call) => Resources.LoadPools(Effects + "Player.prefab", call);
    public void LoadRewardMuplity(Action<Node> call) => Resources.LoadPools(Layouts + "RewardMuplity.prefab", call);
    public void LoadRewardMuplityUpRight(Action<Node> call) => Resources.LoadPools(Layouts + "RewardMuplityUpRight.prefab", call);
    public void LoadRewardMuplityCentent(Action<Node> call) => Resources.LoadPools(Layouts + "RewardMuplityCentent.prefab", call);
    public void LoadRewardMuplityHomeCloth(Action<Node> call) => Resources.LoadPools(Layouts + "RewardMuplity_HomeCloth.prefab", call);
    public void LoadRewardMuplityHomeClothRight(Action<Node> call) => Resources.LoadPools(Layouts + "RewardMuplity_HomeClothRight.prefab", call);
    public void LoadRewardMuplity_SkyRace(Action<Node> call) => Resources.LoadPools(Layouts + "RewardMuplity_SkyRace.prefab", call);
    public void LoadRewardMuplity_SkyRaceDown(Action<Node> call) => Resources.LoadPools(Layouts + "RewardMuplity_SkyRaceDown.prefab", call);
    public void LoadPoolsAss(string urlStr, Action<Node> call) => Resources.LoadPools(urlStr + ".prefab", call);

    // Rooms
    public void LoadAreaBg1Model(string modelName, Action<Node> call) => Resources.LoadPools($"Assets/Res/Prefab/HousePrefab/Area1/{modelName}.prefab", call);
    public void LoadAreaBgModel(string modelName, Action<Node> call) => Resources.LoadPools($"Assets/ResCDN/HousePrefab/Area1/{modelName}.prefab", call);
    public void LoadHomeClothPrefab(string path, Action<Node> call) => Resources.LoadPools(path, call);

    /// <summary>Floats an amount up from a place below <paramref name="parent"/> and fades it.</summary>
    public void PlayFontPngAni(long earings, Vector3 startPos, Node parent, Action callBack) =>
        Resources.LoadPools("Assets/Res/UIPrefab/UIRewardFlyView/ShowOrderLerp.prefab", copy =>
        {
            var number = (Label)copy;
            parent.Add(number);
            (number.Text, number.Active) = ($"+{earings}", earings > 0);
            (number.Position, number.Scale) = (startPos, new(0.8f));
            new Sequence()
                .Append(number.MoveToY(startPos.Y + 100, 1.5f))
                .Insert(1, number.FadeTo(0, 0.5f))
                .Then(callBack)
                .Finally(() => Resources.PoolRecovery(number));
        });

    void LendIcon(string layout, int proId, Action<Node> call) => Resources.LoadPools(Layouts + layout, copy =>
    {
        LoadPro(((FlyingThing)copy).Icon, proId, isGoldChange: true);
        call(copy);
    });
}
