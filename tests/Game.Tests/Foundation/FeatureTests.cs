namespace Tumbletray.Game.Tests;

/// <summary>A whole feature, as small as it can be: a table, a saved record, a view that follows both.</summary>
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
        public List<string> Fed { get; set; } = [];
    }

    class PigeonModel : BaseModel<PigeonModel, PigeonData>
    {
        public override void InitData()
        {
            base.InitData();
            GameController.Instance.ReadDotMgr.Follow(RedDotType.TaskDaily, () => Data.Fed.Count);
        }

        public void Feed()
        {
            Data.Fed.Add(PigeonController.Instance.NameOf(Data.Fed.Count));
            SaveData();
            EventGlobal.DispatchEvent(EventEnum.UpdateTaskProcess, Data.Fed[^1]);
            GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.TaskDaily);
        }
    }

    class PigeonView : RectNode
    {
        public readonly Label Last;
        public readonly UIReadDot Dot;

        public PigeonView() => Children =
        [
            Last = new() { Text = "nobody" },
            Dot = new UIReadDot(RedDotType.TaskDaily) { IsCounting = true },
        ];

        protected override void OnEnabled() => EventGlobal.AddEvent(EventEnum.UpdateTaskProcess, OnFed);

        protected override void OnDisabled() => EventGlobal.RemoveEvent(EventEnum.UpdateTaskProcess, OnFed);

        void OnFed(object[] args) => Last.Text = (string)args[0];
    }

    static PigeonView Start(TestGame game)
    {
        GameController.Instance.Tables = [() => PigeonController.Instance.LoadPigeons()];
        GameController.Instance.Models = [() => PigeonModel.Instance];
        game.StartUp();
        var view = Host.Current.Screen.Add(new PigeonView());
        game.Driver.Frames(1);
        return view;
    }

    [Fact]
    public void AFeatureIsATableAModelAndAView()
    {
        var store = new PreferenceStore();
        using (var game = new TestGame(store))
        {
            var view = Start(game);
            Assert.False(view.Dot.Active);
            PigeonModel.Instance.Feed();
            Assert.Equal(PigeonController.Instance.NameOf(0), view.Last.Text);
            Assert.True(view.Dot.Active);
            view.Destroy();
            PigeonModel.Instance.Feed();
            Assert.Empty(game.Faults);
        }
        using (var game = new TestGame(store)) Assert.Equal("2", Start(game).Dot.Num.Text);
    }
}
