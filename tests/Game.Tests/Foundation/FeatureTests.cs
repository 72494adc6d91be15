/*
 * Adds a small event to a game through the lists of tables and models in GameController, and
 * checks that levels, hall and currency pick it up through the interfaces of its model. Corn is
 * won with a level and spent by feeding; the names of the fed pigeons are saved and shown in the
 * view. The last test enters a model that throws in its level hooks, and expects the level to be
 * won all the same.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

/// <summary>
/// A whole event, as small as it can be: a table, a saved record, a view, and everything that an event can take part in. No
/// class of the game knows its name; only its table and its model are entered, as in <c>Features</c>.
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

        /// <summary>
        /// The table arrives through a callback. Until then the list is empty and NameOf throws, so
        /// loading has to come before the first feeding.
        /// </summary>
        public void LoadPigeons() => LoadTable<List<PigeonConfigDB>>("UserNameConfig.json", table => pigeons = table);

        public string NameOf(int index) => pigeons[index].DefaultID;
    }

    public class PigeonData
    {
        public int Corn { get; set; }
        public List<string> Fed { get; set; } = [];
        public bool IsIntroduced { get; set; }
    }

    class PigeonModel : BaseModel<PigeonModel, PigeonData>,
        ICurrencyHolder, ICurrencyWatcher, INewDay, ILevelFollower, IStake, IHallButton, IHallFlight, ILevelStrip, IHallSteps, ITesterCommands
    {
        public override void InitData()
        {
            base.InitData();
            // The dot reads its number from this function, so Change has to call UpdateDot
            // whenever the corn changes.
            GameController.Instance.ReadDotMgr.Follow(RedDotType.TaskDaily, () => Data.Corn);
        }

        public void Feed()
        {
            // Payment goes through UserModel, which finds the corn through Held and Change below.
            // Without enough corn, nothing is fed or saved.
            if (!UserModel.Instance.OnTryCostCurrency(1, RewardType.RewardType_FishBait, ResChangeType.GM)) return;
            // The count before adding is the index of the next name, so the first feeding of a day
            // takes name 0.
            Data.Fed.Add(PigeonController.Instance.NameOf(Data.Fed.Count));
            SaveData();
            // Sent after the name is in the record, because the view reads the record when it
            // hears this.
            EventGlobal.DispatchEvent(EventEnum.UpdateTaskProcess);
        }

        // Corn is what it is won and paid in

        public long? Held(RewardType type) => type == RewardType.RewardType_FishBait ? Data.Corn : null;

        /// <summary>
        /// The amount has a sign: positive when corn is won, negative when it is paid.
        /// </summary>
        public void Change(RewardType type, long by)
        {
            Data.Corn += (int)by;
            SaveData();
            GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.TaskDaily);
        }

        /// <summary>Corn that the hall has yet to show.</summary>
        int won;

        /// <summary>
        /// Payments are left out, so only gains fly in the hall. Gains add up until TakeFlight
        /// collects them.
        /// </summary>
        public void Changed(RewardType type, long by)
        {
            if (type == RewardType.RewardType_FishBait && by > 0) won += (int)by;
        }

        public void RefreshDay() => Data.Fed.Clear();

        // Around a level

        public LevelStrip? Strip => new("leaf", "ID54", $"{Data.Fed.Count}/3");

        /// <summary>
        /// An iterator: the corn is added when the caller walks through the result, not when it
        /// makes the call. Walking through it twice would pay twice.
        /// </summary>
        public IEnumerable<PrizeCard> LevelWon()
        {
            UserModel.Instance.OnAddCurrency(2, RewardType.RewardType_FishBait, ResChangeType.PassLevel);
            yield return new("leaf", "+2");
        }

        /// <summary>
        /// With 2 corn this shows "-2"; without corn there is nothing to lose, and the list is
        /// empty.
        /// </summary>
        public IEnumerable<Stake> AtStake() => Data.Corn > 0 ? [new("leaf", $"{-Data.Corn}")] : [];

        // In the hall

        public HallButton HallButton => new(HallSide.Left, 1, "leaf", () => PigeonView.OnShow())
        {
            IsShown = () => Data.IsIntroduced,
            SecondsLeft = () => 90,
            Progress = () => (Data.Fed.Count, 3),
            Dot = RedDotType.TaskDaily,
            Lands = [PosType.Hidden],
        };

        /// <summary>
        /// Hands out the sum once and sets it to 0, so the same corn cannot fly twice. Null means
        /// that there is nothing to show.
        /// </summary>
        public HallFlight? TakeFlight()
        {
            var flight = won > 0 ? new HallFlight("leaf", won, PosType.Hidden) : null;
            won = 0;
            return flight;
        }

        public void AddSteps(HallPhase phase, AsyncQueue queue)
        {
            if (phase != HallPhase.Opened || Data.IsIntroduced) return;
            // The queue goes on only when next is called, which happens when the view is closed.
            // The flag is saved before the view opens, so the introduction is not repeated if the
            // game ends meanwhile.
            queue.push(next =>
            {
                Data.IsIntroduced = true;
                SaveData();
                PigeonView.OnShow(next);
            });
        }

        public IEnumerable<TesterCommand> TesterCommands => [new("Introduce the pigeons again", () => Data.IsIntroduced = false)];
    }

    class PigeonView : UIEffectPanel
    {
        public readonly Label Last;

        public PigeonView()
        {
            Children = [PopUpBk(), PopUp = new PopUpPanel("ID54", OnCloseClick) { Size = new(800, 600), Content = [Last = new Label("", Lettering.Reading)] }];
            // Shows the name fed last, or "nobody" on a day without feeding, and is renewed by the
            // event that Feed sends.
            this.Follow(() => Last.Text = PigeonModel.Instance.Data.Fed.LastOrDefault("nobody"), EventEnum.UpdateTaskProcess);
        }

        public static void OnShow(Action? closed = null) => UIManager.Instance.Show<PigeonView>(closed: closed);
    }

    /// <summary>
    /// The lists must be set before StartUp, which works through them. The entries of the game
    /// itself are kept.
    /// </summary>
    static void Start(TestGame game)
    {
        GameController.Instance.Tables = [.. Features.Tables, () => PigeonController.Instance.LoadPigeons()];
        GameController.Instance.Models = [() => PigeonModel.Instance, .. Features.Models];
        game.StartUp();
        TestGame.OnlyOn();
    }

    [Fact]
    public void AnEventTakesPartInEverythingWithoutBeingKnown()
    {
        var store = new PreferenceStore();
        using (var game = new TestGame(store))
        {
            Start(game);
            var ui = UIManager.Instance;
            var pigeons = PigeonModel.Instance;

            // It is won with a level, and shown there.
            UserModel.Instance.SetLevel(12, LevelGameContoller.Instance.Init);
            game.Driver.Until(() => LevelGameContoller.Instance.IsCanClick);
            Assert.Empty(pigeons.AtStake());
            Assert.True(new LevelPlayer(game.Driver).Play());
            game.Driver.Until(() => ui.GetActive<UIPassLevel>());
            Assert.Equal(2, pigeons.Data.Corn);
            game.Driver.Seconds(3);
            Assert.Contains(ui.GetUIPanle<UIPassLevel>()!.GetBelow<Label>(), label => label.Text == "+2");

            // The hall introduces it; then it has its button there.
            game.Driver.Tap(ui.GetUIPanle<UIPassLevel>()!.OKbtn);
            Assert.True(game.Driver.Until(() => ui.GetActive<PigeonView>()));
            // The hall has already taken the flight for the 2 corn, so none is left.
            Assert.Null(pigeons.TakeFlight());
            ui.Hide<PigeonView>();
            game.Driver.Seconds(2);
            // The button lands at this position and is shown only once the event is introduced.
            Assert.True(UIHallView.Instance!.GetPosGameObjet(PosType.Hidden) is { IsLive: true });
            game.Driver.Tap(UIHallView.Instance.GetPosGameObjet(PosType.Hidden)!);
            Assert.True(ui.GetActive<PigeonView>());
            pigeons.Feed();
            Assert.Equal(PigeonController.Instance.NameOf(0), ui.GetUIPanle<PigeonView>()!.Last.Text);
            Assert.Empty(game.Faults);
        }
        using (var game = new TestGame(store))
        {
            Start(game);
            // Of the 2 corn won, one was paid for one feeding, and both numbers must survive the
            // restart.
            Assert.Equal((1, 1), (PigeonModel.Instance.Data.Corn, PigeonModel.Instance.Data.Fed.Count));
        }
    }

    /// <summary>
    /// Finds and LevelWon are not iterators, so they throw at the call itself and not first when
    /// the result is read. Init works, so the start of the game is not affected.
    /// </summary>
    class BrokenEvent : IModel, ILevelGifts, ILevelFinds, ILevelNotice, ILevelFollower
    {
        public void Init() { }

        IEnumerable<LevelItemType> ILevelGifts.Gifts => throw new InvalidDataException();

        LevelStrip? ILevelNotice.Notice => throw new InvalidDataException();

        public IEnumerable<LevelFind> Finds() => throw new InvalidDataException();

        public IEnumerable<PrizeCard> LevelWon() => throw new InvalidDataException();
    }

    [Fact]
    public void ALevelIsPlayedAndWonThoughAnEventIsBroken()
    {
        using var game = new TestGame();
        var broken = new BrokenEvent();
        // The broken model is entered first, so its exceptions come before the models of the game
        // have their turn.
        GameController.Instance.Models = [() => broken, .. Features.Models];
        game.StartUp();
        UserModel.Instance.SetLevel(12);
        Assert.True(LevelGameContoller.Enter(ResChangeType.PlayGameCost));
        Assert.True(game.Driver.Until(() => LevelGameContoller.Instance.IsCanClick));
        LevelGameContoller.Instance.SetWin();
        Assert.True(game.Driver.Until(UIManager.Instance.GetActive<UIPassLevel>));
        Assert.Equal((13, 1, 5), (UserModel.Instance.CurLevel, UserModel.Instance.Star, UserModel.Instance.Power));
    }
}
