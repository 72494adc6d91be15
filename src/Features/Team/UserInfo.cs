namespace Tumbletray.Game;

/// <summary>A player's public profile.</summary>
public class UserInfo
{
    /// <summary>The id by which leaderboards and teams know the player.</summary>
    public string UID { get; set; } = "";

    // Not used at present
    public string DeviceID { get; set; } = "";
    public string AdID { get; set; } = "";
    public string OnlineUserID { get; set; } = "";

    public string Name { get; set; } = "";
    public string Region { get; set; } = "";
    public string TeamID { get; set; } = "";
    public int Level { get; set; }
    public string Icon { get; set; } = "";

    /// <summary>The extension of the profile: decorations and statistics, as JSON.</summary>
    public string UserExtenInfo { get; set; } = "";

    /// <summary>The number of times that the player has helped other members of the team.</summary>
    public int Help { get; set; }
}
