using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>How long a player waits for the page of an event that was never open before.</summary>
abstract class EventPageBenchmark(string name, Action prepare, Action open) : Benchmark($"events: open {name} for the first time", 9)
{
    Host? host;

    public override void Prepare()
    {
        host?.Dispose();
        host = new(new());
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(40);
        prepare();
        host.Frame(0.016f);
    }

    public override void Run()
    {
        open();
        host!.Frame(0.016f);
    }

    public override void Dispose() => host?.Dispose();
}

class TemplePageBenchmark() : EventPageBenchmark("the temple", static () => HiddenTempleModel.Instance.RefreshData(), () => UIHiddenTempltView.OnShow());

class CrownPageBenchmark() : EventPageBenchmark("the crown ladder", static () => CollectModel.Instance.RefreshCollect(), () => UICollectReward.OnShow());

class BalloonPageBenchmark() : EventPageBenchmark("the balloon race", static () => BalloonFestivalModel.Instance.StartAcivity(), () => UIBalloonFestivalView.OnShow());
