using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// A kind of race, and how well its simulated players do. They are measured against the player for whom the room was opened: that player
/// finishes among the winners with the usual performance, and first with a better one. The game's tables define the goals and prizes.
/// </summary>
/// <param name="Seats">The number of players in a room, real and simulated ones together.</param>
/// <param name="InitialRivals">The number of simulated players at the start.</param>
/// <param name="JoinInterval">The interval in seconds at which further simulated players take free seats. 0 for never.</param>
abstract record Race(int Seats, int InitialRivals, int JoinInterval)
{
    /// <summary>Each race with the beginning of its activity id. Testers have longer ids with the same beginning.</summary>
    static readonly (string ActivityPrefix, Race Race)[] all =
    [
        .. GameTables.Read<Cup>("WeekRankConfig").Select(cup => ($"{PointsRace.WeeklyCup}{cup.ID}", Create(cup))),
        ("all_treasure_hunt", new PointsRace(
            Seats: SharedRules.TreasureHuntSeats, InitialRivals: 45, JoinInterval: 7200, Winners: GameTables.Read<Prize>("TreasureHuntConfig").Length)),
        // The game ends this race as soon as the player or three rivals have finished.
        ("all_skyRace", new CloseRace(
            Seats: 5, InitialRivals: 3, JoinInterval: 90, Goal: SharedRules.SkyRaceGoal, Duration: ServiceClock.Day,
            Skills: [1.15, 1.05, 0.95, 0.85], Luck: 0.25)),
        .. GameTables.Read<Stage>("BalloonFestivalConfig").Select(stage => ($"all_balloon{stage.ID}", Create(stage))),
        // "all_frog" is the car race.
        .. GameTables.Read<Lap>("RacingCarConfig").Select(lap => ($"all_frog{lap.ID}", Create(lap))),
    ];

    /// <summary>The race for unknown activities, which has no simulated players.</summary>
    static readonly Race unknown = new LevelRace(Seats: 50, InitialRivals: 0, JoinInterval: 0, Goal: 0);

    /// <summary>The minimum number of winners of a cup. The highest cup promotes no players, but it has winners, too.</summary>
    const int MinWinners = 8;

    static Race Create(Cup cup) => new PointsRace(
        Seats: SharedRules.WeeklyCupSeats, InitialRivals: 92, JoinInterval: 36000,
        Winners: Math.Max(cup.UpRank, MinWinners), UsualPointsPerDay: 12 * Math.Pow(2.2, cup.ID - 1));

    /// <summary><see cref="Stage.PlayerCount"/> includes the room's first player. Two more seats stay free for other real players.</summary>
    static Race Create(Stage stage) => new LevelRace(Seats: stage.PlayerCount + 2, InitialRivals: stage.PlayerCount - 1, JoinInterval: 0, Goal: stage.PassLv);

    static Race Create(Lap lap)
    {
        // The car race ends when its time is over. Nobody wins so many levels before.
        const int unreachable = 1000;
        return new CloseRace(Seats: 8, InitialRivals: 5, JoinInterval: 0, Goal: unreachable, Duration: lap.Time, Skills: [0.9], Luck: 0.4);
    }

    // Rows of the game's tables, with the columns needed here

    /// <param name="UpRank">The last rank that is promoted to the next cup. 0 in the highest one.</param>
    sealed record Cup(int ID, int UpRank);

    sealed record Prize(int Key);

    /// <param name="PassLv">The number of levels to win.</param>
    sealed record Stage(int ID, int PassLv, int PlayerCount);

    sealed record Lap(int ID, int Time);

    public static Race ForActivity(string activity) => Array.Find(all, entry => activity.StartsWith(entry.ActivityPrefix, StringComparison.Ordinal)).Race ?? unknown;

    /// <summary>Seconds during which a room accepts new players: a day for long races, two minutes for short ones.</summary>
    public long OpenSeconds => this is PointsRace ? ServiceClock.Day : 120;

    /// <summary>Estimates how fast the room's first player will be. Each kind of race has its own unit.</summary>
    /// <param name="levelsPerDay">The number of levels that the player wins per day.</param>
    /// <param name="lastScorePerDay">The player's score per day in the last race of this kind. 0 if there was none.</param>
    public abstract double PaceOf(double levelsPerDay, double lastScorePerDay);

    /// <summary>Returns the current score of a simulated player, and since when, in Unix seconds.</summary>
    /// <param name="seat">The player's seat, from 0. In long races lower seats do better.</param>
    public abstract (long Score, long Since) ScoreOf(Bots bots, Bot bot, int seat, RaceRoom room, long now);
}

/// <param name="OpenedAt">When the room was opened, in Unix seconds like the end.</param>
/// <param name="Pace">See <see cref="Race.PaceOf"/>.</param>
/// <param name="FirstPlayerScore">The current score of the room's first player.</param>
sealed record RaceRoom(long OpenedAt, long EndTime, double Pace, long FirstPlayerScore = 0);

