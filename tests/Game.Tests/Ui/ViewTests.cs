namespace Tumbletray.Game.Tests;

public sealed class ViewTests : IDisposable
{
    readonly Host host = new(new());
    readonly Driver driver;

    public ViewTests()
    {
        driver = new(host);
        log = [];
    }

    public void Dispose() => host.Dispose();

    [ThreadStatic] static List<string> log = null!;

    abstract class LoggingView : UIEffectPanel
    {
        internal string Data = "";

        protected internal override IReadOnlyList<Node> Build()
        {
            log.Add("build");
            return [PopUpBk(), PopUp = new RectNode()];
        }

        protected internal override void OnLoadFinish() => log.Add($"load {Data}");

        protected internal override void OnRefreshView() => log.Add($"refresh {Data}");

        protected internal override void OnEnter()
        {
            base.OnEnter();
            log.Add("enter");
        }

        protected internal override void OnDestoryCall() => log.Add("end");
    }

    sealed class StayingView : LoggingView;

    sealed class PassingView : LoggingView
    {
        public override PlaneType PlaneType => PlaneType.Destory;
    }

    sealed class BrokenView : UIPanel
    {
        protected internal override IReadOnlyList<Node> Build() => throw new InvalidOperationException("on purpose");
    }

    void Show<T>(string data) where T : LoggingView, new() => UIManager.Instance.Show<T>(view => view.Data = data);

    [Fact]
    public void AViewIsBuiltOnceAndGetsItsDataBeforeEveryShow()
    {
        Show<StayingView>("a");
        Show<StayingView>("b");
        UIManager.Instance.GetUIPanle<StayingView>()!.OnCloseClick();
        Assert.False(UIManager.Instance.GetActive<StayingView>());
        Show<StayingView>("c");
        Assert.Equal(["build", "load a", "enter", "refresh b", "enter", "refresh c"], log);
    }

    [Fact]
    public void APassingViewEndsAndIsBuiltAnew()
    {
        Show<PassingView>("a");
        var first = UIManager.Instance.GetUIPanle<PassingView>()!;
        first.OnCloseClick();
        first.OnCloseClick();
        Show<PassingView>("b");
        driver.Seconds(2);
        Assert.Equal(["build", "load a", "enter", "end", "build", "load b", "enter"], log);
        Assert.True(UIManager.Instance.GetActive<PassingView>());
    }

    [Fact]
    public void ABrokenViewStopsNothingAndTheWaitEndsWithTheNextView()
    {
        UIWait.OnShow();
        UIManager.Instance.Show<BrokenView>();
        Assert.False(UIManager.Instance.GetActive<UIWait>());
        UIWait.OnShow(2);
        driver.Seconds(1);
        Assert.True(UIManager.Instance.GetActive<UIWait>());
        driver.Seconds(1.2f);
        Assert.False(UIManager.Instance.GetActive<UIWait>());
    }

    [Fact]
    public void OnlyTheLatestTipClosesTheToast()
    {
        UITipView.OnShow("first");
        driver.Seconds(1.5f);
        UITipView.OnShow("second");
        driver.Seconds(1.5f);
        Assert.True(UIManager.Instance.GetActive<UITipView>());
        driver.Seconds(1);
        Assert.False(UIManager.Instance.GetActive<UITipView>());
    }
}
