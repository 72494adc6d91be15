namespace Tumbletray.Game;

/// <summary>The red dots that buttons can show. The numbers are fixed.</summary>
public enum RedDotType
{
    /// <summary>The player has enough stars to build.</summary>
    Area = 0,

    /// <summary>There are mails to claim or a newer version of the game.</summary>
    Setting = 13,

    // Daily gifts, tasks, videos with a reward, and the season pass
    SignChest = 8, TaskDaily = 12, HallShopFreeAd = 11, WendlePass = 6,

    // The team page

    Team = 2,

    /// <summary>The number of lives that team members have sent.</summary>
    LiveBank = 15,

    /// <summary>The number of team members who ask for lives.</summary>
    GuideOtherHelpCount = 18,

    /// <summary>The team's daily prize can be claimed, or the team is newly among the best.</summary>
    GuideRankDailyReward = 28,

    // These lead the player to last month's masters: first the tab in the hall, then the tabs for players and for teams, then
    // the masters' tab for each
    RankMaster = 23, MasterRank = 25, MasterRankGuild = 26, MasterBtn = 24, MasterBtnGuild = 27,

    /// <summary>The player has won a medal as one of the masters.</summary>
    ProfileMaster = 35,

    // Events
    JewelChalleng = 1, StarCup = 3, FindTreas = 4, NaviRes = 5, RacingStar = 7, DogAdventure = 9, BallonFestival = 14,
    LavaAdvJoin = 19, RaceCar = 22, SkyRace = 29, Hidden = 30, AscendVault = 31, AscendVaultGold = 34, Fishing = 36,
    Abyss = 37,

    // Events with two dots. The green one is for boxes that can be opened, the red one for other things to do
    TeamTreasureRed = 20, TeamTreasureGreen = 21, VaultHeistRed = 32, VaultHeistGreen = 33,

    // Not used at present
    ShopFreeAd = 10, GuideJion = 16, GuideSelfHelp = 17,
}

/// <summary>
/// The red dots on buttons, which tell the player that something is waiting. A feature registers once what its dot depends on
/// (<c>Register(RedDotType.Team, HasRedDot)</c>, in its model's InitData) and calls <see cref="UpdateDot"/> whenever that may have changed.
/// A view adds a <see cref="RedDot"/> to its button.
/// </summary>
public sealed class ReadDotMgr : Singleton<ReadDotMgr>
{
    readonly Dictionary<RedDotType, Dictionary<Delegate, Func<int>>> countsByType = [];
    readonly Dictionary<RedDotType, List<RedDot>> dotsByType = [];

    /// <summary>
    /// Registers a count for a red dot. The dot is visible while the sum of its counts is above 0, and some dots also show that number.
    /// </summary>
    public void Register(RedDotType type, Func<int> count) => Register(type, source: count, count);

    public void Register(RedDotType type, Func<bool> isPending) => Register(type, source: isPending, () => isPending() ? 1 : 0);

    /// <summary>A model may register the same delegate again when its InitData is called again. It still counts once.</summary>
    void Register(RedDotType type, Delegate source, Func<int> count)
    {
        if (!countsByType.TryGetValue(type, out var counts)) countsByType[type] = counts = [];
        counts[source] = count;
        UpdateDot(type);
    }

    public void UpdateDot(RedDotType type)
    {
        if (!dotsByType.TryGetValue(type, out var dotsOfType)) return;
        dotsOfType.RemoveAll(static dot => dot.IsDestroyed);
        for (int i = 0; i < dotsOfType.Count; i++) dotsOfType[i].Refresh();
    }

    internal void AddReadDot(RedDotType type, RedDot dot)
    {
        if (!dotsByType.TryGetValue(type, out var dotsOfType)) dotsByType[type] = dotsOfType = [];
        dotsOfType.Add(dot);
    }

    internal int Count(RedDotType type)
    {
        if (!countsByType.TryGetValue(type, out var counts)) return 0;
        int sum = 0;
        // A count that fails is logged and left out of the sum.
        foreach (var count in counts.Values.ToArray()) Guarded.Run("red dots", () => sum += count());
        return sum;
    }
}
