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
/// (<c>Register(RedDotType.Team, IsShowRed)</c>, in its model's InitData) and calls <see cref="UpdateDot"/> whenever that may have changed.
/// A view adds a <see cref="UIReadDot"/> to its button.
/// </summary>
public sealed class ReadDotMgr
{
    readonly Dictionary<RedDotType, Dictionary<Delegate, Func<int>>> countsByType = [];
    readonly Dictionary<RedDotType, List<UIReadDot>> dots = [];

    /// <summary>
    /// Registers a count for a red dot. The dot is visible while the sum of its counts is above 0, and some dots also show that number.
    /// </summary>
    public void Register(RedDotType type, Func<int> count) => Register(type, count, count);

    public void Register(RedDotType type, Func<bool> isPending) => Register(type, isPending, () => isPending() ? 1 : 0);

    /// <summary>A model may register the same delegate again when its InitData is called again. It still counts once.</summary>
    void Register(RedDotType type, Delegate source, Func<int> count)
    {
        if (!countsByType.TryGetValue(type, out var counts)) countsByType[type] = counts = [];
        counts[source] = count;
        UpdateDot(type);
    }

    public void UpdateDot(RedDotType type)
    {
        if (!dots.TryGetValue(type, out var dotsOfType)) return;
        dotsOfType.RemoveAll(static dot => dot.IsDestroyed);
        for (int i = 0; i < dotsOfType.Count; i++) dotsOfType[i].Refresh();
    }

    internal void AddReadDot(RedDotType type, UIReadDot dot)
    {
        if (!dots.TryGetValue(type, out var dotsOfType)) dots[type] = dotsOfType = [];
        dotsOfType.Add(dot);
    }

    internal int Count(RedDotType type)
    {
        int sum = 0;
        foreach (var count in countsByType.GetValueOrDefault(type)?.Values.ToArray() ?? []) Guarded.Run("red dots", () => sum += count());
        return sum;
    }
}
