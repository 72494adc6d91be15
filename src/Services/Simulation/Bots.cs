using System.Globalization;

namespace Tumbletray.Services;

/// <summary>The fixed properties of a simulated player. <see cref="Bots"/> computes what the player does.</summary>
/// <param name="Rate">Levels won on an average day.</param>
/// <param name="Streak">The number of wins in a row before a loss.</param>
/// <param name="Zone">The player's time zone, in seconds ahead of UTC.</param>
sealed record Bot(int Number, string Uid, string Name, string Geo, string Icon, int Frame, int NameStyle, int StartLevel, double Rate, int Streak, int Zone)
{
    public bool HasPass => NameStyle > 0;
}

/// <summary>
/// The simulated players. All they do is win levels. The seed, their number and the time determine when, so nothing is stored, results are
/// the same after a restart, and no score ever falls. Points, keys and places are computed from these wins. One in eighteen wins more than
/// a real player who plays well every day, and a few win three times as much.
/// </summary>
/// <param name="birth">When the simulated players begin to win levels, in Unix seconds.</param>
sealed class Bots(long seed, long birth)
{
    /// <summary>Players with numbers below this are in the teams that exist from the start.</summary>
    public const int TeamPlayers = 850;

    /// <summary>The number of simulated players that are added for each country from which a real player comes.</summary>
    public const int Locals = 40;

    const int Day = 86400;
    const int Morning = 7 * 3600;
    const double Awake = 16.5 * 3600;
    const double GoodRate = 12.5, QuickestRate = 57.5;

    readonly Dictionary<int, Bot> known = [];

    public long Birth => birth;

    /// <summary>Returns the number of a country's first local player. The country code has two capital letters.</summary>
    public static int FirstLocal(string geo) => 1000 + (geo[0] * 26 + geo[1]) * Locals;

    public Bot this[int number] => known.TryGetValue(number, out var bot) ? bot : known[number] = Make(number);

    Bot Make(int number)
    {
        string geo, name;
        int zone;
        if (number < TeamPlayers)
        {
            var country = Names.Countries[number % Names.Countries.Length];
            int turn = number / Names.Countries.Length;
            (geo, zone, name) = (country.Geo, country.Zone, country.People[turn % country.People.Length]);
            if (turn >= country.People.Length || Chance(number, 1) < 0.3) name += 10 + (int)(Chance(number, 2) * 89);
        }
        else
        {
            int place = (number - 1000) / Locals, among = (number - 1000) % Locals;
            geo = $"{(char)((place - 'A') / 26)}{(char)('A' + (place - 'A') % 26)}";
            var country = Names.Countries.FirstOrDefault(country => country.Geo == geo);
            zone = country?.Zone ?? 0;
            name = country is not null && among % 2 == 0
                ? country.People[among / 2 % country.People.Length] + (11 + among * 2)
                : Names.Nick(among * 7 + place);
        }
        double pace = Chance(number, 3);
        double rate = 0.4 + (GoodRate - 0.4) * Math.Pow(pace, 3) + (QuickestRate - GoodRate) * Math.Pow(pace, 40);
        string icon = $"{1 + (int)(Chance(number, 5) * 12)}";
        int style = Chance(number, 4) switch { < 0.72 => 0, < 0.9 => 1, _ => 2 };
        int frame = style > 0 && Chance(number, 6) < 0.7 ? 1 : Chance(number, 7) < 0.06 ? 2 : 0;
        int startLevel = 31 + (int)(rate * (10 + 90 * Chance(number, 8))), streak = 2 + (int)(Chance(number, 9) * 4);
        return new(number, UidOf(number), name, geo, icon, frame, style, startLevel, rate, streak, zone * 3600);
    }

    string UidOf(int number) => $"{Mix((ulong)seed, (ulong)number, 11):x16}{Mix((ulong)seed, (ulong)number, 12):x16}";

