/*
 * Opens and closes small views through UIManager and checks when they are built, refreshed,
 * entered, covered and ended. The constructor makes a fresh Host and Driver for each test, and
 * Dispose ends the host. LoggingView and its two kinds write their steps into one shared list, so
 * a test can compare the whole course of events, including steps that must not happen. Tests call
 * the driver to let animations or time run; what they check without it must already hold when the
 * call to UIManager returns.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public sealed class ViewTests : IDisposable
{
    readonly Host host = new(new());
    readonly Driver driver;

    public ViewTests()
    {
        driver = new(host);
        // The initializer of a thread-static field runs on one thread only, so the list is set
        // here, on the thread of the test and before a view can log.
        log = [];
    }

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Static because UIManager creates the views with new() and they get no reference to the test;
    /// one per thread so that tests running side by side don't mix their steps.
    /// </summary>
    [ThreadStatic] static List<string> log = null!;

    abstract class LoggingView : UIPopUp
    {
        internal string Data = "";

        /// <summary>
        /// Logs and listens while being built, so a second "build" reveals a new instance, and
        /// "hears" reveals which instances still listen.
        /// </summary>
        protected LoggingView()
        {
            log.Add("build");
            Children = [DarkBackground(), PopUp = new RectNode()];
            this.Listen(EventEnum.UpdateCoinNum, () => log.Add("hears"));
        }

        protected override void Refresh() => log.Add($"refresh {Data}");

        protected override void OnEnter()
        {
            base.OnEnter();
            log.Add("enter");
        }

        protected override void OnDestoryCall() => log.Add("end");
    }

    sealed class KeptView : LoggingView;

    sealed class DestroyedView : LoggingView
    {
        /// <summary>
        /// Closing then ends the view with OnDestoryCall, and the next Show has to build another
        /// one.
        /// </summary>
        protected override bool IsKept => false;
    }

    sealed class BrokenView : UIPanel
    {
        /// <summary>
        /// Makes Show fail while the view is being built, before it could ever open or close.
        /// </summary>
        public BrokenView() => throw new InvalidOperationException("on purpose");
    }

    sealed class TimedView : UIPopUp
    {
        internal long SecondsLeft;

        /// <summary>
        /// The countdown reads the field through a delegate, so it follows the value that Show sets
        /// on a view built long before.
        /// </summary>
        public TimedView() => Children = [PopUp = new RectNode { Children = [new Countdown(() => SecondsLeft, TextStyles.OnPanel)] }];
    }

    abstract class PopUpView : UIPopUp
    {
        protected PopUpView() => Children = [PopUp = new PopUpPanel("")];

        internal bool IsPanelVisible => PopUp!.IsVisible;
    }

    sealed class LargePopUp : PopUpView;

    sealed class SmallPopUp : PopUpView;

    sealed class Page : UIPanel
    {
        /// <summary>
        /// Set on entering rather than in the constructor, so the page covers others only once it
        /// is shown.
        /// </summary>
        protected override void OnEnter() => CoversScreen = true;
    }

    sealed class HomeView : UIPanel
    {
        public override UILayer UILayer => UILayer.Are;
    }

    /// <summary>
    /// The delegate sets Data before Refresh logs it, so "refresh a" proves that the data came
    /// first.
    /// </summary>
    static void Show<T>(string data, Action? onClosed = null) where T : LoggingView, new() => UIManager.Instance.Show<T>(view => view.Data = data, onClosed);

    [Fact]
    public void AViewIsBuiltOnceAndGetsItsDataBeforeEveryShow()
    {
        Show<KeptView>("a");
        Show<KeptView>("b");
        UIManager.Instance.GetView<KeptView>()!.OnCloseClick();
        Assert.False(UIManager.Instance.IsOpen<KeptView>());
        // The closing transition hasn't run yet, so the view is refreshed but not entered again:
        // the log ends with "refresh c".
        Show<KeptView>("c");
        driver.FinishTransitions();
        Assert.True(UIManager.Instance.GetView<KeptView>()!.IsLive);
        Assert.Equal(["build", "refresh a", "enter", "refresh b", "enter", "refresh c"], log);
    }

    /// <summary>A view may have shown the current round a moment ago, and now shows the result of the last one.</summary>
    [Fact]
    public void CountdownIsCorrectAsSoonAsItsViewOpensAgain()
    {
        foreach (var (secondsLeft, text) in new[] { (90, "01:30"), (30, "00:30") })
        {
            UIManager.Instance.Show<TimedView>(view => view.SecondsLeft = secondsLeft);
            var view = UIManager.Instance.GetView<TimedView>()!;
            // Checked before any time passes: on the second round 01:30 must already have given
            // way to 00:30.
            Assert.Equal(text, view.Descendants<Countdown>().Single().Text);
            view.Close();
            driver.FinishTransitions();
        }
    }

    [Fact]
    public void ViewThatIsDestroyedOnClosingIsBuiltAgain()
    {
        Show<DestroyedView>("a");
        var first = UIManager.Instance.GetView<DestroyedView>()!;
        first.OnCloseClick();
        // A second click on the closed view must not end it twice; the log holds a single "end".
        first.OnCloseClick();
        Show<DestroyedView>("b");
        // Gives a late ending of the first view time to show up, which would add to the log or
        // close the second view.
        driver.RunSeconds(2);
        Assert.Equal(["build", "refresh a", "enter", "end", "build", "refresh b", "enter"], log);
        Assert.True(UIManager.Instance.IsOpen<DestroyedView>());
        EventGlobal.DispatchEvent(EventEnum.UpdateCoinNum);
        // Both instances listened when built. One "hears" means that the destroyed one has
        // stopped.
        Assert.Single(log, "hears");
    }

    [Fact]
    public void ClosedCallbackIsCalledOnceHoweverAViewEnds()
    {
        var ui = UIManager.Instance;
        List<string> callbacks = [];
        Show<KeptView>("a", () => callbacks.Add("closed"));
        ui.GetView<KeptView>()!.OnCloseClick();
        // The view is closed already, so this must not add a second "closed".
        ui.Hide<KeptView>();
        Show<DestroyedView>("a", () => callbacks.Add("hidden"));
        ui.Hide<DestroyedView>();
        // The view can't be built, yet its callback is called, so callers don't wait forever.
        ui.Show<BrokenView>(onClosed: () => callbacks.Add("broken"));
        Show<KeptView>("b", () => callbacks.Add("shown"));
        Show<KeptView>("c", () =>
        {
            callbacks.Add("shown again");
            // The next view may be of the same kind.
            Show<KeptView>("d", () => callbacks.Add("last"));
        });
        // Showing the open view again has called neither of its callbacks; both wait for the real
        // closing and then run in the order of the Show calls.
        Assert.Equal(["closed", "hidden", "broken"], callbacks);
        ui.Hide<KeptView>();
        Assert.Equal(["closed", "hidden", "broken", "shown", "shown again"], callbacks);
        // The view shown from inside the callback must survive the closing that triggered it.
        driver.RunSeconds(1);
        Assert.True(ui.IsOpen<KeptView>());
        ui.Hide<KeptView>();
        Assert.Equal("last", callbacks[^1]);
    }

    /// <summary>
    /// The closing animation is still running when the pop-up opens again, and the order in which both are updated depends on other tweens.
    /// </summary>
    [Fact]
    public void PopUpIsVisibleWhenItReopensRightAfterClosing()
    {
        UIManager.Instance.Show<KeptView>();
        driver.FinishTransitions();
        var view = UIManager.Instance.GetView<KeptView>()!;
        RectNode[] others = [.. Enumerable.Range(0, 100).Select(_ => host.Screen.Add(new RectNode()))];
        foreach (var other in others) other.FadeTo(0, 9);
        view.Close();
        // Stopping a fade that began before the closing animation changes the set of running
        // tweens between closing and reopening.
        others[^1].StopTweens();
        UIManager.Instance.Show<KeptView>();
        driver.FinishTransitions();
        Assert.Equal(1, view.Alpha);
    }

    [Fact]
    public void NothingIsDrawnBehindAViewThatCoversTheScreen()
    {
        var ui = UIManager.Instance;
        ui.Show<HomeView>();
        // Shown before the page and still not covered by it, because the layer counts and not the
        // order of the calls.
        Show<KeptView>("pop-ups lie above pages, whichever came first");
        ui.Show<Page>();
        Assert.True(ui.GetView<HomeView>()!.IsCovered);
        Assert.False(ui.GetView<KeptView>()!.IsCovered);
        ui.Hide<Page>();
        Assert.False(ui.GetView<HomeView>()!.IsCovered);
    }

    [Fact]
    public void PopUpHidesThePanelBehindItUntilItCloses()
    {
        var ui = UIManager.Instance;
        ui.Show<LargePopUp>();
        ui.Show<SmallPopUp>();
        driver.FinishTransitions();
        // Only the panel inside the large pop-up is hidden; the view stays open and gets its panel
        // back below.
        Assert.False(ui.GetView<LargePopUp>()!.IsPanelVisible);
        Assert.True(ui.GetView<SmallPopUp>()!.IsPanelVisible);
        ui.Hide<SmallPopUp>();
        driver.FinishTransitions();
        Assert.True(ui.GetView<LargePopUp>()!.IsPanelVisible);
    }

    [Fact]
    public void WaitingIndicatorClosesWithTheNextViewOrAfterItsTime()
    {
        UIWait.OnShow();
        // Even a view that fails to open must take the indicator away, or it would block the
        // player.
        UIManager.Instance.Show<BrokenView>();
        Assert.False(UIManager.Instance.IsOpen<UIWait>());
        UIWait.OnShow(2);
        driver.FinishTransitions();
        Assert.True(UIManager.Instance.IsOpen<UIWait>());
        driver.RunSeconds(1.2f);
        Assert.False(UIManager.Instance.IsOpen<UIWait>());
    }

    [Fact]
    public void TipStaysOpenForTheFullTimeOfTheLatestMessage()
    {
        // The second message comes after 1.5 seconds. At 3 seconds the tip is still open, at 4 it
        // is closed, 2.5 after the second message; had the first message set the end, it would
        // have closed by 2.5.
        UIToast.OnShow("first");
        driver.RunSeconds(1.5f);
        UIToast.OnShow("second");
        driver.RunSeconds(1.5f);
        Assert.True(UIManager.Instance.IsOpen<UIToast>());
        driver.RunSeconds(1);
        Assert.False(UIManager.Instance.IsOpen<UIToast>());
    }
}
