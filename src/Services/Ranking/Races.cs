namespace Tumbletray.Services;

/// <summary>
/// How the simulated players in a room do. They are measured by the player for whom it was opened: who does as usual comes in among
/// those who win something, who does more leads. What there is to reach and to win, the game's tables say.
/// </summary>
/// <param name="Seats">Real and simulated players together.</param>
/// <param name="Rivals">Simulated players from the start.</param>
/// <param name="Later">After so many seconds one more takes a seat that is still free; 0 for never.</param>
abstract record Race(int Seats, int Rivals, int Later)
{
    /// <summary>Each race and how the game calls it; the longer names of testers begin the same.</summary>
    static readonly (string Name, Race Race)[] all =
    [
        .. Tables.Read<Cup>("WeekRankConfig").Select(cup => ($"{PointsRace.League}{cup.ID}", For(cup))),
        ("all_treasure_hunt", new PointsRace(50, 45, 7200, Tables.Read<Place>("TreasureHuntConfig").Length)),
        // Three win, and the game ends it then.
        ("all_skyRace", new CloseRace(5, 3, 90, Goal: 10, Time: 86400, Skills: [1.15, 1.05, 0.95, 0.85], Luck: 0.25)),
        .. Tables.Read<Stage>("BalloonFestivalConfig").Select(stage => ($"all_balloon{stage.ID}", For(stage))),
        .. Tables.Read<Lap>("RacingCarConfig").Select(lap => ($"all_frog{lap.ID}", For(lap))),
    ];

    static readonly Race none = new LevelRace(50, 0, 0, 0);

    /// <summary>Nobody rises from the highest cup, but it has winners.</summary>
    const int FewestWinners = 8;

    static Race For(Cup cup) => new PointsRace(100, 92, 36000, Math.Max(cup.UpRank, FewestWinners), 12 * Math.Pow(2.2, cup.ID - 1));

    static Race For(Stage stage) => new LevelRace(stage.PlayerCount + 2, stage.PlayerCount - 1, 0, stage.PassLv);

    static Race For(Lap lap) => new CloseRace(8, 5, 0, Goal: 1000, lap.Time, Skills: [0.9], Luck: 0.4);

    // What is read of the game's tables

    sealed record Cup(int ID, int UpRank);

    sealed record Place(int Key);

    sealed record Stage(int ID, int PassLv, int PlayerCount);

    sealed record Lap(int ID, int Time);

    public static Race Of(string activity) => Array.Find(all, one => activity.StartsWith(one.Name, StringComparison.Ordinal)).Race ?? none;

    /// <summary>A long race takes players in for a day, a short one only at its start.</summary>
    public long OpenFor => this is PointsRace ? 86400 : 120;

    /// <summary>What the room's first player will probably do, in this race's own measure.</summary>
    /// <param name="levels">Levels that the player wins a day.</param>
    /// <param name="earlier">What the player had in the last race of this kind, for each of its days; 0 without one.</param>
    public abstract double PaceOf(double levels, double earlier);

    /// <summary>What a simulated player has by now, and since when.</summary>
    /// <param name="seat">Who took a seat earlier is better in long races.</param>
    public abstract (long Score, long Since) ScoreOf(Bots bots, Bot bot, int seat, Room room, long now);
}

/// <param name="Made">Unix seconds, as for the end.</param>
/// <param name="Pace">See <see cref="Race.PaceOf"/>.</param>
/// <param name="Score">What its first player has by now.</param>
sealed record Room(long Made, long Ends, double Pace, long Score = 0);

/// <summary>Points for levels won in a row, over days.</summary>
/// <param name="Winners">So many places are worth something.</param>
/// <param name="Standard">Points a day of those who belong there: the higher the cup, the better who plays for it. 0 where nobody rises or falls.</param>
sealed record PointsRace(int Seats, int Rivals, int Later, int Winners, double Standard = 0) : Race(Seats, Rivals, Later)
{
    public const string League = "all_weeklyRanking";

    /// <summary>Between one who loses every third level and one who hardly ever does.</summary>
    const double PointsOfALevel = 4;

    /// <summary>Where the player comes in who does as usual, among the winners.</summary>
    const double Usual = 0.8;

    /// <summary>The last of them has this part of what is usual.</summary>
    const double Least = 0.35;

    public override double PaceOf(double levels, double earlier)
    {
        double own = earlier > 0 ? (earlier + levels * PointsOfALevel) / 2 : levels * PointsOfALevel;
        // Nobody meets rivals whom he can't reach, or can't help overtaking.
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

/// <summary>The first to win some levels.</summary>
sealed record LevelRace(int Seats, int Rivals, int Later, int Goal) : Race(Seats, Rivals, Later)
{
    const int Quickest = 300, Slowest = 3600;

    /// <summary>Who is in a race plays more than on other days.</summary>
    const int Eagerness = 4;

    static readonly double[] parts = [0.95, 0.6, 1.4, 1.1, 0.8, 1.8];

    /// <summary>Seconds for a level.</summary>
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
/// Levels won in one go, within an hour or two. The rivals keep up with the player: each has won something between what he has and what is
/// usual in that time. So good players win more often, and nobody is left far behind.
/// </summary>
/// <param name="Goal">Nobody wins more levels.</param>
/// <param name="Time">Nobody wins any after so many seconds.</param>
/// <param name="Skills">Of those in each seat; 1 is as good as the player.</param>
/// <param name="Luck">By how much that differs from race to race.</param>
sealed record CloseRace(int Seats, int Rivals, int Later, int Goal, int Time, double[] Skills, double Luck) : Race(Seats, Rivals, Later)
{
    /// <summary>Seconds for a level, with those that are lost.</summary>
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
