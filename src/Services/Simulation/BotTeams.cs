using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// Creates the simulated players and their teams: those that exist from the start, and those from the country of a new player.
/// </summary>
static class BotTeams
{
    static readonly Names.Team[] teams = [.. Names.SmallTeams, .. Names.LargeTeams];

    /// <summary>The number of small teams, and of players in them. Players with higher numbers are in the large teams.</summary>
    static readonly int smallTeamCount = Names.SmallTeams.Length, playersInSmallTeams = Names.SmallTeams.Sum(static team => team.Size);

    /// <summary>Creates the teams that the database doesn't contain yet.</summary>
    /// <param name="existingTeams">The number of teams that exist already. An older database has only the first ones and gets the rest.</param>
    public static void CreateMissing(Backend backend, int existingTeams)
    {
        var largeTeams = DistributePlayers(backend);
        for (int i = existingTeams; i < teams.Length; i++)
        {
            var members = i >= smallTeamCount ? largeTeams[i - smallTeamCount] : MembersOfSmallTeam(backend, i);
            CreateTeam(backend, i, members);
        }
    }

    static List<Bot> MembersOfSmallTeam(Backend backend, int team)
    {
        int first = teams[..team].Sum(static earlier => earlier.Size);
        // Steps of 77 mix the countries. They reach each player once, because the number of players can't be divided by 7 or 11.
        return [.. Enumerable.Range(first, teams[team].Size).Select(seat => backend.Bots[seat * 77 % playersInSmallTeams])];
    }

    /// <summary>
    /// Distributes the players of the large teams. Each team is a little weaker than the one before. The first is out of reach for a long
    /// time, the last is as strong as a good new team after some weeks. Each player goes to the team that lacks most strength per free
    /// seat.
    /// </summary>
    static List<Bot>[] DistributePlayers(Backend backend)
    {
        int[] seats = [.. Names.LargeTeams.Select(static team => team.Size)];
        var players = Enumerable.Range(playersInSmallTeams, Bots.TeamPlayerCount - playersInSmallTeams)
            .Select(number => backend.Bots[number]).OrderByDescending(static bot => bot.Rate).ToList();
        double average = players.Sum(static bot => bot.Rate) / seats.Length;
        var members = Array.ConvertAll(seats, static _ => new List<Bot>());
        foreach (var player in players)
        {
            var teamsWithFreeSeats = Enumerable.Range(0, seats.Length).Where(i => members[i].Count < seats[i]);
            members[teamsWithFreeSeats.MaxBy(MissingRatePerSeat)].Add(player);
        }
        return members;

        double MissingRatePerSeat(int i)
        {
            // The strongest team gets 1.6 times the average, the last one 0.39 times.
            double wanted = average * (1.6 - 0.11 * i), current = members[i].Sum(static bot => bot.Rate);
            return (wanted - current) / (seats[i] - members[i].Count);
        }
    }

    /// <summary>The number of teams that exist from the start.</summary>
    public static int TeamCount => teams.Length;

    static void CreateTeam(Backend backend, int number, List<Bot> members)
    {
        var (name, _, description) = teams[number];
        string id = backend.NextId("team");
        long now = backend.Clock.Seconds, startTime = backend.Bots.StartTime;
        long createdAt = startTime + (long)(backend.Bots.SeededRandom(number, Purpose.TeamAge) * (now - startTime) / 2);
        bool isRecruiting = number >= smallTeamCount || backend.Bots.SeededRandom(number, Purpose.IsRecruiting) < 0.88;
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
        int winsInLastWeek = members.Sum(member => backend.Bots.WinsInLastWeek(member, now));
        backend.Database.Execute("UPDATE teams SET recommend = $2 WHERE id = $1", id, winsInLastWeek);
    }

    /// <summary>Returns the level that players need to join. The best teams accept only players with a high level.</summary>
    static uint RequiredLevel(Backend backend, int number, List<Bot> members)
    {
        if (number >= smallTeamCount) return (uint)(120 + 30 * (teams.Length - number));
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
