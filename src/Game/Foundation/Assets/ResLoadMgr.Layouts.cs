namespace Tumbletray.Game;

/// <summary>
/// Effects, flying rewards and other small layouts that come again and again. They are lent as
/// <see cref="ResManager.LoadPools"/> says.
/// </summary>
public sealed partial class ResLoadMgr
{
    static ResManager Resources => ResManager.Instance;

    // On the board
    public void LoadMergeEffect(Action<Effect> call) => Lend(Layouts.Merge, call);
    public void LoadCleFlyKeyEffect(Action<Effect> call) => Lend(Layouts.CoinLanding, call);
    public void LoadMangetEffect(Action<Effect> call) => Lend(Layouts.Magnet, call);
    public void LoadFlashEffect1(Action<Effect> call) => Lend(Layouts.LightningHit, call);
    public void LoadFlashEffect_Flash(Action<Effect> call) => Lend(Layouts.Lightning, call);
    public void RocketFlyAni(Action<FlyingThing> call) => Lend(Layouts.Rocket, call);
    public void RocketBoomFog(Action<Effect> call) => Lend(Layouts.RocketFog, call);
    public void BoxTuowei(Action<FlyingThing> call) => Lend(Layouts.BoxTrail, call);
    public void LoadslingshotHitEffect(Action<Effect> call) => Lend(Layouts.SlingshotHit, call);
    public void LoadClockEffect(Action<LightStreaks> call) => Lend(Layouts.ClockStreaks, call);

    // Rewards on their way to where they are counted
    public void LoadCoinsAni(Action<CoinShower> call) => Lend(Layouts.Coins, call);
    public void LoadNumAni(Action<Label> call) => Lend(Layouts.Amount, call);
    public void LoadWorldFlyAni(Action<Label> call) => Lend(Layouts.WorldAmount, call);
    public void LoadpowerAni(Action<FlyingThing> call) => Lend(Layouts.Life, call);
    public void LoadpowerLiveBankAni(Action<FlyingThing> call) => Lend(Layouts.BankedLife, call);
    public void LoadWxpowerAni(Action<FlyingThing> call) => Lend(Layouts.UnlimitedLives, call);
    public void LoadWxpowerNumAni(Action<FlyingThing> call) => Lend(Layouts.LifeNumber, call);
    public void LoadTeamGivePower(Action<FlyingThing> call) => Lend(Layouts.TeamCoin, call);
    public void LoadCoinReser(Action<CoinShower> call) => Lend(Layouts.CoinReserve, call);
    public void LoadGameStarFlyClock(Action<FlyingThing> call) => Lend(Layouts.Clock, call);
    public void LoadFlyAniEffect(string name, Action<FlyingThing> call) => Resources.LoadPools($"{Layouts.Flights}{name}.prefab", call);
    public void Loadlizi(Action<Effect> call) => Lend(Layouts.StarLanding, call);
    public void LoadLightLoopEffect(Action<ShiningRays> call) => Lend(Layouts.Shine, call);
    public void LoadSkillAni(int proId, Action<FlyingThing> call) => LendIcon(Layouts.Booster, proId, call);
    public void LoadCollectReward(int proId, Action<FlyingThing> call) => LendIcon(Layouts.Reward, proId, call);

    // What a level has brought to the events in the hall
    public void LoadCollectAni(Action<FlyingThing> call) => Lend(Layouts.Crown, call);
    public void LoadStarJumpAni(Action<FlyingThing> call) => Lend(Layouts.JumpStar, call);
    public void LoadRaceCarStarAni(Action<FlyingThing> call) => Lend(Layouts.RaceStar, call);
    public void LoadJewelAni(Action<FlyingThing> call) => Lend(Layouts.Jewel, call);
    public void LoadMagnifyingGlassAni(Action<FlyingThing> call) => Lend(Layouts.Magnifier, call);
    public void LoadNaviResuGlassAni(Action<FlyingThing> call) => Lend(Layouts.Compass, call);
    public void LoadTreasureAni(Action<FlyingThing> call) => Lend(Layouts.Spyglass, call);
    public void LoadTeamTreasureAni(Action<FlyingThing> call) => Lend(Layouts.TeamChest, call);
    public void LoadTeamBattleAni(Action<FlyingThing> call) => Lend(Layouts.TeamShield, call);
    public void LoadArenaAni(Action<FlyingThing> call) => Lend(Layouts.ArenaPrize, call);
    public void LoadArenaGetAni(Action<FlyingThing> call) => Lend(Layouts.ArenaGlove, call);
    public void LoadHiddenAni(Action<FlyingThing> call) => Lend(Layouts.Pickaxe, call);
    public void LoadVaultHeistAni(Action<FlyingThing> call) => Lend(Layouts.VaultKey, call);
    public void LoadDailyAni(Action<FlyingThing> call) => Lend(Layouts.Flame, call);

    /// <summary>Floats an amount up from a place below <paramref name="parent"/> and fades it.</summary>
    public void PlayFontPngAni(long earings, Vector3 startPos, Node parent, Action callBack) =>
        Lend(Layouts.RisingAmount, number =>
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

    static void Lend<T>(Layout<T> layout, Action<T> call) where T : Node => Resources.LoadPools(layout.Address, call);

    void LendIcon(Layout<FlyingThing> layout, int proId, Action<FlyingThing> call) => Lend(layout, thing =>
    {
        LoadPro(thing.Icon, proId, isGoldChange: true);
        call(thing);
    });
}
