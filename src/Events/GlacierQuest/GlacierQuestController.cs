namespace Tumbletray.Game;

public sealed class GlacierQuestController : BaseController<GlacierQuestController>
{
    const int ShortQuest = 1, LongQuest = 2, UsualWinners = 10, StepsToABoat = 7;

    List<GlacierConfigDB> _glacierConfig = [];
    List<GlacierStageConfigDB> _glacierStage = [];

    public void LoadGlacierConfig() => LoadTable<List<GlacierConfigDB>>("GlacierConfig.json", table => _glacierConfig = table);

    public void LoadGlacierStageConfig() => LoadTable<List<GlacierStageConfigDB>>("GlacierStageConfig.json", table => _glacierStage = table);

    /// <summary>Draws how many racers will come through, in the quest of seven stages or in the long one.</summary>
    public int GetRandLeftPlayer(bool isSeven) =>
        _glacierConfig.FindAll(race => race.type == (isSeven ? ShortQuest : LongQuest)).Draw(race => race.WinWeight)?.WinPlayer ?? UsualWinners;

    /// <summary>The reward for getting off after so many steps. There is a boat every seven; the last one goes all the way.</summary>
    public List<PropsClass> GetResutlAward(int curLevel)
    {
        int boat = Math.Max(curLevel - 1, 0) / StepsToABoat;
        return _glacierStage.ElementAtOrDefault(Math.Min(boat, _glacierStage.Count - 1)) is { } reward
            ? PropsClass.Pair(reward.RewardsList, reward.RewardsCount)
            : [];
    }
}
