namespace Tumbletray.Game;

/// <summary>The red dots that buttons can show.</summary>
public enum RedDotType
{
    /// <summary>The player has enough stars to build.</summary>
    Area,

    /// <summary>There are unread mails or a newer version of the game.</summary>
    Setting,

    // Daily gifts, tasks, videos with a reward, and the season pass
    SignChest, TaskDaily, HallShopFreeAd, WendlePass,

    // The team page

    Team,

    /// <summary>The number of lives that team members have sent.</summary>
    LiveBank,

    /// <summary>The number of team members who ask for lives.</summary>
    GuideOtherHelpCount,

    /// <summary>The team's daily prize can be claimed, or the team is newly among the best.</summary>
    GuideRankDailyReward,

    // The best players and teams of last month, until the player has seen them: the tab in the hall, then the tabs and buttons on the way
    RankMaster, MasterRank, MasterRankGuild, MasterBtn, MasterBtnGuild,

    /// <summary>The player has won a medal as one of the best of a month.</summary>
    ProfileMaster,

    // Events
    JewelChalleng, StarCup, FindTreas, NaviRes, RacingStar, DogAdventure, BallonFestival, LavaAdvJoin, RaceCar, SkyRace, Hidden,
    AscendVault, AscendVaultGold, Fishing, Abyss,

    // Events with two dots. The green one is for boxes that can be opened, the red one for other things to do
    TeamTreasureRed, TeamTreasureGreen, VaultHeistRed, VaultHeistGreen,

    // Not used at present
    ShopFreeAd, GuideJion, GuideSelfHelp,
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
