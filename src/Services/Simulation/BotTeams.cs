using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// Creates the simulated players and their teams: those that exist from the start, and those from the country of a new player.
/// </summary>
static class BotTeams
{
    /// <summary>The number of members in each team. Most teams are small. The last twelve are full or nearly full.</summary>
    static readonly int[] teamSizes =
    [
        18, 16, 15, 12, 12, 11, 11, 10, 10, 10, 9, 9, 9, 8, 8, 8, 8, 7, 7, 7, 7, 6, 6, 6, 6, 6, 5, 5, 5, 5, 5, 4, 4, 4, 4, 4, 4, 3, 3, 3,
        50, 50, 50, 49, 48, 47, 46, 44, 43, 42, 41, 40,
    ];

    /// <summary>The number of small teams, and of players in them. Players with higher numbers are in the large teams.</summary>
    const int SmallTeamCount = 40, PlayersInSmallTeams = 300;

    /// <summary>Creates the teams that the database doesn't contain yet.</summary>
    /// <param name="existingTeams">The number of teams that exist already. An older database has only the first ones and gets the rest.</param>
    public static void CreateMissing(Backend backend, int existingTeams)
    {
        var largeTeams = DistributePlayers(backend);
        for (int i = existingTeams; i < teamSizes.Length; i++)
        {
            var members = i >= SmallTeamCount ? largeTeams[i - SmallTeamCount] : MembersOfSmallTeam(backend, i);
            CreateTeam(backend, i, members);
        }
    }

    static List<Bot> MembersOfSmallTeam(Backend backend, int team)
    {
        int first = teamSizes[..team].Sum();
        // Steps of 77 through 300 players reach each one once and mix the countries.
        return [.. Enumerable.Range(first, teamSizes[team]).Select(seat => backend.Bots[seat * 77 % PlayersInSmallTeams])];
    }

    /// <summary>
    /// Distributes the players of the large teams. Each team is a little weaker than the one before. The first is out of reach for a long
    /// time, the last is as strong as a good new team after some weeks. Each player goes to the team that lacks most strength per free
    /// seat.
    /// </summary>
    static List<Bot>[] DistributePlayers(Backend backend)
    {
        int[] seats = teamSizes[SmallTeamCount..];
        var players = Enumerable.Range(PlayersInSmallTeams, Bots.TeamPlayerCount - PlayersInSmallTeams)
            .Select(number => backend.Bots[number]).OrderByDescending(static bot => bot.Rate).ToList();
        double average = players.Sum(static bot => bot.Rate) / seats.Length;
        var teams = Array.ConvertAll(seats, static _ => new List<Bot>());
        foreach (var player in players)
        {
            var teamsWithFreeSeats = Enumerable.Range(0, seats.Length).Where(i => teams[i].Count < seats[i]);
            teams[teamsWithFreeSeats.MaxBy(MissingRatePerSeat)].Add(player);
        }
        return teams;

        double MissingRatePerSeat(int i)
        {
            // The strongest team gets 1.6 times the average, the last one 0.39 times.
            double wanted = average * (1.6 - 0.11 * i), current = teams[i].Sum(static bot => bot.Rate);
            return (wanted - current) / (seats[i] - teams[i].Count);
        }
    }

    /// <summary>The number of teams that exist from the start.</summary>
    public static int TeamCount => teamSizes.Length;

    static void CreateTeam(Backend backend, int number, List<Bot> members)
    {
        var (name, description) = Names.Teams[number];
        string id = backend.NextId("team");
        long now = backend.Clock.Seconds, startTime = backend.Bots.StartTime;
        long createdAt = startTime + (long)(backend.Bots.SeededRandom(number, Purpose.TeamAge) * (now - startTime) / 2);
        bool isRecruiting = number >= SmallTeamCount || backend.Bots.SeededRandom(number, Purpose.IsRecruiting) < 0.88;
        var type = isRecruiting ? GuildJoinModle.Public : GuildJoinModle.Private;
        // The game has badges with the numbers 1 to 69. Steps of 17 reach each of them.
        string badge = $"ui_gh_gicon_{1 + number * 17 % 69}";
        backend.Teams.Add(id, name, badge, members[0].Uid, description, createdAt * 1000, (uint)type,
            RequiredLevel(backend, number, members), members[0].Geo, extension: "");
        for (int i = 0; i < members.Count; i++)
        {
            backend.AddBot(members[i]);
            var role = i switch
            {
                0 => Role.President,
                _ when i <= members.Count / 6 => Role.Manager,
                _ => Role.Member,
            };
            // All have joined by now, at regular intervals in the first third of the team's life.
            long joined = createdAt + (long)(i * (now - createdAt) / (3 * (members.Count + 1.0)));
            backend.Database.Execute("UPDATE players SET team = $2, role = $3, joined = $4 WHERE uid = $1", members[i].Uid, id, (uint)role, joined * 1000);
        }
        backend.Database.Execute("UPDATE teams SET recommend = $2 WHERE id = $1", id, members.Sum(member => backend.Bots.Activity(member, now)));
    }

    /// <summary>Returns the level that players need to join. The best teams accept only players with a high level.</summary>
    static uint RequiredLevel(Backend backend, int number, List<Bot> members)
    {
        if (number >= SmallTeamCount) return (uint)(120 + 30 * (teamSizes.Length - number));
        if (backend.Bots.SeededRandom(number, Purpose.RequiredLevel) < 0.7) return SharedRules.TeamUnlockLevel;
        return Math.Max(SharedRules.TeamUnlockLevel, (uint)members.Min(member => member.StartLevel) / 10 * 10);
    }

    /// <summary>
    /// The maximum number of local players, enough for twelve countries. Real players on this machine come from one or two. The limit keeps
    /// a client that claims many countries from filling the leaderboards.
    /// </summary>
    const int MaxLocalPlayers = 12 * Bots.PlayersPerCountry;

    /// <summary>Adds simulated players from a real player's country, if there are none yet.</summary>
    public static void AddLocalPlayers(Backend backend, string geo)
    {
        if (geo is not [>= 'A' and <= 'Z', >= 'A' and <= 'Z']) return;
        int first = Bots.FirstLocalNumber(geo);
        bool wereAdded = backend.BotOf(backend.Bots[first].Uid) is not null;
        if (wereAdded || backend.BotCount >= Bots.TeamPlayerCount + MaxLocalPlayers) return;
        for (int i = 0; i < Bots.PlayersPerCountry; i++) backend.AddBot(backend.Bots[first + i]);
    }
}
