/*
 * Supplies the general commands of the testers' panel: each class names a group and builds its
 * list of commands when the panel asks for it. A command has a caption, often a default number,
 * and a delegate that runs when a tester picks it. The delegates act directly on the game's shared
 * instances, such as the clock, the player, the mailbox and the running level. Commands that need
 * a level in play pass through RunInLevel, which closes the panel and checks the phase first.
 * Because the lists are built at each read, defaults such as the current level are those of that
 * moment.
 */
using ProtoBufData;

namespace Tumbletray.Game;

/// <summary>Moves the clock of the game and of its services.</summary>
sealed class ClockCommands : ITesterCommands
{
    public string TesterGroup => "Time";

    /// <summary>
    /// Going back to the machine's time moves by a difference, which is negative if the game's
    /// clock is ahead. With 5, the last command lands on 23:55:10 of the month's last day, because
    /// MoveTo adds its ten seconds there too.
    /// </summary>
    public IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Minutes later", 10, minutes => Move(TimeSpan.FromMinutes(minutes))),
        new("Hours later", 1, hours => Move(TimeSpan.FromHours(hours))),
        new("Days later", 1, days => Move(TimeSpan.FromDays(days))),
        new("To the next Monday", () => MoveTo(NextMonday)),
        new("To the next month", () => MoveTo(NextMonth)),
        new("Back to this machine's time", static () => Move(DateTime.UtcNow - GameTime.UtcNow)),
        new("Minutes before the month ends", 5, minutes => MoveTo(NextMonth.AddMinutes(-minutes))),
    ];

    /// <summary>
    /// Midnight of the game's day in UTC, not the machine's day, so the two dates below follow
    /// earlier moves of the clock.
    /// </summary>
    static DateTime Today => GameTime.UtcNow.Date;

    /// <summary>
    /// The search starts with tomorrow, so on a Monday it gives the Monday a week later. Seven days
    /// in a row contain each weekday once, so First finds one in any case.
    /// </summary>
    static DateTime NextMonday =>
        Enumerable.Range(1, 7).Select(static days => Today.AddDays(days)).First(static day => day.DayOfWeek == DayOfWeek.Monday);

    /// <summary>
    /// Counting from the first of the month keeps AddMonths from shortening the date, as it would
    /// from 31 January, and carries over the year: 15 December gives 1 January.
    /// </summary>
    static DateTime NextMonth => new DateTime(Today.Year, Today.Month, 1).AddMonths(1);

    /// <summary>Moves the clock a little beyond a time, so that the new day or month has surely begun.</summary>
    static void MoveTo(DateTime time) => Move(time.AddSeconds(10) - GameTime.UtcNow);

    /// <summary>
    /// The clock must move first: the schedule, the history of the day and the time events are then
    /// brought up to date with the new time. Without these calls they would still reflect the old
    /// one.
    /// </summary>
    static void Move(TimeSpan duration)
    {
        GameTime.Move(duration);
        Schedule.Instance.RefreshSchedule();
        PlayerHistory.Instance.RefreshDay();
        TimeUpdateMgr.SendTimeEvents();
    }
}

/// <summary>Gives the player any item.</summary>
sealed class ItemCommands : ITesterCommands
{
    public string TesterGroup => "Items";

    /// <summary>
    /// Makes one command for each row of the item table, so a new item appears here without a
    /// change to this class.
    /// </summary>
    public IEnumerable<TesterCommand> TesterCommands => ItemTable.Instance.Items.Select(static item =>
    {
        var type = (RewardType)item.ItemType;
        // The count of a timed item means seconds, so 1800 gives half an hour. Coins start at 1000
        // because they are counted in larger amounts, and the rest at 5.
        int defaultCount = Utility.IsTimed(type) ? 1800 : type == ItemType.Coin ? 1000 : 5;
        string name = I18N.GetText(item.PropName) + (Utility.IsTimed(type) ? " (seconds)" : "");
        return new TesterCommand(name, defaultCount, count => UserModel.Instance.Grant(item.ID, count, ChangeReason.GM)) { Picture = item.Icon };
    });
}

