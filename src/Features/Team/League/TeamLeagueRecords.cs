namespace Tumbletray.Game;

/// <summary>
/// A league and the points that a team needs to stay in it or to move up. Unlike the rows of other tables, these come from the guild service.
/// </summary>
public class TeamLvConfigDB
{
    /// <summary>The number of the league, from 1 (bronze) to 5 (diamond).</summary>
    public int ID { get; set; }
    /// <summary>Not used.</summary>
    public string Des { get; set; } = "";
    /// <summary>The points that a team needs in a week to move up.</summary>
    public int UpSorce { get; set; }
    /// <summary>The points that a team needs in a week to stay in this league.</summary>
    public int KeepSorce { get; set; }
}
