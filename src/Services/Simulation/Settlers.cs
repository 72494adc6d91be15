namespace Tumbletray.Services;

/// <summary>
/// Creates the simulated players and their teams: those that exist from the start, and those from the country of a new player.
/// </summary>
static class Settlers
{
    /// <summary>The number of members in each team. Most teams are small. The last twelve are full or nearly full.</summary>
    static readonly int[] sizes =
    [
        18, 16, 15, 12, 12, 11, 11, 10, 10, 10, 9, 9, 9, 8, 8, 8, 8, 7, 7, 7, 7, 6, 6, 6, 6, 6, 5, 5, 5, 5, 5, 4, 4, 4, 4, 4, 4, 3, 3, 3,
        50, 50, 50, 49, 48, 47, 46, 44, 43, 42, 41, 40,
    ];

    /// <summary>The number of small teams, and of players in them. Players with higher numbers are in the large teams.</summary>
    const int SmallTeams = 40, InSmallTeams = 300;

    /// <param name="known">The number of teams that exist already. An older database has only the first ones and gets the rest.</param>
    public static void Begin(Town town, int known)
    {
        var large = Draft(town);
        for (int i = known; i < sizes.Length; i++)
        {
            int first = sizes[..i].Sum();
            Found(town, i, i >= SmallTeams ? large[i - SmallTeams]
                // Steps of 77 through 300 players reach each one once and mix the countries.
                : [.. Enumerable.Range(first, sizes[i]).Select(place => town.Bots[place * 77 % InSmallTeams])]);
        }
    }

    /// <summary>
    /// Distributes the players of the large teams. Each team is a little weaker than the one before. The first is out of reach for a long
    /// time, the last is as strong as a good new team after some weeks. Each player goes to the team that lacks most strength per free
    /// seat.
    /// </summary>
    static List<Bot>[] Draft(Town town)
    {
        int[] seats = sizes[SmallTeams..];
        var players = Enumerable.Range(InSmallTeams, Bots.TeamPlayers - InSmallTeams)
            .Select(number => town.Bots[number]).OrderByDescending(static bot => bot.Rate).ToList();
        double average = players.Sum(static bot => bot.Rate) / seats.Length;
        var teams = Array.ConvertAll(seats, static _ => new List<Bot>());
        foreach (var player in players)
        {
            var open = Enumerable.Range(0, seats.Length).Where(i => teams[i].Count < seats[i]);
            teams[open.MaxBy(Missing)].Add(player);
        }
        return teams;

        double Missing(int i) => (average * (1.6 - 0.11 * i) - teams[i].Sum(static bot => bot.Rate)) / (seats[i] - teams[i].Count);
    }

    public static int Teams => sizes.Length;

    static void Found(Town town, int number, List<Bot> members)
    {
        var name = Names.Teams[number];
        string id = $"{town.Next("team")}";
        long now = town.Clock.Seconds, founded = town.Bots.Birth + (long)(town.Bots.Chance(number, 20) * (now - town.Bots.Birth) / 2);
        // The best teams are full or accept only players with a high level.
        uint level = number >= SmallTeams ? (uint)(120 + 30 * (sizes.Length - number))
            : town.Bots.Chance(number, 21) < 0.7 ? 31
            : Math.Max(31, (uint)members.Min(member => member.StartLevel) / 10 * 10);
        uint type = number >= SmallTeams || town.Bots.Chance(number, 22) < 0.88 ? 1u : 3u;
        string badge = $"ui_gh_gicon_{1 + number * 17 % 69}";
        town.Teams.Add(id, name.Name, badge, members[0].Uid, name.Description, founded * 1000, type, level, members[0].Geo, "");
        for (int i = 0; i < members.Count; i++)
        {
            town.Register(members[i]);
            var role = i == 0 ? Role.President : i <= members.Count / 6 ? Role.Manager : Role.Member;
            long joined = founded + (long)(i * (now - founded) / (3 * (members.Count + 1.0)));
            town.Data.Run("UPDATE players SET team = $2, role = $3, joined = $4 WHERE uid = $1", members[i].Uid, id, (uint)role, joined * 1000);
        }
        town.Data.Run("UPDATE teams SET recommend = $2 WHERE id = $1", id, members.Sum(member => town.Bots.Activity(member, now)));
    }

    /// <summary>
    /// The maximum number of local players, enough for twelve countries. Real players on this machine come from one or two. The limit keeps
    /// a client that claims many countries from filling the leaderboards.
    /// </summary>
    const int MostLocals = 12 * Bots.Locals;

    /// <summary>Adds simulated players from a real player's country, if there are none yet.</summary>
    public static void Welcome(Town town, string geo)
    {
        if (geo is not [>= 'A' and <= 'Z', >= 'A' and <= 'Z']) return;
        int first = Bots.FirstLocal(geo);
        if (town.BotOf(town.Bots[first].Uid) is not null || town.Population >= Bots.TeamPlayers + MostLocals) return;
        for (int i = 0; i < Bots.Locals; i++) town.Register(town.Bots[first + i]);
    }
}
