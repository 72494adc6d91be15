namespace Tumbletray.Game;

/// <inheritdoc cref="EventSample"/>
static class TeamBattleSample
{
    static readonly string[] teams = ["Cosy Corner", "Night Owls", "The Teapots", "Moonlight Club", "Biscuit Fans"];

    /// <summary>Who is in the own team and has brought how much; the player is the fifth.</summary>
    public static readonly (string Face, int Points)[] Friends = [("3", 31), ("7", 28), ("10", 26), ("5", 22), ("1", 19), ("12", 15), ("2", 14), ("9", 9), ("6", 6), ("4", 3)];

    public const int Own = 4;

    /// <summary>The own team is the first.</summary>
    public static RankData Team(int place) => new()
    {
        Name = teams[place], Logo = $"ui_gh_gicon_{place * 4 + 3}", LogoFrameLv = 5 - place,
        Score = 173 - place * 17 - place % 2 * 6, Capacity = 10 + place * 3, TeamID = "",
    };
}
