namespace Tumbletray.Game;

/// <summary>The table of the boxes that a team can earn.</summary>
public sealed class TeamTreasureContoller : BaseController<TeamTreasureContoller>
{
    List<TeamTreasureRewarsDB> boxes = [];

    public void LoadTeamTreasureConfigs() => LoadTable<List<TeamTreasureRewarsDB>>("TeamTreasureRewars.json", table => boxes = table);

    /// <summary>Returns the boxes for a team's level. Levels above the highest one in the table get its boxes.</summary>
    public List<TeamTreasureRewarsDB> GetAwardConfig(int teamLevel)
    {
        int highestLevel = boxes.Select(box => box.Level).DefaultIfEmpty().Max();
        int level = Math.Clamp(teamLevel, 0, highestLevel);
        return boxes.FindAll(box => box.Level == level);
    }
}
