using System.Globalization;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// The decisions that <see cref="Bots.SeededRandom"/> makes. Each has a number of its own, so that they are independent of each other. Changing a
/// number changes the players and teams of existing databases.
/// </summary>
enum Purpose
{
    // The fixed properties of a simulated player

    HasNumberInName = 1, NumberInName = 2, Talent = 3, NameStyle = 4, Icon = 5, HasPassFrame = 6, HasEventFrame = 7, StartLevel = 8, Streak = 9,
    FirstHalfOfUid = 11, SecondHalfOfUid = 12,

    // What a simulated player does

    WeekRank = 10, WinsBeforeDay = 13, TimeOfWin = 14,

    // The teams that exist from the start

    TeamAge = 20, RequiredLevel = 21, IsRecruiting = 22,

    // The simulation

    Joiner = 30, HelpForRealPlayer = 31, HelpForSimulatedPlayer = 32, WhetherToReply = 33, ReplyDelay = 34, FirstMessageDelay = 35, Chat = 36,
    DayOfPass = 37, BuysPack = 38, KindOfPack = 39, DayOfPack = 40,

    // Races. Luck has the number of DayOfPack, but the two are used with different times.

    Luck = 40, TimeOfLevel = 41, Skill = 42,
}

/// <summary>The fixed properties of a simulated player. <see cref="Bots"/> computes what the player does.</summary>
/// <param name="Geo">The country code.</param>
/// <param name="Frame">The frame around the player's picture: 1 comes with the season pass, 2 from an event, and 0 is the plain one.</param>
/// <param name="NameStyle">The colours of the player's name. 0 is the plain one; the others come with the season pass.</param>
/// <param name="Rate">Levels won on an average day.</param>
/// <param name="Streak">The number of wins in a row before a loss.</param>
/// <param name="TimeZoneSeconds">The player's time zone, in seconds ahead of UTC.</param>
sealed record Bot(
    int Number, string Uid, string Name, string Geo, string Icon, int Frame, int NameStyle, int StartLevel, double Rate, int Streak, int TimeZoneSeconds)
{
    public bool HasPass => NameStyle > 0;
}

/// <summary>
/// The simulated players. All they do is win levels. The seed, their number and the time determine when, so nothing is stored, results are
/// the same after a restart, and no score ever falls. Points, keys and places are computed from these wins. One in eighteen wins more than
/// a real player who plays well every day, and a few win three times as much.
/// </summary>
/// <param name="startTime">
/// When the simulated players begin to win levels, in Unix seconds. Always midnight (UTC), because their days are counted from it.
/// </param>
sealed class Bots(long seed, long startTime)
{
    /// <summary>Players with numbers below this are in the teams that exist from the start.</summary>
    public const int TeamPlayerCount = 850;

    /// <summary>The number of simulated players that are added for each country from which a real player comes.</summary>
    public const int PlayersPerCountry = 40;

    /// <summary>Keeps the numbers of local players apart from those below <see cref="TeamPlayerCount"/>.</summary>
    const int LocalPlayerOffset = 1000;

    const int Day = ServiceClock.Day;

    /// <summary>When simulated players begin to play, in seconds after midnight, and for how many seconds they play each day.</summary>
    const int MorningSeconds = 7 * 3600;
    const double AwakeSeconds = 16.5 * 3600;

    /// <summary>Levels per day of a weak, a good and the best simulated player.</summary>
    const double LowestRate = 0.4, GoodRate = 12.5, BestRate = 57.5;

    readonly Dictionary<int, Bot> cache = [];

    public long StartTime => startTime;

    /// <summary>Returns the number of a country's first local player. The country code has two capital letters.</summary>
    public static int FirstLocalNumber(string geo) => LocalPlayerOffset + (geo[0] * 26 + geo[1]) * PlayersPerCountry;

    public Bot this[int number] => cache.TryGetValue(number, out var bot) ? bot : cache[number] = Create(number);

