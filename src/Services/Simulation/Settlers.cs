namespace Tumbletray.Services;

/// <summary>Who lives in the town before the first player comes, and who moves in with one.</summary>
static class Settlers
{
    /// <summary>How many members the teams have: most are a few friends, the last ones nearly full.</summary>
    static readonly int[] sizes =
    [
        18, 16, 15, 12, 12, 11, 11, 10, 10, 10, 9, 9, 9, 8, 8, 8, 8, 7, 7, 7, 7, 6, 6, 6, 6, 6, 5, 5, 5, 5, 5, 4, 4, 4, 4, 4, 4, 3, 3, 3,
        50, 50, 50, 49, 48, 47, 46, 44, 43, 42, 41, 40,
    ];

    /// <summary>So many are small; the players of the others have the numbers after theirs.</summary>
    const int SmallTeams = 40, InSmallTeams = 300;

    /// <param name="known">The first ones, which are there already: a town of an older game gets the rest.</param>
    public static void Begin(Town town, int known)
    {
        var large = Draft(town);
        for (int i = known; i < sizes.Length; i++)
        {
            int first = sizes[..i].Sum();
            Found(town, i, i >= SmallTeams ? large[i - SmallTeams]
                // Steps of 77 through 300 meet everybody once and mix the countries.
                : [.. Enumerable.Range(first, sizes[i]).Select(place => town.Bots[place * 77 % InSmallTeams])]);
        }
    }

    /// <summary>
    /// Each large team is a little stronger than the next, from more than anybody reaches soon down to what a good new one has after some
    /// weeks: a player goes where most is missing for each free place.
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
        // The best are full or take only players who have come far.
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

    /// <summary>This machine's players come from one country or two; whoever claims many doesn't fill the boards.</summary>
    const int MostLocals = 12 * Bots.Locals;

    /// <summary>Where a player comes from, others live too.</summary>
    public static void Welcome(Town town, string geo)
    {
        if (geo is not [>= 'A' and <= 'Z', >= 'A' and <= 'Z']) return;
        int first = Bots.FirstLocal(geo);
        if (town.BotOf(town.Bots[first].Uid) is not null || town.Population >= Bots.TeamPlayers + MostLocals) return;
        for (int i = 0; i < Bots.Locals; i++) town.Register(town.Bots[first + i]);
    }
}
