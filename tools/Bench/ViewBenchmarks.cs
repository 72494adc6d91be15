/*
 * Times how long views take to open, and how long single frames take to draw while something moves
 * or a long list opens. In the view benchmarks, Prepare brings the game to the state just before
 * the view opens, and Run opens it and runs one frame. The "first time" classes start a new host
 * in Prepare, while the "again" classes start one in their constructor and only close or hide the
 * view in Prepare. StartUp must come before Run, which uses the host without a null check.
 */
using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>Measures how long it takes to open a large view, until its first frame is ready to be drawn.</summary>
abstract class ViewBenchmark(string name) : Benchmark($"views: {name}", 19)
{
    Host? host;

    protected void StartUp()
    {
        // Ends the host of the previous round, because the "first time" benchmarks come through
        // here in each Prepare.
        host?.Dispose();
        host = new(new());
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(12);
        // Runs a frame now so that work left over from the start doesn't count towards the view
        // that Run opens.
        host.RunFrame(0.016f);
    }

    public override void Run()
    {
        UIHallView.OnShow();
        RunFrame();
    }

    protected void RunFrame() => host!.RunFrame(0.016f);

    protected void OpenShop()
    {
        UIShopview.OnShow();
        RunFrame();
    }

    public override void Dispose() => host?.Dispose();
}

class FirstViewBenchmark() : ViewBenchmark("open the hall for the first time")
{
    public override void Prepare() => StartUp();
}

class LaterViewBenchmark : ViewBenchmark
{
    public LaterViewBenchmark() : base("open the hall again") => StartUp();

    public override void Prepare() => UIHallView.OnClose();
}

class FirstShopBenchmark() : ViewBenchmark("open the shop for the first time")
{
    public override void Prepare()
    {
        StartUp();
        // This is the base class's Run, which opens the hall, so that the shop then opens from
        // there.
        base.Run();
    }

    public override void Run() => OpenShop();
}

class LaterShopBenchmark : ViewBenchmark
{
    public LaterShopBenchmark() : base("open the shop again") => StartUp();

    public override void Prepare() => UIManager.Instance.Hide<UIShopview>();

    public override void Run() => OpenShop();
}

class PatientBenchmark() : ViewBenchmark("open a patient for the first time")
{
    public override void Prepare()
    {
        StartUp();
        base.Run();
    }

    public override void Run()
    {
        UITreatmentView.OnShow(PatientTable.Instance.Patients[0]);
        RunFrame();
    }
}

class ScrolledShopBenchmark() : FrameBenchmark("drawing: a frame of the shop while it scrolls", "shop-popup", 200)
{
    int frame;

    public override void Run()
    {
        RunFrame();
        frame++;
        var shelves = UIManager.Instance.GetView<UIShopview>()?.Descendants<ScrollView>().FirstOrDefault();
        // Takes effect in the next frame. The position moves by 23 each time and wraps before
        // 3000: frame 130 gives 2990, frame 131 gives 13.
        if (shelves is not null) shelves.Scroll = new(0, frame * 23 % 3000);
    }
}

class LongListBenchmark() : FrameBenchmark("drawing: open a ranking of 5000 players", "page", 30)
{
    static readonly RankData player = new() { Name = "Anna", TeamName = "Tumblers", Icon = "7", Score = 12_345 };

    RectNode? list;

    public override void Prepare()
    {
        // Removes the list of the previous Run, if any, and lets a frame pass without it.
        list?.Destroy();
        RunFrame();
    }

    public override void Run()
    {
        var ranking = new RankList<PlayerRow>(() => new("star"), (row, i) => row.Show(i + 1, player, i == 2000)) { Size = new(1000, 1500), Order = 400 };
        list = Host.Screen.Add(ranking);
        ranking.Show(5000, ownIndex: 2000);
        RunFrame();
    }
}

/// <summary>Eight rewards fly from their pop-up to the hall, with trails.</summary>
class FlyingRewardsBenchmark() : FrameBenchmark("drawing: a frame with eight flying rewards", "reward-8", 300)
{
    static readonly int[] items = [1000, 1002, 1008, 1009, 1003, 1001, 1007, 1017];

    public override void Prepare()
    {
        RunFrame();
        // Rewards that are still in flight are enough, so new ones start only when none are left.
        if (IsFlying()) return;
        // Tries again until the pop-up accepts the tap.
        for (int i = 0; i < 400 && !IsFlying(); i++)
        {
            RunFrame();
            if (!UIManager.Instance.IsOpen<UIRewardsView>())
                UIRewardsView.OnShow([.. items.Select(item => new ItemAmount(item, 1))], ChangeReason.GM);
            UIManager.Instance.GetView<UIRewardsView>()!.OnCloseClick();
        }
    }

    static bool IsFlying() => UIManager.Instance.CanvasOf(UILayer.Effect).Descendants<FlyingReward>().Any();

    public override void Run() => RunFrame();
}
