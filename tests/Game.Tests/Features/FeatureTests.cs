using System.Text.RegularExpressions;
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

/// <summary>
/// Tests how features join the game. The event with the pigeons is complete, but as small as possible: a table, a saved record, views, and
/// everything that an event can take part in. No class of the game refers to it. Only its table and its model are registered, as
/// <see cref="EventFeatures"/> does for real events.
/// </summary>
public class FeatureTests
{
    public class PigeonConfigDB
    {
        public string DefaultID { get; set; } = "";
    }

    class PigeonController : BaseController<PigeonController>
    {
        List<PigeonConfigDB> pigeons = [];

        public void LoadPigeons() => LoadTable<List<PigeonConfigDB>>("UserNameConfig.json", table => pigeons = table);

        public string NameOf(int index) => pigeons[index].DefaultID;
    }

    public class PigeonData
    {
        public bool IsTakingPart { get; set; }
        public int Corn { get; set; }
        public List<string> Fed { get; set; } = [];
    }

    /// <summary>Won levels give corn, corn feeds pigeons, and at the end each fed pigeon pays coins.</summary>
    class PigeonModel : LiveEvent<PigeonModel, PigeonData>, ICurrencyHolder, INewDay, ILevelObserver, IStake, IHallButton, ISummaryBeforeLevel, ITesterCommands
    {
        const int CoinsForAPigeon = 50;

        // Any schedule node that no real event uses will do.
        public override ScheduleNode Node => ScheduleNode.ps_building;

        protected override bool IsTakingPart { get => Data.IsTakingPart; set => Data.IsTakingPart = value; }

        protected override RedDotType? RedDot => RedDotType.TaskDaily;

        protected override int PendingCount => Data.Corn;

        public void Feed()
        {
            if (!UserModel.Instance.TryPay(1, ItemType.Bait, ChangeReason.GM)) return;
            Data.Fed.Add(PigeonController.Instance.NameOf(Data.Fed.Count));
            SaveData();
            EventGlobal.DispatchEvent(EventEnum.UpdateTaskProcess);
        }

        // Corn, the event's currency

        public long? AmountOf(RewardType type) => type == ItemType.Bait ? Data.Corn : null;

        public void Change(RewardType type, long change)
        {
            Data.Corn += (int)change;
            SaveData();
        }

        /// <summary>Gives some corn each day.</summary>
        public void RefreshDay() => Change(ItemType.Bait, 1);

        // Around a level

        public EventSummary? Summary => !IsOpen ? null : new("leaf", TextId.Continue, $"{Data.Fed.Count}/3")
        {
            CreatePanel = () => new SummaryCard("leaf") { Progress = (Data.Fed.Count, 3) },
        };

        public IEnumerable<WinCard> LevelWon()
        {
            if (!IsOpen) return [];
            UserModel.Instance.AddCurrency(2, ItemType.Bait, ChangeReason.PassLevel);
            AddFlight("leaf", 2, HallPlace.Hidden);
            return [new("leaf", "+2")];
        }

        public IEnumerable<Stake> CurrentStakes() => Data.Corn > 0 ? [new("leaf", $"{-Data.Corn}")] : [];

        // In the hall

        public HallButtonInfo HallButton => new(HallSide.Left, 1, "leaf", () => PigeonView.OnShow())
        {
            IsShown = IsShownInHall,
            SecondsLeft = () => ScheduledSecondsLeft,
            Progress = () => (Data.Fed.Count, 3),
            RedDot = RedDot,
            FlightTargets = [HallPlace.Hidden],
        };

        /// <summary>Starts a round when the hall introduces the event.</summary>
        public override void QueueIntroduction(AsyncQueue queue) => queue.Add(next =>
        {
            this.MarkAsIntroduced();
            Data.Corn = 0;
            Data.Fed = [];
            SaveData();
            PigeonStart.OnShow(next);
        });

        /// <summary>Ends the round and pays at once. The hall shows the reward when its turn comes.</summary>
        public override void QueueResult(AsyncQueue queue)
        {
            int fed = Data.Fed.Count;
            EndRound();
            if (fed > 0) GrantRewards(queue, [new(ItemId.Coin, fed * CoinsForAPigeon)], ChangeReason.GM);
        }

        public IEnumerable<TesterCommand> TesterCommands => [new("Scatter corn", 10, corn => Change(ItemType.Bait, corn))];
    }

    class PigeonStart : UIEventStart
    {
        public PigeonStart() : base(TextId.Continue, new PopUpScene("garden", 500) { Figures = [PopUpScene.Figure("leaf", 300)] }) => Sentence.SetText(TextId.Wins, 3);

