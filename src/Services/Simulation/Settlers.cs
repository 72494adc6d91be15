namespace Tumbletray.Services;

/// <summary>Who lives in the town before the first player comes, and who moves in with one.</summary>
static class Settlers
{
    /// <summary>How many members the teams have: some are nearly full, others just a few friends.</summary>
    static readonly int[] sizes = [18, 16, 15, 12, 12, 11, 11, 10, 10, 10, 9, 9, 9, 8, 8, 8, 8, 7, 7, 7, 7, 6, 6, 6, 6, 6, 5, 5, 5, 5, 5, 4, 4, 4, 4, 4, 4, 3, 3, 3];

    public static bool Begin(Town town)
    {
        int next = 0;
        for (int i = 0; i < sizes.Length; i++)
        {
            // Steps of 77 through 300 meet everybody once and mix the countries.
            var members = Enumerable.Range(next, sizes[i]).Select(place => town.Bots[place * 77 % Bots.TeamPlayers]).ToList();
            next += sizes[i];
            Found(town, i, members);
        }
        return true;
    }

    static void Found(Town town, int number, List<Bot> members)
    {
        var name = Names.Teams[number];
        string id = $"{town.Next("team")}";
        long now = town.Clock.Seconds, founded = town.Bots.Birth + (long)(town.Bots.Chance(number, 20) * (now - town.Bots.Birth) / 2);
        uint level = town.Bots.Chance(number, 21) < 0.7 ? 31 : Math.Max(31, (uint)members.Min(member => member.StartLevel) / 10 * 10);
        uint type = town.Bots.Chance(number, 22) < 0.88 ? 1u : 3u;
        town.Teams.Add(id, name.Name, $"ui_gh_gicon_{1 + number * 17 % 69}", members[0].Uid, name.Description, founded * 1000, type, level, members[0].Geo, "");
        for (int i = 0; i < members.Count; i++)
        {
            town.Register(members[i]);
            var role = i == 0 ? Role.President : i <= members.Count / 6 ? Role.Manager : Role.Member;
            long joined = founded + (long)(i * (now - founded) / (members.Count + 1.0));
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