/// <summary>
/// Composes mails from the three tables below: each mail draws a title and one to five rewards, and
/// each reward draws an item with an amount that fits its kind.
/// </summary>
sealed class MailCommands : ITesterCommands
{
    /// <summary>
    /// Each entry is equally likely, one in fifteen, and a mail can contain the same item twice.
    /// </summary>
    static readonly int[] itemIds =
    [
        ItemId.Coin, ItemId.Lightning, ItemId.Magnet, ItemId.Undo, ItemId.Wind, ItemId.Life, ItemId.UnlimitedLives, ItemId.DoubleCrowns,
        ItemId.Clock, ItemId.Freeze, ItemId.UnlimitedLightning, ItemId.UnlimitedClock, ItemId.NoAdsForATime,
        ItemId.SilverTicket, ItemId.GoldTicket,
    ];

    /// <summary>The amounts of timed items, in seconds.</summary>
    static readonly int[] durations = [900, 1800, 2700, 3600];

    /// <summary>
    /// The mail gets the ID of its title, not the text.
    /// </summary>
    static readonly string[] titleIds =
    [
        "ID499", // A little surprise
        "ID957", // A reward from your team
        "ID1026", // Have a lovely weekend!
        "ID274", // A gift for you
        "ID275", // Thank you for playing!
        "ID816", // Happy holidays!
        "ID814", // Sorry for the trouble
    ];

    public string TesterGroup => "Mail";

    public IEnumerable<TesterCommand> TesterCommands => [new("Send mails", 3, Send) { Picture = "mail" }, new("Open the mailbox", () => UIMailView.OnShow())];

    /// <summary>Sends mails, each a little older than the one before.</summary>
    static void Send(int count)
    {
        var random = Host.Current.Random;
        // Next excludes its upper bound, so this is 10 to 49 seconds. It is drawn once, which
        // spaces the whole batch evenly.
        int secondsApart = random.Next(10, 50);
        // At most 100 mails are sent, whatever number was typed, and none for 0.
        for (int i = 0; i < Math.Min(count, 100); i++)
        {
            ItemAmount[] rewards = [.. Enumerable.Range(0, random.Next(1, 6)).Select(_ => RandomReward())];
            // The first mail bears the current time. With 20 seconds between them, the third is
            // dated 40 seconds back.
            MailModel.Instance.SendMail(rewards, Pick(titleIds), ChangeReason.MailAward, GameTime.Seconds - (long)secondsApart * i);
        }

        ItemAmount RandomReward()
        {
            int id = Pick(itemIds);
            bool isTimed = Utility.IsTimed(ItemTable.Instance.GetRewardType(id));
            // A timed item needs a duration in seconds; a count of 1 to 9 would end almost at
            // once. Other items get just such a count.
            return new(id, isTimed ? Pick(durations) : random.Next(1, 10));
        }

        T Pick<T>(T[] options) => options[random.Next(options.Length)];
    }
}

sealed class RewardCommands : ITesterCommands
{
    /// <summary>
    /// Builds a new list for each use, so a view that changes its list leaves the next sample as it
    /// is. The amounts of the unlimited items and of the double crowns are seconds.
    /// </summary>
    static List<ItemAmount> SampleRewards =>
    [
        new(ItemId.Coin, 1000), new(ItemId.Magnet, 5), new(ItemId.Wind, 5), new(ItemId.UnlimitedLightning, 1800),
        new(ItemId.UnlimitedLives, 3600), new(ItemId.Undo, 5), new(ItemId.DoubleCrowns, 900),
    ];

    public string TesterGroup => "Rewards";

    public IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Win some rewards", () => UIRewardsView.OnShow(SampleRewards, ChangeReason.GM)) { Picture = "gift" },
        new("Win a chest", () => UIRewardBoxView.OnShow(SampleRewards, ChangeReason.GM)) { Picture = "chest" },
        new("Win coins and stars in a level", 5, static count =>
        {
            // The default of 5 gives 50 coins and 5 stars.
            ItemAmount[] rewards = [new(ItemId.Coin, 10 * count), new(ItemId.Star, count)];
            foreach (var flight in RewardFlight.Grant(rewards, ChangeReason.GM)) UIFlyRewardView.AddReward(flight);
            // In the hall the view is opened here; elsewhere the flights are only added to it.
            if (GameController.Instance.IsInHall) UIFlyRewardView.OnShow(static () => { });
        }) { Picture = "star" },
    ];
}

/// <summary>Triggers what otherwise happens by itself now and then.</summary>
sealed class OccasionCommands : ITesterCommands
{
    public string TesterGroup => "Occasions";