        public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<PigeonStart>(onClosed: onClosed);

        protected override long SecondsLeft => PigeonModel.Instance.ScheduledSecondsLeft;

        protected override void OnAccepted(Action next) => PigeonView.OnShow(next);
    }

    class PigeonView : UIPopUp
    {
        public readonly Label LastFed;

        public PigeonView()
        {
            Children =
            [
                DarkBackground(),
                PopUp = new PopUpPanel(TextId.Continue, OnCloseClick) { Size = new(800, 600), Content = [LastFed = new Label("", TextStyles.OnPanel)] },
            ];
            this.KeepUpdated(() => LastFed.Text = PigeonModel.Instance.Data.Fed.LastOrDefault("nobody"), EventEnum.UpdateTaskProcess);
        }

        public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<PigeonView>(onClosed: onClosed);
    }

    static void Start(TestGame game)
    {
        GameController.Instance.Tables = [.. GameController.Instance.Tables, () => PigeonController.Instance.LoadPigeons()];
        GameController.Instance.Models = [() => PigeonModel.Instance, .. GameController.Instance.Models];
        game.StartUp();
        TestGame.SetSchedule(new ScheduleConfigDB
        {
            Id = "pigeons", Node = $"{ScheduleNode.ps_building}", From = "2031-05-05 08:00", Every = "7d", Lasts = "2d",
        });
    }

    [Fact]
    public void EventTakesPartInHallAndLevelsWithoutChangesToTheGame()
    {
        var store = new PreferenceStore();
        DateTimeOffset now = TestGame.Monday;
        using (var game = new TestGame(store, () => now))
        {
            Start(game);
            var ui = UIManager.Instance;
            var pigeons = PigeonModel.Instance;

            // The hall introduces the event and then shows its button.
            UserModel.Instance.SetLevel(12, () => UIHallView.OnShow());
            Assert.True(game.Driver.RunUntil(() => ui.IsOpen<PigeonStart>()));
            ui.Hide<PigeonStart>();
            Assert.True(game.Driver.RunUntil(() => UIHallView.Instance!.FlightTargetOf(HallPlace.Hidden) is { IsLive: true }, timeout: 2));

            // A won level gives corn and shows it on the win screen.
            Assert.Empty(pigeons.CurrentStakes());
            Assert.True(RunningLevel.Enter(ChangeReason.PlayGameCost, UIHallView.OnClose));
            game.Driver.RunUntil(() => RunningLevel.Instance.CanPickObjects);
            Assert.True(new LevelPlayer(game.Driver).Play());
            game.Driver.RunUntil(() => ui.IsOpen<UILevelWonView>());
            Assert.Equal(2, pigeons.Data.Corn);
            Assert.True(game.Driver.RunUntil(() => ui.GetView<UILevelWonView>()!.Descendants<Label>().Any(label => label.Text == "+2"), timeout: 3));
            game.Driver.Press<UILevelWonView>(view => view.ContinueButton);
            game.Driver.RunUntil(() => UIHallView.Instance is { IsLive: true });
            game.Driver.WaitForNews();
            Assert.Null(((IHallFlight)pigeons).TakePendingFlight());
            game.Driver.Tap(UIHallView.Instance!.FlightTargetOf(HallPlace.Hidden)!);
            Assert.True(ui.IsOpen<PigeonView>());
            pigeons.Feed();
            Assert.Equal(PigeonController.Instance.NameOf(0), ui.GetView<PigeonView>()!.LastFed.Text);
            Assert.Empty(game.LoggedProblems);
        }
        // Days later the event has ended. It pays once, even if the game is closed before the reward is shown.
        now += TimeSpan.FromDays(3);
        for (int visit = 0; visit < 2; visit++)
        {
            using var game = new TestGame(store, () => now);
            Start(game);
            long before = UserModel.Instance.Coin;
            Assert.Equal(2, PigeonModel.Instance.Data.Corn);
            Assert.Single(PigeonModel.Instance.Data.Fed);
            UserModel.Instance.SetLevel(12, () => UIHallView.OnShow());
            game.Driver.RunUntil(() => UIHallView.Instance is { IsLive: true });
            game.Driver.RunFrames(3);
            Assert.Equal(visit == 0 ? 50 : 0, UserModel.Instance.Coin - before);
            Assert.False(PigeonModel.Instance.Data.IsTakingPart);
        }
    }

    /// <summary>
    /// The folders that all features and events may use. Each of them uses only those before it. The documentation lists them in the same
    /// order. "Events" alone stands for the files outside all folders.
    /// </summary>
    static readonly string[] sharedFolders =
    [
        "Features/Online", "Features/Team", "Features/Leaderboards", "Features/Profile", "Features/Shop",
        "Events", "Events/Races", "Events/Paths", "Events/Teams", "Events/EventHub", "Events/TesterOnly",
    ];

