namespace Tumbletray.Game;

/// <summary>The tables of the glacier quest: how many racers reach the end, and the rewards in the boats on the way.</summary>
public sealed class GlacierQuestController : BaseController<GlacierQuestController>
{
    /// <summary>The values of <see cref="GlacierConfigDB.type"/>.</summary>
    const int ShortPath = 1, LongPath = 2;

    /// <summary>The number of racers who reach the end if the table is missing.</summary>
    const int DefaultWinnerCount = 10;

    List<GlacierConfigDB> outcomes = [];
    List<GlacierStageConfigDB> boatRewards = [];

    public void LoadGlacierConfig() => LoadTable<List<GlacierConfigDB>>("GlacierConfig.json", table => outcomes = table);

    public void LoadGlacierStageConfig() => LoadTable<List<GlacierStageConfigDB>>("GlacierStageConfig.json", table => boatRewards = table);

    /// <summary>Picks at random how many racers reach the end, for the short path or for the long one.</summary>
    public int GetRandLeftPlayer(bool isShort)
    {
        int type = isShort ? ShortPath : LongPath;
        return outcomes.FindAll(outcome => outcome.type == type).PickRandom(outcome => outcome.WinWeight)?.WinPlayer ?? DefaultWinnerCount;
    }

    /// <summary>
    /// Returns the reward in the boat for players who go home after this many steps. Each row of the table is for seven steps, and the last
    /// one also covers all later steps.
    /// </summary>
    public List<ItemAmount> GetResutlAward(int steps)
    {
        int section = Math.Max(steps - 1, 0) / RacePlan.SectionSteps;
        return boatRewards.ElementAtOrDefault(Math.Min(section, boatRewards.Count - 1)) is { } reward
            ? ItemAmount.Pair(reward.RewardsList, reward.RewardsCount)
            : [];
    }
}
