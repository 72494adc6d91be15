namespace Tumbletray.Game;

/// <summary>
/// A league and the points that a team needs to stay in it or to move up. The guild service sends these rows; there is no file.
/// </summary>
public class TeamLvConfigDB
{
    public int ID { get; set; }
    public string Des { get; set; } = "";
    public int UpSorce { get; set; }
    public int KeepSorce { get; set; }
}
