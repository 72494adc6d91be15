namespace Tumbletray.Game;

/// <summary>The table of reward lists to which other tables refer by ID. Only makeovers use it at present.</summary>
public sealed class RewardListContoller : BaseController<RewardListContoller>
{
    List<RewardListConfigDB> lists = [];

    public void LoadRewardListConfigDBs() => LoadTable<List<RewardListConfigDB>>("RewardListConfig.json", table => lists = table);

    public RewardListConfigDB? GetRewardListConfigDB(string rewardListId) => lists.Find(list => list.RewardListId == rewardListId);
}
