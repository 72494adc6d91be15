namespace Tumbletray.Game;

public sealed class TeamTreasureContoller : BaseController<TeamTreasureContoller>
{
    List<TeamTreasureRewarsDB> _treasureRewar = [];

    public void LoadTeamTreasureConfigs() => LoadTable<List<TeamTreasureRewarsDB>>("TeamTreasureRewars.json", table => _treasureRewar = table);

    /// <summary>The boxes of an award level; above the highest one still those.</summary>
    public List<TeamTreasureRewarsDB> GetAwardConfig(int awardId)
    {
        int level = Math.Clamp(awardId, 0, _treasureRewar.Select(box => box.Level).DefaultIfEmpty().Max());
        return _treasureRewar.FindAll(box => box.Level == level);
    }
}
