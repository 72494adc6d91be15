/*
 * Sends simulated touches, keys and focus changes to a Host and checks which components react. The
 * nested Button and Scroller write their callbacks to the shared log, so the order of its entries
 * shows who got a touch and how it ended. Input goes in through the Driver or straight through
 * host.Input, and frames must run before the results are checked. Pauses of half a second keep
 * separate taps from counting as a double tap.
 */
namespace Tumbletray.Engine.Tests;

public sealed class InputTests : IDisposable
{
    readonly Host host = new(new());
    readonly Driver driver;
    readonly List<string> log = [];

    public InputTests() => driver = new(host);

    public void Dispose() => host.Dispose();

    sealed class Button(string name, List<string> log) : Component, IPressable
    {
        public void OnPress(Touch touch) => log.Add($"{name} down");

        /// <summary>
        /// A press that ends in some other way, such as a drag or a loss of focus, is logged as
        /// "left".
        /// </summary>
        public void OnRelease(Touch touch, bool isTap) => log.Add(isTap ? $"{name} tap" : $"{name} left");
    }

    sealed class Scroller(string name, List<string> log, bool vertical) : Component, IDraggable
    {
        public bool OnDragStart(Touch touch)
        {
            var moved = touch.Position - touch.Start;
            // The comparison is made before the ==, so a scroller accepts only its own direction.
            // A move of (90, 0) gives false, which equals vertical only for a horizontal scroller.
            // An exact diagonal counts as horizontal.
            return MathF.Abs(moved.Y) > MathF.Abs(moved.X) == vertical;
        }

        public void OnDrag(Touch touch) => log.Add($"{name} drag");

        public void OnDragEnd(Touch touch) => log.Add($"{name} end");
    }

    RectNode Rect(string name, params Component[] components) =>
        new(name) { Size = new(200, 200), Touchable = true, Components = components };

    [Fact]
    public void TapGoesToTheTopmostActiveRectangleThatIsNotClipped()
    {
        var hidden = Rect("hidden", new Button("hidden", log));
        var below = Rect("below", new Button("below", log));
        below.Order = 5;
        // The child is 200 wide but the mask shows only 10 of it. The tap at (250, 250) hits the
        // child's own rectangle outside the mask, so "cut" must not appear in the log.
        var mask = new RectNode { ClipsContent = true, Size = new(10, 10), Offset = new(300, 300), Children = [Rect("cut", new Button("cut", log))] };
        var ghost = Rect("ghost", new Button("ghost", log));
        ghost.Order = 9;
        ghost.LetsTouchesThrough = true;
        // Later children lie on top unless Order says otherwise. Here "below" comes first but wins
        // through its order of 5, while "ghost" with 9 is higher still and passes the touch on.
        host.Screen.Children = [below, Rect("above", new Button("above", log)), mask, ghost, hidden];
        hidden.Active = false;
        driver.Tap(Vector2.Zero);
        // Without an order the position among the children decides again, so the next tap reaches
        // "above".
        below.Order = null;
        driver.RunSeconds(0.5f);
        driver.Tap(Vector2.Zero);
        driver.Tap(new Vector2(250, 250));
        Assert.Equal(["below down", "below tap", "above down", "above tap"], log);
    }

    /// <summary>
    /// Pages and the dimmed background of a pop-up receive taps in the whole window. Parts that stick out of a page can be tapped too.
    /// </summary>
    [Fact]
    public void FullScreenNodesReceiveTapsBesideTheScreen()
    {
        var aside = Rect("aside", new Button("aside", log));
        // At 700 this part lies beside the screen, yet inside the page that fills the window and
        // clips its content.
        aside.Offset = new(700, 0);
        var dimmer = new RectNode { Anchor = Anchor.Fill, Touchable = true, Active = false, Components = [new Button("dimmer", log)] };
        var page = new RectNode { Anchor = Anchor.Fill, ClipsContent = true, Children = [Rect("middle", new Button("middle", log)), aside] };
        host.Screen.Children = [page, dimmer];
        driver.Tap(new Vector2(700, 0));
        driver.RunSeconds(0.5f);
        // The page itself isn't touchable and the dimmer is still inactive, so this tap leaves no
        // entry.
        driver.Tap(new Vector2(-700, 0));
        dimmer.Active = true;
        driver.RunSeconds(0.5f);
        // The same point hit "aside" before. The dimmer is the later child and now takes the tap.
        driver.Tap(new Vector2(700, 0));
        Assert.Equal(["aside down", "aside tap", "dimmer down", "dimmer tap"], log);
    }