    /// <summary>Returns the number of levels won until this time.</summary>
    public long Wins(Bot bot, long time)
    {
        long local = time - birth + bot.Zone;
        if (local <= 0) return 0;
        long day = local / Day;
        long before = Until(bot, day), today = Until(bot, day + 1) - before;
        if (today == 0) return before;
        double spent = local % Day - Morning;
        long won = Math.Clamp((long)(spent / Awake * today), 0, today);
        if (won < today && spent >= Moment(bot, day, won, today)) won++;
        return before + won;
    }

    /// <summary>Returns when the player reached this number of wins, in Unix seconds. For 0 wins, returns <see cref="Birth"/>.</summary>
    public long WonAt(Bot bot, long wins)
    {
        if (wins <= 0) return birth;
        long day = Math.Max(0, (long)(wins / bot.Rate) - 2);
        while (Until(bot, day + 1) < wins) day++;
        long before = Until(bot, day), today = Until(bot, day + 1) - before;
        return birth - bot.Zone + day * Day + Morning + (long)Math.Ceiling(Moment(bot, day, wins - before - 1, today));
    }

    public int Level(Bot bot, long time) => (int)(bot.StartLevel + Wins(bot, time));

    /// <summary>
    /// Converts wins into points by difficulty. Every fifth level is hard and gives 3, every tenth is very hard and gives 5.
    /// </summary>
    public static long LevelPoints(long wins) => wins + wins / 5 * 2 + wins / 10 * 2;

    /// <summary>Returns the profile that others see, in the game's format.</summary>
    public string Profile(Bot bot, long time, int medal)
    {
        long wins = Wins(bot, time), today = time - time % Day;
        var week = new List<(string, object)>();
        for (long day = today - 6 * Day, before = Wins(bot, day); day <= today; day += Day)
        {
            long after = Wins(bot, Math.Min(day + Day, time));
            if (after > before) week.Add((day.ToString(CultureInfo.InvariantCulture), after - before));
            before = after;
        }
        return Json.Object(
            ("UsePassVip", bot.HasPass ? 1 : 0), ("HeadFrameIcon", bot.Frame), ("FrontNameSolt", bot.NameStyle), ("UserBadge", medal),
            ("WinStreakTime", bot.Streak * 2), ("CurWinStreak", wins % bot.Streak), ("WeekRankNum", 1 + (int)(Chance(bot.Number, 10, time / Day / 7) * 90)),
            ("WeekRankStage", (int)(Math.Min(bot.Rate / GoodRate, 1) * 5.9)), ("WeekRankUpTime", WonAt(bot, wins)), ("TeamLvkey", -1),
            ("PlayerAcive_index", week));
    }

    /// <summary>Returns the number of levels won in the last seven days.</summary>
    public int Activity(Bot bot, long time) => (int)(Wins(bot, time) - Wins(bot, time - 7 * Day));

    /// <summary>Returns the number of levels won before a day begins. Days differ, but the total never falls.</summary>
    long Until(Bot bot, long day) => day <= 0 ? 0 : (long)(bot.Rate * (day + Chance(bot.Number, 13, day)));

    /// <summary>Returns when a win happens, in seconds after the start of the morning.</summary>
    double Moment(Bot bot, long day, long win, long today) => (win + Chance(bot.Number, 14, day * 1000 + win)) * Awake / today;

    /// <summary>Returns a random number from 0 to 1 that is always the same for the same arguments.</summary>
    public double Chance(int number, int question, long when = 0) =>
        (Mix((ulong)seed + (ulong)when * 0x9E3779B97F4A7C15, (ulong)number, (ulong)question) >> 11) * (1.0 / (1UL << 53));

    static ulong Mix(ulong a, ulong b, ulong c)
    {
        ulong mixed = a ^ (b * 0xBF58476D1CE4E5B9) ^ (c * 0x94D049BB133111EB);
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return mixed ^ (mixed >> 31);
    }
}