    Bot Create(int number)
    {
        var (name, geo, zone) = number < TeamPlayerCount ? NameTeamPlayer(number) : NameLocalPlayer(number);
        double talent = SeededRandom(number, Purpose.Talent);
        // The high powers make good players rare and the best ones very rare.
        double rate = LowestRate + (GoodRate - LowestRate) * Math.Pow(talent, 3) + (BestRate - GoodRate) * Math.Pow(talent, 40);
        string icon = $"{1 + (int)(SeededRandom(number, Purpose.Icon) * 12)}";
        int style = SeededRandom(number, Purpose.NameStyle) switch { < 0.72 => 0, < 0.9 => 1, _ => 2 };
        int startLevel = SharedRules.TeamUnlockLevel + (int)(rate * (10 + 90 * SeededRandom(number, Purpose.StartLevel)));
        int streak = 2 + (int)(SeededRandom(number, Purpose.Streak) * 4);
        return new(number, UidOf(number), name, geo, icon, FrameOf(number, hasPass: style > 0), style, startLevel, rate, streak, zone * 3600);
    }

    (string Name, string Geo, int Zone) NameTeamPlayer(int number)
    {
        var country = Names.Countries[number % Names.Countries.Length];
        int numberInCountry = number / Names.Countries.Length;
        string name = country.PlayerNames[numberInCountry % country.PlayerNames.Length];
        bool isNameTaken = numberInCountry >= country.PlayerNames.Length;
        if (isNameTaken || SeededRandom(number, Purpose.HasNumberInName) < 0.3)
            name += 10 + (int)(SeededRandom(number, Purpose.NumberInName) * 89);
        return (name, country.Geo, country.Zone);
    }

    /// <summary>Reverses <see cref="FirstLocalNumber"/> to find the country.</summary>
    static (string Name, string Geo, int Zone) NameLocalPlayer(int number)
    {
        var (countryNumber, localNumber) = Math.DivRem(number - LocalPlayerOffset, PlayersPerCountry);
        var (firstLetter, secondLetter) = Math.DivRem(countryNumber - 'A', 26);
        string geo = $"{(char)firstLetter}{(char)('A' + secondLetter)}";
        var country = Names.Countries.FirstOrDefault(country => country.Geo == geo);
        string name = country is not null && localNumber % 2 == 0
            ? country.PlayerNames[localNumber / 2 % country.PlayerNames.Length] + (11 + localNumber * 2)
            : Names.Nickname(localNumber * 7 + countryNumber);
        return (name, geo, country?.Zone ?? 0);
    }

    /// <summary>Returns <see cref="Bot.Frame"/>.</summary>
    int FrameOf(int number, bool hasPass)
    {
        if (hasPass && SeededRandom(number, Purpose.HasPassFrame) < 0.7) return 1;
        return SeededRandom(number, Purpose.HasEventFrame) < 0.06 ? 2 : 0;
    }

    string UidOf(int number) =>
        $"{Mix((ulong)seed, (ulong)number, Purpose.FirstHalfOfUid):x16}{Mix((ulong)seed, (ulong)number, Purpose.SecondHalfOfUid):x16}";

    /// <summary>Returns the number of levels won until this time.</summary>
    public long WinsUntil(Bot bot, long time)
    {
        long localTime = time - startTime + bot.TimeZoneSeconds;
        if (localTime <= 0) return 0;
        long day = localTime / Day;
        long winsBefore = WinsBeforeDay(bot, day), winsOfDay = WinsBeforeDay(bot, day + 1) - winsBefore;
        if (winsOfDay == 0) return winsBefore;
        double sinceMorning = localTime % Day - MorningSeconds;
        long won = Math.Clamp((long)(sinceMorning / AwakeSeconds * winsOfDay), 0, winsOfDay);
        // Wins don't come at regular intervals, so the next one may have come already.
        if (won < winsOfDay && sinceMorning >= SecondOfWin(bot, day, won, winsOfDay)) won++;
        return winsBefore + won;
    }

    /// <summary>Returns when the player reached this number of wins, in Unix seconds. For 0 wins, returns <see cref="StartTime"/>.</summary>
    public long TimeOfWin(Bot bot, long wins)
    {
        if (wins <= 0) return startTime;
        // Days differ, so the search begins a little before the average day.
        long day = Math.Max(0, (long)(wins / bot.Rate) - 2);
        while (WinsBeforeDay(bot, day + 1) < wins) day++;
        long winsBefore = WinsBeforeDay(bot, day), winsOfDay = WinsBeforeDay(bot, day + 1) - winsBefore;
        double secondOfWin = SecondOfWin(bot, day, wins - winsBefore - 1, winsOfDay);
        return startTime - bot.TimeZoneSeconds + day * Day + MorningSeconds + (long)Math.Ceiling(secondOfWin);
    }

