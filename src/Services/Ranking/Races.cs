namespace Tumbletray.Services;

/// <summary>
/// The performance of the simulated players in a race room, measured against the player for whom it was opened. That player finishes among
/// the winners with the usual performance, and leads with a better one. The game's tables define the goals and prizes.
/// </summary>
/// <param name="Seats">The number of players in a room, real and simulated ones together.</param>
/// <param name="Rivals">The number of simulated players at the start.</param>
/// <param name="Later">The interval in seconds at which further simulated players take free seats. 0 for never.</param>
abstract record Race(int Seats, int Rivals, int Later)
{
    /// <summary>Each race with the beginning of its activity id. Testers have longer ids with the same beginning.</summary>
    static readonly (string Name, Race Race)[] all =
    [
        .. Tables.Read<Cup>("WeekRankConfig").Select(cup => ($"{PointsRace.League}{cup.ID}", For(cup))),
        ("all_treasure_hunt", new PointsRace(50, 45, 7200, Tables.Read<Place>("TreasureHuntConfig").Length)),
        // The game ends this race as soon as the player or three rivals have finished.
        ("all_skyRace", new CloseRace(5, 3, 90, Goal: 10, Time: 86400, Skills: [1.15, 1.05, 0.95, 0.85], Luck: 0.25)),
        .. Tables.Read<Stage>("BalloonFestivalConfig").Select(stage => ($"all_balloon{stage.ID}", For(stage))),
        .. Tables.Read<Lap>("RacingCarConfig").Select(lap => ($"all_frog{lap.ID}", For(lap))),
    ];

    static readonly Race none = new LevelRace(50, 0, 0, 0);

    /// <summary>The minimum number of winners of a cup. The highest cup promotes no players, but it has winners, too.</summary>
    const int FewestWinners = 8;

    static Race For(Cup cup) => new PointsRace(100, 92, 36000, Math.Max(cup.UpRank, FewestWinners), 12 * Math.Pow(2.2, cup.ID - 1));

    static Race For(Stage stage) => new LevelRace(stage.PlayerCount + 2, stage.PlayerCount - 1, 0, stage.PassLv);

    static Race For(Lap lap) => new CloseRace(8, 5, 0, Goal: 1000, lap.Time, Skills: [0.9], Luck: 0.4);

    // Rows of the game's tables, with the columns needed here

    sealed record Cup(int ID, int UpRank);

    sealed record Place(int Key);

    sealed record Stage(int ID, int PassLv, int PlayerCount);

    sealed record Lap(int ID, int Time);

    public static Race Of(string activity) => Array.Find(all, one => activity.StartsWith(one.Name, StringComparison.Ordinal)).Race ?? none;

    /// <summary>Seconds during which a room accepts new players: a day for long races, two minutes for short ones.</summary>
    public long OpenFor => this is PointsRace ? 86400 : 120;

    /// <summary>Estimates how fast the room's first player will be. Each kind of race has its own unit.</summary>
    /// <param name="levels">The number of levels that the player wins per day.</param>
    /// <param name="earlier">The player's score per day in the last race of this kind. 0 if there was none.</param>
    public abstract double PaceOf(double levels, double earlier);

    /// <summary>Returns the current score of a simulated player, and since when, in Unix seconds.</summary>
    /// <param name="seat">The player's seat, from 0. In long races lower seats do better.</param>
    public abstract (long Score, long Since) ScoreOf(Bots bots, Bot bot, int seat, Room room, long now);
}

/// <param name="Made">When the room was opened, in Unix seconds like the end.</param>
/// <param name="Pace">See <see cref="Race.PaceOf"/>.</param>
/// <param name="Score">The current score of the room's first player.</param>
sealed record Room(long Made, long Ends, double Pace, long Score = 0);

/// <summary>A race over several days, with points for levels won in a row.</summary>
/// <param name="Winners">The number of places with a prize.</param>
/// <param name="Standard">The usual points per day in this cup: the higher the cup, the better its players. 0 in races without
/// promotion.</param>
sealed record PointsRace(int Seats, int Rivals, int Later, int Winners, double Standard = 0) : Race(Seats, Rivals, Later)
{
    public const string League = "all_weeklyRanking";

