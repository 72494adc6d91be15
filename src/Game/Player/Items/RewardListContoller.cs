namespace Tumbletray.Game;

/// <summary>The table of reward lists to which other tables refer by ID. Only makeovers use it at present.</summary>
public sealed class RewardListContoller : BaseController<RewardListContoller>
{
    List<RewardListConfigDB> _rewardListConfigDBs = [];

    public void LoadRewardListConfigDBs() => LoadTable<List<RewardListConfigDB>>("RewardListConfig.json", table => _rewardListConfigDBs = table);

    public RewardListConfigDB? GetRewardListConfigDB(string rewardListId) => _rewardListConfigDBs.Find(list => list.RewardListId == rewardListId);
}