    /// <summary>Tests that each feature can be deleted with its own folder and its lines in the list of its project.</summary>
    [Fact]
    public void FeaturesAndEventsUseOnlySharedFoldersAndTheseOnlyEarlierOnes()
    {
        string root = Path.Combine(TextTableTests.Repository, "src");
        var files = new[] { "Features", "Events" }.SelectMany(project => Directory.GetFiles(Path.Combine(root, project), "*.cs", SearchOption.AllDirectories))
            .Select(file => Path.GetRelativePath(root, file))
            .Where(static file => file is not ("Features/GameFeatures.cs" or "Events/EventFeatures.cs") && !file.Contains("/obj/", StringComparison.Ordinal))
            .Select(file => (Name: file, Folder: string.Join('/', file.Split('/')[..^1].Take(2)), Code: File.ReadAllText(Path.Combine(root, file)))).ToArray();
        var folderByType = files.SelectMany(static file => TypesIn(file.Code).Select(type => (Name: type, file.Folder)))
            .Distinct().ToDictionary(static type => type.Name, static type => type.Folder);
        Assert.Subset(folderByType.Values.ToHashSet(), sharedFolders.ToHashSet());
        // A word after a dot is a member, such as ItemId.DoubleCrowns, even if a type has the same name.
        string[] mistakes = files.SelectMany(file => Regex.Matches(Regex.Replace(file.Code, @"//.*|Tumbletray\.Game\.", ""), @"(?<!\.)\b\w+")
            .Where(word => folderByType.TryGetValue(word.Value, out string? folder) && !CanUse(file.Folder, folder))
            .Select(word => $"{file.Name} refers to {word}")).Distinct().ToArray();
        Assert.True(mistakes.Length == 0, string.Join('\n', mistakes));

        static bool CanUse(string user, string used)
        {
            if (user == used) return true;
            int userIndex = Array.IndexOf(sharedFolders, user), usedIndex = Array.IndexOf(sharedFolders, used);
            return usedIndex >= 0 && (userIndex < 0 || usedIndex < userIndex);
        }

        // The code calls some types by an alias.
        static IEnumerable<string> TypesIn(string code) =>
            Regex.Matches(code, @"^(?:[a-z]+ )*(?:class|record|enum|interface|struct) (?:\w+.* // alias )?(\w+)", RegexOptions.Multiline)
                .Select(type => type.Groups[1].Value);
    }

    class BrokenEvent : IModel, IHiddenObjectSource, ILevelNotice, ILevelObserver, ICurrencyHolder
    {
        public void Init() { }

        public long? AmountOf(RewardType type) => type == ItemType.Bait ? 0 : null;

        public void Change(RewardType type, long change) => throw new InvalidDataException();

        EventSummary? ILevelNotice.Notice => throw new InvalidDataException();

        public IEnumerable<HiddenObjectGroup> HiddenObjects() => throw new InvalidDataException();

        public IEnumerable<WinCard> LevelWon() => throw new InvalidDataException();
    }

    [Fact]
    public void LevelCanBePlayedAndWonEvenIfAnEventFails()
    {
        using var game = new TestGame();
        var broken = new BrokenEvent();
        GameController.Instance.Models = [() => broken, .. GameController.Instance.Models];
        game.StartUp();
        UserModel.Instance.SetLevel(12);
        Assert.True(RunningLevel.Enter(ChangeReason.PlayGameCost));
        Assert.True(game.Driver.RunUntil(() => RunningLevel.Instance.CanPickObjects));
        RunningLevel.Instance.Win();
        game.Driver.WaitFor<UILevelWonView>();
        Assert.Equal(13, UserModel.Instance.CurLevel);
        Assert.Equal(1, UserModel.Instance.Star);
        Assert.Equal(UserModel.Instance.MaxLives, UserModel.Instance.Lives);
    }

    [Fact]
    public void OtherRewardsAreGrantedIfAnEventCannotTakeItsOwn()
    {
        using var game = new TestGame();
        var broken = new BrokenEvent();
        GameController.Instance.Models = [() => broken, .. GameController.Instance.Models];
        game.StartUp();
        long coinsBefore = UserModel.Instance.Coin;
        RewardFlight.Grant([new(ItemId.Bait, 1), new(ItemId.Coin, 50)], ChangeReason.GM);
        Assert.Equal(coinsBefore + 50, UserModel.Instance.Coin);
    }
}