    /// <summary>
    /// The average points for a level. A player who loses every third level gets less, one who hardly ever loses gets more.
    /// </summary>
    const double PointsOfALevel = 4;

    /// <summary>The final place of a player with the usual score, as a fraction of the winning places.</summary>
    const double Usual = 0.8;

    /// <summary>The score of the last simulated player, as a fraction of the usual one.</summary>
    const double Least = 0.35;

    public override double PaceOf(double levels, double earlier)
    {
        double own = earlier > 0 ? (earlier + levels * PointsOfALevel) / 2 : levels * PointsOfALevel;
        // The rivals should be neither out of reach nor too easy.
        return Standard > 0 ? own * Math.Clamp(Math.Sqrt(Standard / own), 0.75, 2.2) : own;
    }

    public override (long, long) ScoreOf(Bots bots, Bot bot, int seat, Room room, long now)
    {
        double place = (seat + 0.5) / Seats, usual = Usual * Winners / Seats;
        double part = place < usual
            ? 1 + 0.8 * Math.Pow(1 - place / usual, 2)
            : Least + (1 - Least) * Math.Pow((1 - place) / (1 - usual), 1.2);
        double total = part * (0.95 + 0.1 * bots.Chance(bot.Number, 40, room.Made)) * room.Pace * (room.Ends - room.Made) / 86400;
        long before = bots.Wins(bot, room.Made), wins = bots.Wins(bot, now);
        if (wins == before) return (0, room.Made);
        return ((long)(total * (wins - before) / (bots.Wins(bot, room.Ends) - before)), bots.WonAt(bot, wins));
    }
}

/// <summary>A race to be the first to win a certain number of levels.</summary>
sealed record LevelRace(int Seats, int Rivals, int Later, int Goal) : Race(Seats, Rivals, Later)
{
    const int Quickest = 300, Slowest = 3600;

    /// <summary>How many times more levels players win during a race than on other days.</summary>
    const int Eagerness = 4;

    static readonly double[] parts = [0.95, 0.6, 1.4, 1.1, 0.8, 1.8];

    /// <summary>Returns seconds per level.</summary>
    public override double PaceOf(double levels, double earlier) => Math.Clamp(86400 / levels / Eagerness, Quickest, Slowest);

    public override (long, long) ScoreOf(Bots bots, Bot bot, int seat, Room room, long now)
    {
        double pace = room.Pace * parts[seat % parts.Length];
        long won = Math.Min((long)((now - room.Made) / pace), Goal);
        if (won > 0 && now < WonAt(won)) won--;
        return (won, won == 0 ? room.Made : WonAt(won));

        // Some levels take longer than others.
        long WonAt(long level) => room.Made + (long)Math.Ceiling(pace * (level + 0.5 * bots.Chance(bot.Number, 41, room.Made + level)));
    }
}

/// <summary>
/// A race for levels won, usually played in one go within an hour or two. The rivals keep up with the player: each score lies between the
/// player's own and what is usual in that time. So good players win more often, but nobody is left far behind.
/// </summary>
/// <param name="Goal">The number of levels to win. Nobody wins more.</param>
/// <param name="Time">Seconds after which the rivals win no more levels.</param>
/// <param name="Skills">The skill of the rival in each seat. 1 is as good as the player.</param>
/// <param name="Luck">How much the skills vary from race to race, as a fraction.</param>
sealed record CloseRace(int Seats, int Rivals, int Later, int Goal, int Time, double[] Skills, double Luck) : Race(Seats, Rivals, Later)
{
    /// <summary>Seconds per level, including lost attempts.</summary>
    const double Usual = 300;

    public override double PaceOf(double levels, double earlier) => 0;

    public override (long, long) ScoreOf(Bots bots, Bot bot, int seat, Room room, long now)
    {
        double skill = Skills[seat % Skills.Length] * (1 + Luck * (bots.Chance(bot.Number, 42, room.Made) - 0.5));
        double pace = Usual / (room.Score + 0.5);
        long won = Math.Min((long)(skill * Math.Sqrt(Math.Min(now - room.Made, Time) / pace)), Goal);
        return (won, room.Made + (long)Math.Ceiling(Math.Pow(won / skill, 2) * pace));
    }
}
