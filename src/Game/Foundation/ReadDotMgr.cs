namespace Tumbletray.Game;

/// <summary>What a red dot can tell of.</summary>
public enum RedDotType
{
    Area, JewelChalleng, Team, StarCup, FindTreas, NaviRes, WendlePass, RacingStar, SignChest, DogAdventure,
    ShopFreeAd, HallShopFreeAd, TaskDaily, Setting, BallonFestival, LiveBank, GuideJion, GuideSelfHelp,
    GuideOtherHelpCount, LavaAdvJoin, TeamTreasureRed, TeamTreasureGreen, RaceCar, RankMaster, MasterBtn, MasterRank,
    MasterRankGuild, MasterBtnGuild, GuideRankDailyReward, SkyRace, Hidden, AscendVault, VaultHeistRed,
    VaultHeistGreen, AscendVaultGold, ProfileMaster, Fishing, Abyss,
}

/// <summary>
/// The red dots on buttons, which say that something waits for the player. A feature tells once what its dot goes by
/// (<c>Follow(RedDotType.Team, IsShowRed)</c>, in its model's InitData) and calls <see cref="UpdateDot"/> whenever that may
/// have changed; a view puts a <see cref="UIReadDot"/> on its button.
/// </summary>
public sealed class ReadDotMgr
{
    readonly Dictionary<RedDotType, Dictionary<Delegate, Func<int>>> waiting = [];
    readonly Dictionary<RedDotType, List<UIReadDot>> dots = [];

    /// <summary>The dot shows when the count is above 0; some show the count too. Several features may have something behind one dot.</summary>
    public void Follow(RedDotType type, Func<int> count) => Follow(type, count, count);

    public void Follow(RedDotType type, Func<bool> isWaiting) => Follow(type, isWaiting, () => isWaiting() ? 1 : 0);

    /// <summary>A model that is brought into shape again tells the same once more, which counts once.</summary>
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
