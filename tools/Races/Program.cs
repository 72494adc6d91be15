/*
 * Simulates three kinds of races between players of known skill and bots, and prints averages by
 * skill. Balloons drives the game's own model try by try and moves the game clock itself.
 * WeeklyCup and Hunt use PointsRace, which adds up a player's points first and then compares them
 * with the rivals' scores at the end of the room. Fixed clocks and seeds make runs repeatable, and
 * each race uses bots with the same seed and starting time.
 */
using Tumbletray.Services;
using Room = Tumbletray.Services.RaceRoom;

namespace Tumbletray.Tools;

/// <summary>
/// Lets two hundred players of different skill race against their rivals and prints who wins how often. In a good race, nobody always wins
/// or always loses: <c>dotnet run --project tools/Races -- balloons</c>
/// </summary>
static class Program
{
    const int Day = 86_400;

    static readonly DateTimeOffset monday = new(2031, 5, 12, 8, 0, 0, TimeSpan.Zero);

    static readonly Dictionary<string, Action> races = new()
    {
        ["balloons"] = Balloons,
        ["cups"] = WeeklyCup,
        ["hunt"] = Hunt,
    };

    static void Main(string[] wanted)
    {
        Log.Target.Threshold = LogLevel.Error;
        // Without arguments, all races run. Words that name no race are ignored.
        foreach (var (name, race) in races)
            if (wanted.Length == 0 || wanted.Contains(name)) race();
    }

    /// <summary>Each player races until the last stage is won, but at most twelve times.</summary>
    static void Balloons()
    {
        const int maxRaces = 12;
        const int maxSecondsBetweenLevels = 40;
        // The position of a column is the index passed to Add: the first three are the stage minus
        // one, and index 3 holds the tries.
        ResultTable won = new("stage 1, %", "stage 2, %", "stage 3, %", "levels a race");
        ResultTable meantToLose = new("stage 1, %", "stage 2, %", "stage 3, %");
        var bots = new Bots(seed: 1, monday.AddYears(-1).ToUnixTimeSeconds());
        using var host = new Host(new() { Seed = 1, WallClock = () => monday, Uptime = () => TimeSpan.Zero });
        GameStart.StartWithoutLoadingScreen(host);
        // One entry that lasts 3650 days keeps the festival open. The clock only moves forward
        // through the races of all players and is not set back between them.
        ScheduleTable.Instance.SetEntries(
            [new() { Id = "race", Node = nameof(ScheduleNode.ps_balloonFestival), From = "2031-01-01 08:00", Every = "3650d", Lasts = "3650d" }]);
        Schedule.Instance.RefreshSchedule();
        var model = BalloonFestivalModel.Instance;
        foreach (var player in SimulatedPlayer.All)
        {
            Random random = new(player.Number);
            // All players share the one model instance, so each of them begins with a new round.
            model.BeginRound();
            for (int race = 0; race < maxRaces; race++)
            {
                // The stage is read before the race and kept, because the result is filed under it
                // after TakeResult.
                int stage = model.Data.Stage, tries = 0;
                string activity = $"all_balloon{stage}";
                var kind = Race.ForActivity(activity);
                // The pace is based on at least 4 wins a day. A player with 5 tries and skill 55
                // has only 2.75.
                Room room = new(GameTime.Seconds, GameTime.Seconds + 3 * Day, kind.PaceOf(Math.Max(player.WinsADay, 4), 0));
                model.StartWith(RivalScores());
                // Read right after the start, before any level is played, so it tells what the
                // model intends and not how the race ends.
                bool isMeantToWin = model.Data.IsResultStatus;
                while (!model.Data.IsEndAddProcess)
                {
                    tries++;
                    ((ILevelObserver)model).LevelStarted();
                    // The clock moves before the win is entered, so the win counts at the end of
                    // the try.
                    GameTime.Move(TimeSpan.FromSeconds(player.SecondsForTry(random)));
                    if (player.Wins(random)) model.Win();
                    // Once the race is decided, there is no further pause and no new scores for
                    // the rivals.
                    if (model.Data.IsEndAddProcess) break;
                    GameTime.Move(TimeSpan.FromSeconds(random.Next(5, maxSecondsBetweenLevels)));
                    // Hands over the rivals' scores anew, as they depend on the time that has
                    // passed during the try and the pause.
                    model.StartWith(RivalScores());
                }
                bool isWon = model.TakeResult() == true;
                // Adding 100 or 0 makes the average of the column a percentage.
                won.Add(player, stage - 1, isWon ? 100 : 0);
                won.Add(player, 3, tries);
                // Only races meant to be lost are added, so the percentage refers to these alone.
                if (!isMeantToWin) meantToLose.Add(player, stage - 1, isWon ? 100 : 0);
                if (isWon && stage == 3) break;

                RoomPlayer[] RivalScores()
                {
                    int seat = 0;
                    // Selects by the opening time, which stays fixed during a race. From call to
                    // call, only the time passed to ScoreOf changes. The seat numbers rely on the
                    // bots being visited once and in order.
                    return [.. Rooms.SelectRivals(bots, room.OpenedAt).Take(kind.InitialRivals).Select(bot =>
                    {
                        var (score, since) = kind.ScoreOf(bots, bot, seat++, room, GameTime.Seconds);
                        return new RoomPlayer { UserId = bot.Uid, Name = bot.Name, Score = (int)score, ScoreTime = since };
                    })];
                }
            }
        }
        won.Print("Balloon race: races won");
        meantToLose.Print("Balloon race: of those meant to be lost, won all the same");
    }

