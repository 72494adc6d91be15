namespace Tumbletray.Game;

/// <summary>The red dots that buttons can show.</summary>
public enum RedDotType
{
    Area, JewelChalleng, Team, StarCup, FindTreas, NaviRes, WendlePass, RacingStar, SignChest, DogAdventure,
    ShopFreeAd, HallShopFreeAd, TaskDaily, Setting, BallonFestival, LiveBank, GuideJion, GuideSelfHelp,
    GuideOtherHelpCount, LavaAdvJoin, TeamTreasureRed, TeamTreasureGreen, RaceCar, RankMaster, MasterBtn, MasterRank,
    MasterRankGuild, MasterBtnGuild, GuideRankDailyReward, SkyRace, Hidden, AscendVault, VaultHeistRed,
    VaultHeistGreen, AscendVaultGold, ProfileMaster, Fishing, Abyss,
}

/// <summary>
/// The red dots on buttons, which tell the player that something is waiting. A feature registers once what its dot depends on
/// (<c>Follow(RedDotType.Team, IsShowRed)</c>, in its model's InitData) and calls <see cref="UpdateDot"/> whenever that may have changed. A
/// view adds a <see cref="UIReadDot"/> to its button.
/// </summary>
public sealed class ReadDotMgr
{
    readonly Dictionary<RedDotType, Dictionary<Delegate, Func<int>>> waiting = [];
    readonly Dictionary<RedDotType, List<UIReadDot>> dots = [];

    /// <summary>
    /// Registers a count for a red dot. The dot is visible while the sum of its counts is above 0, and some dots also show that number.
    /// </summary>
    public void Follow(RedDotType type, Func<int> count) => Follow(type, count, count);

    public void Follow(RedDotType type, Func<bool> isWaiting) => Follow(type, isWaiting, () => isWaiting() ? 1 : 0);

    /// <summary>A model may register the same delegate again when its InitData is called again. It still counts once.</summary>
    void Follow(RedDotType type, Delegate teller, Func<int> count)
    {
        if (!waiting.TryGetValue(type, out var counts)) waiting[type] = counts = [];
        counts[teller] = count;
        UpdateDot(type);
    }

    public void UpdateDot(RedDotType type)
    {
        if (!dots.TryGetValue(type, out var followers)) return;
        followers.RemoveAll(static dot => dot.IsDestroyed);
        for (int i = 0; i < followers.Count; i++) followers[i].Refresh();
    }

    internal void AddReadDot(RedDotType type, UIReadDot dot)
    {
        if (!dots.TryGetValue(type, out var followers)) dots[type] = followers = [];
        followers.Add(dot);
    }

    internal int Count(RedDotType type)
    {
        int sum = 0;
        foreach (var count in waiting.GetValueOrDefault(type)?.Values.ToArray() ?? []) Guarded.Run("red dots", () => sum += count());
        return sum;
    }
}
