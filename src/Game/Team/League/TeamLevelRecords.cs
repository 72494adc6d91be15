namespace Tumbletray.Game;

/// <summary>A team level. These rows come from the guild service, not from a file.</summary>
public class TeamLvConfigDB
{
    public int ID { get; set; }
    public string Des { get; set; } = "";
    public int UpSorce { get; set; }
    public int KeepSorce { get; set; }
}
