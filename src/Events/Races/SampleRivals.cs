namespace Tumbletray.Game;

/// <summary>Rivals for pictures of races.</summary>
static class SampleRivals
{
    static readonly string[] teamNames = ["Moonlight Club", "The Teapots", "Cosy Corner", "Night Owls", "Biscuit Fans"];

    /// <summary>Creates a rival. Rivals with consecutive numbers look different.</summary>
    public static RoomPlayer Create(int number, int score) => new()
    {
        UserId = $"rival{number}", Name = EventScenes.PlayerName(number), Icon = $"{number * 5 % 11 + 2}", Frame = number % 7 == 2 ? 1 : 0,
        Score = score, ScoreTime = number + 1,
        TeamName = number % 4 == 3 ? "" : teamNames[number * 3 % teamNames.Length],
    };
}
