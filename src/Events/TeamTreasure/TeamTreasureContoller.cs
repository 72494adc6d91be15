namespace Tumbletray.Game;

/// <summary>The table of the boxes that a team can earn.</summary>
public sealed class TeamTreasureContoller : BaseController<TeamTreasureContoller>
{
    List<TeamTreasureRewarsDB> _treasureRewar = [];

    public void LoadTeamTreasureConfigs() => LoadTable<List<TeamTreasureRewarsDB>>("TeamTreasureRewars.json", table => _treasureRewar = table);

    /// <summary>Returns the boxes of an award level. Levels above the highest one get its boxes.</summary>
    public List<TeamTreasureRewarsDB> GetAwardConfig(int awardId)
    {
        int level = Math.Clamp(awardId, 0, _treasureRewar.Select(box => box.Level).DefaultIfEmpty().Max());
        return _treasureRewar.FindAll(box => box.Level == level);
    }
}
