using System.Globalization;
using System.Threading.Tasks;

namespace Tumbletray.Game.Tests;

public class StartUpTests
{
    class Tables : BaseController<Tables>
    {
        public readonly List<string> Loaded = [];

        /// <summary>
        /// The ItemConfig request is made only inside the UserNameConfig callback, so start-up has
        /// to wait for a request that did not exist when loading began.
        /// </summary>
        public void Load()
        {
            LoadTable<List<object>>("NoSuchTable.json", _ => Loaded.Add("missing"));
            LoadTable<List<object>>("HomeUnlockConfig.json", _ => throw new InvalidOperationException("broken"));
            LoadTable<List<object>>("UserNameConfig.json", _ =>
            {
                Loaded.Add("first");
                LoadTable<List<object>>("ItemConfig.json", _ => Loaded.Add("second"));
            });
        }
    }

    class BrokenModel : BaseModel<BrokenModel, DiaryData>
    {
        public override void InitData() => throw new InvalidOperationException("broken");
    }

    class LateModel : BaseModel<LateModel, DiaryData>
    {
        /// <summary>
        /// Copies the loaded names when the model is initialised. If models ran before the nested
        /// table had arrived, "second" would be missing from Pages.
        /// </summary>
        public override void InitData() => localData = new() { Pages = [.. Tables.Instance.Loaded] };
    }

    [Fact]
    public void StartUpWaitsForAllTablesAndSurvivesBrokenOnes()
    {
        using var game = new TestGame();
        var controller = GameController.Instance;
        controller.Tables = [() => throw new InvalidOperationException("broken"), Tables.Instance.Load];
        controller.Models = [() => BrokenModel.Instance, () => LateModel.Instance];
        List<float> rates = [];
        controller.WarmUps = [() => rates.Add(controller.loadingMgr._loadingRate)];
        game.StartUp();
        Assert.Equal(["first", "second"], LateModel.Instance.Data.Pages);
        // Four table requests and two models are done before the single warm-up, which fits 6 of 7
        // steps.
        Assert.Equal([6 / 7f], rates);
        Assert.Equal(1, controller.loadingMgr._loadingRate);
        // The throwing loader, the missing table, the throwing callback and the broken model make
        // four.
        Assert.Equal(4, game.LoggedProblems.Count);
    }

    [Fact]
    public void SecondStartIsExplainedInTheMachinesLanguage()
    {
        var before = CultureInfo.CurrentUICulture;
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo("de-DE");
        try
        {
            Assert.Equal("Das Spiel ist schon geöffnet.", GameStart.MessageFor(new AlreadyOpenException()));
        }
        finally
        {
            CultureInfo.CurrentUICulture = before;
        }
    }

    [Fact]
    public void GamesOnSeveralThreadsAreIndependent()
    {
        Parallel.For(0, 8, number =>
        {
            for (int i = 0; i < 20; i++)
            {
                using var game = new TestGame();
                int calls = 0;
                EventGlobal.AddEvent(EventEnum.UpdateCoinNum, _ => calls++);
                Timer.DelayCallBack(0.1f, _ => EventGlobal.DispatchEvent(EventEnum.UpdateCoinNum));
                Assert.Single(DiaryModel.Instance.Data.Pages);
                DiaryModel.Instance.Write($"{number}");
                game.Driver.RunSeconds(0.2f);
                // A listener shared between threads would raise this above 1.
                Assert.Equal(1, calls);
            }
        });
    }

    [Fact]
    public void TimeUpdatesComeEverySecondAndEveryMinute()
    {
        using var game = new TestGame();
        List<string> heard = [];
        EventGlobal.AddEvent(EventGlobal.EverySecond, _ => heard.Add("second"));
        GameController.Instance.TimeUpdateMgr.MinutePlayed += () => heard.Add("minute");
        EventGlobal.AddEvent(EventEnum.UpdateAcity, _ => heard.Add("after"));
        game.Driver.RunSeconds(2);
        Assert.Empty(heard);
        game.StartUp();
        game.Driver.RunSeconds(60.1f);
        // Sixty "second", sixty "after" and one "minute" make 121; the extra 0.1 s keeps the
        // sixtieth tick inside the run.
        Assert.Equal(121, heard.Count);
        Assert.Equal(["second", "minute", "after"], heard[^3..]);
    }
}