    /// <summary>Simulates eight weeks for each player, who rises and falls between the cups.</summary>
    static void WeeklyCup()
    {
        ResultTable results = new("rises, %", "falls, %", "first three, %", "place", "cup at the end");
        using var host = new Host(new() { Seed = 1, WallClock = () => monday, Uptime = () => TimeSpan.Zero });
        GameStart.StartWithoutLoadingScreen(host);
        var cups = WeekRankController.Instance.GetWeekRankConfigDBs();
        foreach (var player in SimulatedPlayer.All)
        {
            int cup = 0;
            double lastScorePerDay = 0;
            for (int week = 0; week < 8; week++)
            {
                // Weeks start 10 days apart, which gives each its own day of the year and so its
                // own seed in PointsRace. The cup counts from 0, but the activity names from 1.
                var (place, points) = PointsRace($"all_weeklyRanking{cup + 1}", player, monday.AddDays(10 * week), 7, lastScorePerDay);
                // The average of this week sets the pace of the rivals in the next. The first week
                // starts with 0.
                lastScorePerDay = points / 7.0;
                int cupChange = cups[cup].CupChangeAt(place);
                results.Add(player, 0, cupChange > 0 ? 100 : 0);
                results.Add(player, 1, cupChange < 0 ? 100 : 0);
                results.Add(player, 2, place <= 3 ? 100 : 0);
                results.Add(player, 3, place);
                // The cup stays a valid index only if the lowest cup never returns a fall and the
                // highest never a rise.
                cup += cupChange;
            }
            // Added once for each player, unlike the other columns, which get a value each week.
            results.Add(player, 4, cup + 1);
        }
        results.Print("Weekly cup: eight weeks each");
    }

    static void Hunt()
    {
        ResultTable results = new("a chest, %", "first three, %", "place");
        foreach (var player in SimulatedPlayer.All)
        {
            double lastScorePerDay = 0;
            for (int hunt = 0; hunt < 5; hunt++)
            {
                var (place, points) = PointsRace("all_treasure_hunt", player, monday.AddDays(14 * hunt), 3, lastScorePerDay);
                lastScorePerDay = points / 3.0;
                // The first ten places count as winning a chest.
                results.Add(player, 0, place <= 10 ? 100 : 0);
                results.Add(player, 1, place <= 3 ? 100 : 0);
                results.Add(player, 2, place);
            }
        }
        results.Print("Treasure hunt: five hunts each");
    }

    /// <summary>
    /// Simulates some days of levels, more on one day and fewer on another, against the rivals in a room that was made for this player.
    /// </summary>
    static (int Place, int Points) PointsRace(
        string activity, SimulatedPlayer player, DateTimeOffset from, int days, double lastScorePerDay)
    {
        // The day of the year is below 1000, so no two players share a seed: player 3 on day 142
        // gets 3142.
        Random random = new(player.Number * 1000 + from.DayOfYear);
        int points = 0, streak = 0;
        // The number of tries is drawn once a day, between half and one and a half times the
        // habit: 18 tries a day become 9 to 26.
        for (int day = 0; day < days; day++)
            for (int level = (int)(player.TriesADay * (0.5 + random.NextDouble())); level > 0; level--)
            {
                // The streak is passed before it grows, so the first win after a loss earns
                // Points(0) and the next Points(1). It carries over from one day to the next.
                if (!player.Wins(random)) streak = 0;
                else points += Streak.Points(streak++);
            }
        var kind = Race.ForActivity(activity);
        var bots = new Bots(seed: 1, monday.AddYears(-1).ToUnixTimeSeconds());
        // The room opens 1 to 11 hours after the start but still ends after the full days, so it
        // lasts a little less than they do.
        long openedAt = from.AddHours(random.Next(1, 12)).ToUnixTimeSeconds();
        long endsAt = from.AddDays(days).ToUnixTimeSeconds();
        Room room = new(openedAt, endsAt, kind.PaceOf(Math.Max(player.WinsADay, 4), lastScorePerDay));
        // One seat is left for the player.
        var rivals = Rooms.SelectRivals(bots, openedAt).Take(kind.Seats - 1);
        // Only higher scores count, so the player wins ties. With 120 points against 150, 120 and
        // 90, one rival is better and the place is 2.
        int better = rivals.Select((bot, seat) => kind.ScoreOf(bots, bot, seat, room, endsAt).Score).Count(score => score > points);
        return (better + 1, points);
    }
}