    public IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Show the ad between two levels", static () => ADManager.Instance.ShowInterstitial(ScheduleNode.n_lvComplete)) { Picture = "video" },
        new("Announce a new version", static () => UIVersionUpdateView.OnShow()) { Picture = "gift" },
        new("Record a payment in dollars", 1, static dollars => UserModel.Instance.Purchased(dollars)) { Picture = "coins" },
        new("Delete this player (enter 1 to confirm)", 0, static confirmation =>
        {
            // The default of 0 does nothing. This matters because a tap on the row, or Enter in
            // the search, runs a command with its default number.
            if (confirmation == 1) UserModel.DeleteUser();
        }) { Picture = "cross" },
    ];
}

/// <summary>Changes how the game moves, feels and looks, until it is closed.</summary>
sealed class FeelCommands : ITesterCommands
{
    /// <summary>The width of the screen in world units of the board.</summary>
    const float ScreenWidth = 5;

    public string TesterGroup => "Feel";

    /// <summary>
    /// The tolerance is converted to world units: 6 percent of a width of 5 is 0.3. Both shadow
    /// commands read the present state and set its opposite.
    /// </summary>
    public IEnumerable<TesterCommand> TesterCommands =>
    [
        SpeedCommand("Speed of the game", static speed => Host.Current.Clock.Scale = speed),
        SpeedCommand("Speed into the tray", static speed => LevelFeel.Instance.FlightSpeed = speed),
        SpeedCommand("Speed of clearing sets", static speed => LevelFeel.Instance.BurstSpeed = speed),
        SpeedCommand("Speed of the hall's pages", static speed => UIHallView.Instance?.SetPageSpeed(speed)),
        new("Touch tolerance, in percent of the screen's width", 6, static percent => LevelFeel.Instance.TouchTolerance = ScreenWidth * Math.Min(percent, 100) / 100),
        new("Idle seconds until the gift parcel appears", 3, static seconds => LevelFeel.Instance.GiftIdleSeconds = seconds) { Picture = "gift" },
        new("Toggle the shadows that objects cast",
            static () => ObjectShadows.Instance.SetSelftShadow(!ObjectShadows.Instance.IsSelfShadow)),
        new("Toggle the shadows on objects", static () => ObjectShadows.Instance.SetReciveShow(!ObjectShadows.Instance.IsReciveShadow)),
    ];

    /// <summary>
    /// Turns percent into a factor: 150 becomes 1.5. The limits keep the factor between 0.1 and 10,
    /// so a typed 0 slows things down but can't bring them to a halt.
    /// </summary>
    static TesterCommand SpeedCommand(string subject, Action<float> set) =>
        new($"{subject}, in percent", 100, percent => set(Math.Clamp(percent, 10, 1000) / 100f)) { Picture = "clock" };
}

/// <summary>Commands for levels and boosters.</summary>
sealed class LevelCommands : ITesterCommands
{
    /// <summary>
    /// The picture's name also serves as the caption of the command.
    /// </summary>
    static readonly (string Picture, BoosterType Type)[] boosters =
    [
        ("magnet", Booster.Magnet), ("undo", Booster.Undo), ("wind", Booster.Wind), ("freeze", Booster.Freeze),
    ];

    /// <summary>
    /// Looked up at each use, so a command acts on the level that runs when it is tapped, not on
    /// the one that ran when the list was built.
    /// </summary>
    static RunningLevel Level => RunningLevel.Instance;

    public string TesterGroup => "Levels";