    /// <summary>"Tap to continue" means the whole window, however long the button of the mouse is held down.</summary>
    [Fact]
    public void SlowTapBesideTheScreenPressesAFullScreenButton()
    {
        int taps = 0;
        // The qualified name is needed because the nested Button hides the engine's class.
        host.Screen.Children = [new Engine.Button { Anchor = Anchor.Fill, Tapped = () => taps++ }];
        // The cast gives the collection expression a type, which foreach can't infer by itself.
        foreach (var point in (Vector2[])[new(700, 0), new(0, host.Screen.Area.Min.Y + 5)])
        {
            host.Input.Press(point);
            driver.RunSeconds(0.2f);
            host.Input.Release();
            driver.RunSeconds(0.5f);
        }
        Assert.Equal(2, taps);
    }

    [Fact]
    public void DragMovesTheScrollerOfItsDirectionWithoutATap()
    {
        var row = Rect("row", new Button("row", log));
        // Both scrollers lie under the touch, the list inside the pages, so only the direction of
        // the drag decides which one moves.
        var list = new RectNode("list") { Size = new(400, 400), Children = [row], Components = [new Scroller("list", log, vertical: true)] };
        host.Screen.Add(new RectNode("pages") { Size = new(400, 400), Children = [list], Components = [new Scroller("pages", log, vertical: false)] });
        driver.Drag(Vector2.Zero, new(90, 0), 0.05f);
        // The number of drag entries depends on the frames, so only the first two and the last
        // three are compared. The row must lose its press before the pages move.
        Assert.Equal(["row down", "row left", "pages drag", "pages drag", "pages end"], log.Take(2).Concat(log.Skip(log.Count - 3)));
        log.Clear();
        driver.Drag(Vector2.Zero, new(0, 90), 0.05f);
        Assert.Contains("list end", log);
        Assert.DoesNotContain("pages drag", log);
    }

    [Fact]
    public void TapBetweenTwoFramesIsStillReportedWithBeginAndEnd()
    {
        host.Input.Press(new(500, 500));
        host.Input.Release();
        List<TouchPhase> phases = [];
        // One frame reports the start and a later one the end. The third shows that the touch is
        // gone afterwards.
        for (int i = 0; i < 3; i++)
        {
            driver.RunFrames(1);
            phases.AddRange(host.Input.Touches.Select(touch => touch.Phase));
        }
        Assert.Equal([TouchPhase.Began, TouchPhase.Ended], phases);
    }

    [Fact]
    public void DoubleTapNeverPressesTheButtonBehind()
    {
        var above = Rect("above", new Button("above", log));
        var below = Rect("below", new Button("below", log));
        host.Screen.Children = [below, above];
        foreach (var button in new[] { above, below })
        {
            driver.Tap(Vector2.Zero);
            button.Active = false;
            // This press follows the tap too quickly to count. It still gets a target, even in the
            // second round when both rectangles are inactive, but no button may log it.
            host.Input.Press(Vector2.Zero);
            driver.RunFrames(1);
            Assert.NotNull(host.Input.Touches.Single().Target);
            host.Input.Release();
            driver.RunSeconds(0.5f);
        }
        Assert.Equal(["above down", "above tap", "below down", "below tap"], log);
    }

    [Fact]
    public void LosingWindowFocusEndsAPressWithoutATap()
    {
        host.Screen.Add(Rect("button", new Button("button", log)));
        host.Input.Press(Vector2.Zero);
        driver.RunFrames(2);
        // Release is never called, so the loss of focus alone has to end the press.
        host.Input.SetWindowFocus(false);
        driver.RunFrames(1);
        Assert.Equal(["button down", "button left"], log);
    }

    [Fact]
    public void EscapeFirstLeavesTheTextInputAndThenGoesBack()
    {
        host.Input.BackRequested += () => log.Add("back");
        var input = host.Screen.Add(new TextInput(new Sprite("plain", new(1), _ => new(1, 1, new byte[4])), new()));
        input.Focus();
        // Both presses arrive before the frame. The first is used up by the text input, so "back"
        // is logged once and not twice.
        for (int i = 0; i < 2; i++) host.Input.PressKey(Key.Escape);
        driver.RunFrames(1);
        Assert.False(input.HasFocus);
        Assert.Equal(["back"], log);
    }
}