    /// <summary>Returns the level that the player has reached at this time.</summary>
    public int Level(Bot bot, long time) => (int)(bot.StartLevel + WinsUntil(bot, time));

    /// <summary>
    /// Converts wins into points by difficulty. Every fifth level is hard, and every tenth is extremely hard.
    /// </summary>
    public static long LevelPoints(long wins) =>
        wins + wins / 5 * (SharedRules.HardLevelPoints - 1) + wins / 10 * (SharedRules.HardestLevelPoints - SharedRules.HardLevelPoints);

    /// <summary>Returns the profile that others see, as JSON with the keys that the game uses.</summary>
    /// <param name="medal">See <see cref="PlayerLeaderboards.MedalOf"/>.</param>
    public string Profile(Bot bot, long time, int medal)
    {
        long wins = WinsUntil(bot, time);
        int weekRank = 1 + (int)(SeededRandom(bot.Number, Purpose.WeekRank, time / Day / 7) * 90);
        // The Weekly Cup has the stages 0 to 5.
        int weekStage = (int)(Math.Min(bot.Rate / GoodRate, 1) * 5.9);
        int bestStreak = bot.Streak * 2;
        const int unknownLeague = -1;
        return Json.Object(
            ("UsePassVip", bot.HasPass ? 1 : 0), ("HeadFrameIcon", bot.Frame), ("FrontNameSolt", bot.NameStyle), ("UserBadge", medal),
            ("WinStreakTime", bestStreak), ("CurWinStreak", wins % bot.Streak), ("WeekRankNum", weekRank),
            ("WeekRankStage", weekStage), ("WeekRankUpTime", TimeOfWin(bot, wins)), ("TeamLvkey", unknownLeague),
            ("PlayerAcive_index", WinsByDay(bot, time)));
    }

    /// <summary>Returns the wins on each of the last seven days, by the start of the day in Unix seconds. Days without wins are left out.</summary>
    List<(string, object)> WinsByDay(Bot bot, long time)
    {
        var week = new List<(string, object)>();
        long today = time - time % Day, firstDay = today - 6 * Day;
        long winsBefore = WinsUntil(bot, firstDay);
        for (long day = firstDay; day <= today; day += Day)
        {
            long winsAfter = WinsUntil(bot, Math.Min(day + Day, time));
            if (winsAfter > winsBefore) week.Add((day.ToString(CultureInfo.InvariantCulture), winsAfter - winsBefore));
            winsBefore = winsAfter;
        }
        return week;
    }

    /// <summary>Returns the number of levels won in the last seven days.</summary>
    public int WinsInLastWeek(Bot bot, long time) => (int)(WinsUntil(bot, time) - WinsUntil(bot, time - 7 * Day));

    /// <summary>Returns the number of levels won before a day begins. Days differ, but the total never falls.</summary>
    long WinsBeforeDay(Bot bot, long day) => day <= 0 ? 0 : (long)(bot.Rate * (day + SeededRandom(bot.Number, Purpose.WinsBeforeDay, day)));

    /// <summary>Returns when a win happens, in seconds after the start of the morning.</summary>
    /// <param name="winIndex">The number of wins before this one on the same day.</param>
    /// <param name="winsOfDay">The number of wins on the whole day.</param>
    double SecondOfWin(Bot bot, long day, long winIndex, long winsOfDay) =>
        (winIndex + SeededRandom(bot.Number, Purpose.TimeOfWin, day * 1000 + winIndex)) * AwakeSeconds / winsOfDay;

    /// <summary>Returns a random number from 0 to 1 that is always the same for the same arguments.</summary>
    /// <param name="number">The number of a player or team, or any other number that varies from decision to decision.</param>
    /// <param name="time">For decisions that are made again at other times.</param>
    public double SeededRandom(int number, Purpose purpose, long time = 0) =>
        (Mix((ulong)seed + (ulong)time * 0x9E3779B97F4A7C15, (ulong)number, purpose) >> 11) * (1.0 / (1UL << 53));

    /// <summary>Hashes the three values into 64 random bits.</summary>
    static ulong Mix(ulong seed, ulong number, Purpose purpose)
    {
        ulong mixed = seed ^ (number * 0xBF58476D1CE4E5B9) ^ ((ulong)purpose * 0x94D049BB133111EB);
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return mixed ^ (mixed >> 31);
    }
}
