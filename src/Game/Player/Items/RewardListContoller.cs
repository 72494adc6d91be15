namespace Tumbletray.Game;

public sealed class RewardListContoller : BaseController<RewardListContoller>
{
    List<RewardListConfigDB> _rewardListConfigDBs = [];

    public void LoadRewardListConfigDBs() => LoadTable<List<RewardListConfigDB>>("RewardListConfig.json", table => _rewardListConfigDBs = table);

    public RewardListConfigDB? GetRewardListConfigDB(string rewardListId) => _rewardListConfigDBs.Find(list => list.RewardListId == rewardListId);
}