/// <summary>A race over several days, with points for levels won in a row.</summary>
/// <param name="Winners">The number of places with a prize.</param>
/// <param name="UsualPointsPerDay">The usual points per day in this cup: the higher the cup, the better its players. 0 in races without
/// promotion.</param>
sealed record PointsRace(int Seats, int InitialRivals, int JoinInterval, int Winners, double UsualPointsPerDay = 0)
    : Race(Seats, InitialRivals, JoinInterval)
{
    /// <summary>How the names of the weekly cup's activities begin. The number of the cup follows.</summary>
    public const string WeeklyCup = "all_weeklyRanking";

    /// <summary>
    /// The average points for a level. A player who loses every third level gets less, one who hardly ever loses gets more.
    /// </summary>
    const double PointsPerLevel = 4;

    /// <summary>The final rank of a player with the usual score, as a fraction of the ranks with a prize.</summary>
    const double UsualRankAmongWinners = 0.8;

    /// <summary>The score of the last simulated player, as a fraction of the usual one.</summary>
    const double LowestScore = 0.35;

    /// <summary>Returns points per day.</summary>
    public override double PaceOf(double levelsPerDay, double lastScorePerDay)
    {
        double expected = levelsPerDay * PointsPerLevel;
        double ownPace = lastScorePerDay > 0 ? (lastScorePerDay + expected) / 2 : expected;
        if (UsualPointsPerDay == 0) return ownPace;
        // The rivals should be neither out of reach nor too easy.
        return ownPace * Math.Clamp(Math.Sqrt(UsualPointsPerDay / ownPace), 0.75, 2.2);
    }

    public override (long, long) ScoreOf(Bots bots, Bot bot, int seat, RaceRoom room, long now)
    {
        // The seat decides the rank, from 0 for the best to 1. The rank decides the final score, as a multiple of the usual one.
        double rank = (seat + 0.5) / Seats, usualRank = UsualRankAmongWinners * Winners / Seats;
        double scoreFactor = rank < usualRank
            ? 1 + 0.8 * Math.Pow(1 - rank / usualRank, 2)
            : LowestScore + (1 - LowestScore) * Math.Pow((1 - rank) / (1 - usualRank), 1.2);
        double luck = 0.95 + 0.1 * bots.SeededRandom(bot.Number, Purpose.Luck, room.OpenedAt);
        double finalScore = scoreFactor * luck * room.Pace * (room.EndTime - room.OpenedAt) / ServiceClock.Day;

        // The current score is the part of the final score that corresponds to the player's wins so far.
        long winsBefore = bots.WinsUntil(bot, room.OpenedAt), winsNow = bots.WinsUntil(bot, now);
        if (winsNow == winsBefore) return (0, room.OpenedAt);
        long winsInRace = bots.WinsUntil(bot, room.EndTime) - winsBefore;
        return ((long)(finalScore * (winsNow - winsBefore) / winsInRace), bots.TimeOfWin(bot, winsNow));
    }
}

/// <summary>A race to be the first to win a certain number of levels.</summary>
sealed record LevelRace(int Seats, int InitialRivals, int JoinInterval, int Goal) : Race(Seats, InitialRivals, JoinInterval)
{
    const int MinSecondsPerLevel = 300, MaxSecondsPerLevel = 3600;

    /// <summary>How many times more levels players win during a race than on other days.</summary>
    const int Eagerness = 4;

    /// <summary>The seconds per level of the simulated player in each seat, as multiples of the room's pace.</summary>
    static readonly double[] paceFactors = [0.95, 0.6, 1.4, 1.1, 0.8, 1.8];

    /// <summary>Returns seconds per level.</summary>
    public override double PaceOf(double levelsPerDay, double lastScorePerDay) =>
        Math.Clamp(ServiceClock.Day / levelsPerDay / Eagerness, MinSecondsPerLevel, MaxSecondsPerLevel);

    public override (long, long) ScoreOf(Bots bots, Bot bot, int seat, RaceRoom room, long now)
    {
        double pace = room.Pace * paceFactors[seat % paceFactors.Length];
        long won = Math.Min((long)((now - room.OpenedAt) / pace), Goal);
        if (won > 0 && now < TimeOfWin(won)) won--;
        return (won, won == 0 ? room.OpenedAt : TimeOfWin(won));

        // Some levels take longer than others.
        long TimeOfWin(long level)
        {
            double delay = 0.5 * bots.SeededRandom(bot.Number, Purpose.TimeOfLevel, room.OpenedAt + level);
            return room.OpenedAt + (long)Math.Ceiling(pace * (level + delay));
        }
    }
}

/// <summary>
/// A race for levels won, usually played in one go within an hour or two. The rivals keep up with the player: each score lies between the
/// player's own and what is usual in that time. So good players win more often, but nobody is left far behind.
/// </summary>
/// <param name="Goal">The number of levels to win. Nobody wins more.</param>
/// <param name="Duration">Seconds after which the rivals win no more levels.</param>
/// <param name="Skills">The skill of the rival in each seat. 1 is as good as the player.</param>
/// <param name="Luck">How much the skills vary from race to race, as a fraction.</param>
sealed record CloseRace(int Seats, int InitialRivals, int JoinInterval, int Goal, int Duration, double[] Skills, double Luck)
    : Race(Seats, InitialRivals, JoinInterval)
{
    /// <summary>Seconds per level, including lost attempts.</summary>
    const double UsualSecondsPerLevel = 300;

    /// <summary>Not needed here, because the rivals follow the player's current score.</summary>
    public override double PaceOf(double levelsPerDay, double lastScorePerDay) => 0;

    public override (long, long) ScoreOf(Bots bots, Bot bot, int seat, RaceRoom room, long now)
    {
        double skill = Skills[seat % Skills.Length] * (1 + Luck * (bots.SeededRandom(bot.Number, Purpose.Skill, room.OpenedAt) - 0.5));
        // With a skill of 1, the score is the geometric mean of two numbers: the levels that are usual in this time, and the player's own. Half a
        // level is added to the player's, so that the rivals don't wait for the first one.
        double secondsToFirstLevel = UsualSecondsPerLevel / (room.FirstPlayerScore + 0.5);
        long won = Math.Min((long)(skill * Math.Sqrt(Math.Min(now - room.OpenedAt, Duration) / secondsToFirstLevel)), Goal);
        // The time of the last win follows from the same formula.
        return (won, room.OpenedAt + (long)Math.Ceiling(Math.Pow(won / skill, 2) * secondsToFirstLevel));
    }
}
