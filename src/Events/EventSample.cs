namespace Tumbletray.Game;

/// <summary>
/// What pages of coming events show until their models tell it. Each event has a sample of its own beside its page; when the page asks
/// the model instead, that file goes, and this one with the last of them.
/// </summary>
static class EventSample
{
    static readonly string[] names = ["Momo", "Valentina", "Jonas", "Aiko", "Captain Bean", "Noor", "Felix", "Ingrid", "Tomás", "Lily", "Grandpa Joe", "Yuki", "Amara", "Otis", "Sofia", "Ravi", "Hanna", "Pip", "Leon", "Zoé"],
        teams = ["Moonlight Club", "The Teapots", "Cosy Corner", "Night Owls", "Biscuit Fans"];

    public static long SecondsLeft() => 93_600;

    /// <summary>Nothing explains these events yet.</summary>
    public static void Help() { }

    /// <summary>For events whose names have no text yet.</summary>
    public static Label Title(string name, Accent accent) => new(name, accent.Letters with { Size = 72 }) { Plain = true, Inset = new(44, 8, 44, 26), Wrap = false, SmallestSize = 40 };

    /// <summary>Somebody's face; neighbours look different.</summary>
    public static PlayerLook Face(int number, bool isFramed = false) => new($"{number % 11 + 2}", isFramed ? 1 : 0, 0, 0);

    /// <summary>A hundred players, one of them the own.</summary>
    public static RankData Player(int place, int own) => new()
    {
        Name = place == own ? "Clara" : names[place * 7 % names.Length], TeamName = place == own ? "Cosy Corner" : place % 4 == 3 ? null : teams[place * 3 % teams.Length], TeamID = "",
        Icon = place == own ? "1" : $"{(place * 5 + 3) % 11 + 2}", Score = 214 - place * 6 + place * place / 30, HeadFrame = place % 7 == 2 ? 1 : 0,
    };
}