    /// <summary>
    /// The defaults lead to the next level for going there, and to the current one for playing.
    /// Commands that change the board or its clock are wrapped in RunInLevel; difficulty,
    /// tutorials, the streak and the check of the boards also work outside a level.
    /// </summary>
    public IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Go to level", UserModel.Instance.CurLevel + 1, GoToLevel),
        new("Play level", UserModel.Instance.CurLevel, PlayLevel),
        new("Return to the hall", () => RunInLevel(() => UITransitionView.GoToHall(static () => { }))),
        new("Win this level", () => RunInLevel(Level.Win)),
        new("Lose this level", () => RunInLevel(Level.OnTrayFull)),
        new("More seconds", 30, seconds => RunInLevel(() => Level.AddGameTime(seconds))),
        new("Fewer seconds", 30, seconds => RunInLevel(() => Level.AddGameTime(-seconds))),
        new("Difficulty, 0 to 3", 1, static coefficient =>
        {
            ReachedLevel.Instance.LevelCoefficient = Math.Clamp(coefficient, 0, 3);
            // Plans the board again, now with this difficulty.
            ReachedLevel.Instance.ChooseContents();
        }),
        .. boosters.Select(static booster =>
            new TesterCommand($"Use a free booster: {booster.Picture}", () => RunInLevel(() => UseBooster(booster.Type))) { Picture = booster.Picture }),
        new("Strike sets with lightning", 1, sets => RunInLevel(() => Level.Lightning.Storm(sets))) { Picture = "lightning" },
        new("Drop the gift parcel", () => RunInLevel(() => Level.AddToHeap(new(ObjectKind.GiftParcel, "lihe", Count: 1)))) { Picture = "gift" },
        new("Skip all tutorials", TutorialModel.Instance.SkipAll),
        new("Wins in a row", 5, wins =>
        {
            // The next level saves the streak.
            Participants.Find<IWinCounter>()?.WinsInARow = Math.Max(wins, 0);
            // Runs even if no participant counts wins; the streak is then left alone.
            UITesterPanel.ShowChangesInHall();
        }) { Picture = "flame" },
        new("Check all boards", CheckBoards),
    ];

    /// <summary>Reads all level files and reports the levels without a board.</summary>
    static void CheckBoards()
    {
        // Longer messages are cut to this length and get an ellipsis, so the toast shows 74
        // characters at most.
        const int maxMessageLength = 73;
        // Later levels repeat these boards.
        SortedSet<int> missing = [.. Enumerable.Range(1, LevelFiles.LastLevel)];
        // Files are numbered from 1, so the number of the file with the last level is also the
        // number of files.
        int fileCount = LevelFiles.FileNumberOf(LevelFiles.LastLevel);
        // The report waits for as many calls as there are files. Each file must therefore call
        // back exactly once, whether it could be read or not, or the report would never appear.
        var onFileRead = AsyncQueue.CreateCallCounter(calls: fileCount, onLastCall: () =>
        {
            if (missing.Count == 0)
            {
                UIToast.OnShow("All levels have their boards");
                return;
            }
            string message = $"No board for {string.Join('/', missing)}";
            Log.Error("levels", message);
            // The log has the complete list, which can be too long for the screen.
            UIToast.OnShow(message.Length > maxMessageLength ? message[..maxMessageLength] + "…" : message);
        });
        // The files are requested without waiting for each other. Their order doesn't matter,
        // because each one only removes its own levels from the set.
        for (int file = 1; file <= fileCount; file++)
            Host.Current.Assets.LoadFile(LevelTables.TableFolder + LevelFiles.NameOf(file), LevelFiles.ReadLevels, loading =>
            {
                // A file that gives no list removes nothing, so its levels are reported. The same
                // goes for a level whose Fcarray is empty.
                if (loading.Result is IList<LevelCnf> boards)
                    missing.ExceptWith(boards.Where(static board => board.Fcarray.Count > 0).Select(static board => board.LevelNumber));
                onFileRead();
            });
    }

    /// <summary>Goes to a level without changing the player's result in the monthly ranking.</summary>
    static void GoToLevel(int level)
    {
        // The ranking receives the change as an action, so that it can keep the result while the
        // level changes. Without a ranking the level is set directly.
        if (Participants.Find<IMonthlyRanking>() is { } ranking) ranking.KeepResult(SetLevel);
        else SetLevel();

        // A typed 0 becomes level 1, and too large a number becomes the last level allowed.
        void SetLevel() => UserModel.Instance.SetLevel(Math.Clamp(level, 1, Consts.LevelMax));
    }

    static void PlayLevel(int level)
    {
        // The level is set before the transition begins, so the attempt started in the callback
        // finds it. The hall and its dialogs are closed in the callback, before that attempt.
        GoToLevel(level);
        UITesterPanel.OnClose();
        UITransitionView.OnShow(() =>
        {
            // The hall may still have pop-ups to show.
            HallHome.Instance?.ClearNews();
            UIHallView.OnClose();
            UIManager.Instance.CloseAll(UILayer.Dialog);
            RunningLevel.StartAttempt();
        });
    }

    /// <summary>
    /// The payment always succeeds and takes nothing, which makes the booster free. The level's
    /// view must exist, so call this through RunInLevel.
    /// </summary>
    static void UseBooster(BoosterType booster) => Level.UseBooster(booster, UILevel.Instance!.Boosters[booster], pay: static () => true);

    /// <summary>
    /// The panel pauses the level while it is active, so it closes before the command runs. It
    /// closes as well if no level is being played, and then only the message appears.
    /// </summary>
    static void RunInLevel(Action command)
    {
        UITesterPanel.OnClose();
        if (Level.Phase == LevelPhase.Playing) command();
        else UIToast.OnShow("Please do it in a level");
    }
}
