/*
 * Checks lists, pages, buttons, labels and text inputs by using them as a player would. Each test
 * adds controls to the screen of its own host, sends touches, wheel movements or keys through the
 * driver or the host's input, and runs frames so that layout and animations can follow.
 * Coordinates start at the centre of the screen and grow to the right and upwards, so dragging up
 * scrolls a list forwards.
 */
namespace Tumbletray.Engine.Tests;

public sealed class ControlTests : IDisposable
{
    readonly Host host = new(new());
    readonly Driver driver;

    /// <summary>
    /// The driver works on the same host as the test, so its taps and frames reach the controls
    /// added to host.Screen.
    /// </summary>
    public ControlTests() => driver = new(host);

    public void Dispose() => host.Dispose();

    /// <summary>
    /// A plain sprite shared by the tests, for controls that need one although its look does not
    /// matter.
    /// </summary>
    static Sprite Skin { get; } = new Skin { Top = 0xFFFFFF, Bottom = 0xFFFFFF, Rim = 0 }.ToSprite("skin");

    [Fact]
    public void LongListCreatesOnlyItsVisibleRows()
    {
        int created = 0;
        var list = host.Screen.Add(new ListView<Label>(_ =>
        {
            created++;
            return new Label();
        }, (row, i) => row.Text = $"{i}") { Size = new(500, 1000), RowHeight = 90, Gap = 10, Count = 5000 });
        // Rows are 90 high with gaps of 10, so the height of 1000 shows rows 0 to 9. After
        // ScrollTo, the rows must be right without another frame.
        driver.RunFrames(1);
        Assert.Equal("9", list.VisibleRowAt(9)?.Text);
        list.ScrollTo(2500);
        Assert.Equal("2500", list.VisibleRowAt(2500)?.Text);
        Assert.Null(list.VisibleRowAt(9));
        driver.Drag(Vector2.Zero, new(0, 400), 0.1f);
        Assert.True(driver.RunUntil(() => !list.IsGliding));
        Assert.NotNull(list.VisibleRowAt((int)(list.Scroll.Y / 100) + 2));
        // Row 2500 starts at 2500 * 100 = 250,000, so the list has to come to rest no more than
        // 450 before that.
        Assert.True(list.Scroll.Y > 250_000 - 450, "a fling carries on in its direction");
        list.Count = 3;
        // Three rows fit into the view, so the only valid position left is 0, and the list has to
        // find its way back there from far below.
        Assert.True(driver.RunUntil(() => list.Scroll.Y == 0, timeout: 2));
        // Ten rows fill the view and a few more cover partly visible ones. Rows are reused, so the
        // long jump and the fling must not create others.
        Assert.InRange(created, 10, 13);
    }

    [Fact]
    public void SmallButtonKeepsItsSizeWhenTapped()
    {
        int taps = 0;
        var button = host.Screen.Add(new Button(Skin, () => taps++) { Size = new(200), NormalScale = 0.5f });
        driver.RunFrames(1);
        driver.Tap(Vector2.Zero);
        // The tap animates the scale. Afterwards it has to return to NormalScale, not to 1.
        driver.FinishTransitions();
        Assert.Equal(1, taps);
        Assert.Equal(0.5f, button.Scale.X, 0.001f);
    }

    [Theory]
    [InlineData("50 kg", 4)]
    [InlineData("50 كجم", 1)]
    public void TextWithJoinedLettersIsNotDrawnLetterByLetter(string text, int pictures)
    {
        host.Screen.Add(new Label(text, new() { Size = 40 }) { IsCounter = true });
        driver.RunFrames(1);
        var painter = new FramePainter();
        painter.Collect(host.Screen);
        // Without joined letters, a counter is drawn character by character: 5, 0, k and g make
        // four pictures, and the space none. Arabic letters change their shape with their
        // neighbours, so that text has to be one picture.
        Assert.Equal(pictures, painter.Layers.Values.SelectMany(static layer => layer).Count(static quad => quad.Sprite is not null));
    }

    [Fact]
    public void GridsAndHorizontalListsShowTheirVisibleItems()
    {
        var grid = host.Screen.Add(new ListView<Label>(_ => new(), (row, i) => row.Text = $"{i}")
        {
            Size = new(620, 300), RowHeight = 90, Gap = 10, Columns = 3, Count = 100,
        });
        var line = host.Screen.Add(new ListView<Image>(_ => new(Skin) { Size = new(0, 80) }, (_, _) => { })
        {
            Size = new(600, 200), RowHeight = 90, Gap = 10, IsSideways = true, Count = 1000,
        });
        driver.RunFrames(1);
        // Three rows of three fit into the height of 300, which makes items 0 to 8. Items 3 and 6
        // share the first column, and 4 stands to the right of 3.
        Assert.Equal("8", grid.VisibleRowAt(8)?.Text);
        Assert.Null(grid.VisibleRowAt(9));
        Assert.Equal(grid.VisibleRowAt(3)!.WorldPosition.X, grid.VisibleRowAt(6)!.WorldPosition.X);
        Assert.True(grid.VisibleRowAt(4)!.WorldPosition.X > grid.VisibleRowAt(3)!.WorldPosition.X);
        grid.ScrollTo(99, alignment: 1);
        Assert.NotNull(grid.VisibleRowAt(99));
        Assert.False(grid.IsFullyVisible(0));
        line.ScrollTo(500);
        // In a sideways list, RowHeight is the width of an item, so 0 is replaced by 90 while the
        // item's own height of 80 is kept.
        Assert.Equal(new(90, 80), line.VisibleRowAt(500)!.Area.Size);
        // The item's position is half its width, 45, to the left of the list's centre.
        Assert.Equal(0, line.FromWorld(line.VisibleRowAt(500)!.WorldPosition).X + 45, 0.1f);
    }

    [Fact]
    public void RightToLeftLanguagesMirrorPositionsAndSwipes()
    {
        RectNode first, kept, left;
        PageView pages;
        host.Screen.Add(new RectNode
        {
            Size = new(1000, 800), MirrorsForRtl = true,
            Children =
            [
                first = new RectNode { Anchor = Anchor.Left, Offset = new(100, 0) },
                kept = new RectNode
                {
                    Anchor = Anchor.Left, Pivot = new(0, 0.5f), Size = new(400, 100), MirrorsForRtl = false,
                    Children = [left = new RectNode { Anchor = Anchor.Left }],
                },
                pages = new PageView { Size = new(600, 800), Pages = [new RectNode(), new RectNode(), new RectNode()] },
            ],
        });
        // The parent reaches from -500 to 500. The first node is 100 from its left edge, the other
        // two are on it.
        Assert.Equal((-400, -500, -500), Positions());
        host.Language = "ar";
        // All positions are mirrored at the centre, except inside the kept node: it now hangs on
        // the right edge and covers 100 to 500, and its child stays at its left end, at 100.
        Assert.Equal((400, 500, 100), Positions());
        // Setting a world position has to allow for the mirroring, or the node would land on the
        // opposite side. Its child moves along, to 400 - 400 = 0.
        kept.WorldPosition = first.WorldPosition;
        Assert.Equal((400, 400, 0), Positions());

        // Pages follow each other from right to left in Arabic, so a swipe to the right leads to
        // the next one.
        driver.Drag(Vector2.Zero, new(300, 0), 0.2f);
        Assert.Equal(1, pages.PageIndex);
        Assert.True(driver.RunUntil(() => pages.ScrollPosition == 1, timeout: 2));
        Assert.Equal(0, pages.Pages[1].WorldPosition.X, 0.01f);

        (int First, int Kept, int Left) Positions() => (XOf(first), XOf(kept), XOf(left));
        static int XOf(RectNode node) => (int)MathF.Round(node.ToScreen(Vector2.Zero).X);
    }

    [Fact]
    public void TapStopsAScrollingListInsteadOfPressingARow()
    {
        int taps = 0;
        var list = host.Screen.Add(new ListView<Button>(_ => new Button(Skin, () => taps++), (_, _) => { }) { Size = new(500, 1000), Count = 5000 });
        driver.RunFrames(1);
        driver.Drag(Vector2.Zero, new(0, 400), 0.1f);
        Assert.True(list.IsGliding);
        // The list is still gliding, so this tap only stops it. A tap presses a row only when the
        // list is at rest.
        driver.Tap(Vector2.Zero);
        Assert.False(list.IsGliding);
        Assert.Equal(0, taps);
        list.ScrollTo(100, 1);
        driver.RunSeconds(0.5f);
        // The scroll to row 100 is still under way after half a second. This tap ends it where it
        // is and presses nothing, which is why the last tap brings the count to just 1.
        driver.Tap(Vector2.Zero);
        float stoppedAt = list.Scroll.Y;
        driver.RunSeconds(1);
        Assert.Equal(stoppedAt, list.Scroll.Y, 1f);
        driver.Tap(Vector2.Zero);
        Assert.Equal(1, taps);
    }

    [Fact]
    public void WheelScrollsByItsMovementAndStopsSoonAfterIt()
    {
        var list = host.Screen.Add(new ListView<Label>(_ => new(), (_, _) => { }) { Size = new(500, 1000), Count = 5000 });
        driver.RunFrames(1);
        host.Input.ScrollWheel(Vector2.Zero, new(0, -1));
        driver.RunFrames(1);
        // The first frame covers only a part of the movement, and the rest follows within the next
        // 0.25 s. After that the list must not drift on.
        Assert.InRange(list.Scroll.Y, 30, 150);
        driver.RunSeconds(0.25f);
        float notch = list.Scroll.Y;
        Assert.InRange(notch, 200, 400);
        driver.RunSeconds(1);
        Assert.Equal(notch, list.Scroll.Y, 1f);
        // Small steps, such as those of a touchpad, add up to the same distance.
        for (int i = 0; i < 100; i++)
        {
            host.Input.ScrollWheel(Vector2.Zero, new(0, -0.02f));
            // A frame runs only after every third step, so steps that arrive between frames have
            // to be added up. Together they make 100 * 0.02 = 2 notches, which gives 3 with the
            // first.
            if (i % 3 == 0) driver.RunFrames(1);
        }
        driver.RunSeconds(0.25f);
        Assert.Equal(3 * notch, list.Scroll.Y, 2f);
        host.Input.ScrollWheel(Vector2.Zero, new(0, 10));
        driver.RunSeconds(0.5f);
        // Ten notches up would lead beyond the beginning, so the list has to stop at exactly 0.
        Assert.Equal(0, list.Scroll.Y);
    }

    [Fact]
    public void SidewaysWheelDoesNotStopAVerticalList()
    {
        var list = host.Screen.Add(new ListView<Label>(_ => new(), (_, _) => { }) { Size = new(500, 1000), Count = 100 });
        driver.RunFrames(1);
        list.ScrollTo(new Vector2(0, 2000), 0.5f);
        driver.RunSeconds(0.2f);
        // The small sideways movement comes in the middle of the animated scroll, which must still
        // arrive at exactly 2000.
        host.Input.ScrollWheel(Vector2.Zero, new(0.1f, 0));
        driver.RunSeconds(0.5f);
        Assert.Equal(2000, list.Scroll.Y);
    }

    /// <summary>In Arabic, the list begins at the right.</summary>
    [Theory]
    [InlineData("en", 1, 0)]
    [InlineData("en", 1, 0.1f)]
    [InlineData("en", 0, -1)]
    [InlineData("ar", -1, 0)]
    [InlineData("ar", 0, -1)]
    public void HorizontalListFollowsEitherWheel(string language, float right, float up)
    {
        host.Language = language;
        var list = host.Screen.Add(new ListView<Label>(_ => new(), (_, _) => { }) { Size = new(1000, 500), IsSideways = true, Count = 100 });
        driver.RunFrames(1);
        host.Input.ScrollWheel(Vector2.Zero, new(right, up));
        driver.RunSeconds(0.5f);
        // Scroll.X counts from the beginning of the list in either direction, so the same positive
        // range holds for Arabic. A vertical wheel turned down also leads forwards.
        Assert.InRange(list.Scroll.X, 200, 400);
    }

    [Fact]
    public void PressedRowIsTappedEvenIfTheListGrowsMeanwhile()
    {
        List<string> pressed = [];
        var list = host.Screen.Add(new ListView<Button>(_ =>
        {
            var row = new Button(Skin, () => { });
            // The name is read when the row is tapped, because rows get their name only after they
            // have been created.
            row.Tapped = () => pressed.Add(row.Name);
            return row;
        }, (row, i) => row.Name = $"{i}") { Size = new(500, 1000), Count = 3 });
        driver.RunFrames(1);
        host.Input.Press(Driver.CentreOf(list.VisibleRowAt(0)!));
        driver.RunFrames(2);
        // The count changes while the finger is down. If the pressed row were replaced or given
        // another index, the release would be lost or would report another name.
        list.Count = 4;
        host.Input.Release();
        driver.RunFrames(2);
        Assert.Equal(["0"], pressed);
    }

    [Fact]
    public void PagesTurnByHorizontalDragsAndLeaveVerticalOnesToTheirList()
    {
        var list = new ListView<Label>(_ => new(), (row, i) => row.Text = $"{i}") { Count = 100 };
        // Without insets the list fills its whole page.
        list.Inset = default;
        var pages = host.Screen.Add(new PageView { Size = new(900, 900), Pages = [new RectNode { Children = [list] }, new RectNode(), new RectNode()] });
        driver.RunFrames(1);
        // A slow drag over 200 of 900 is too short to turn the page, so it glides back.
        driver.Drag(new(200, 0), new(0, 0), 1);
        Assert.True(driver.RunUntil(() => pages.ScrollPosition == 0, timeout: 1));
        // This drag moves 200 up and only 10 across, so it belongs to the list and the page stays.
        driver.Drag(new(0, -100), new(10, 100), 0.5f);
        Assert.Equal(0, pages.PageIndex);
        Assert.True(list.Scroll.Y > 100);
        // Half the distance of the first drag is enough when it is fast. The slow drag back
        // further down needs its 350 units instead.
        driver.Drag(new(200, 0), new(100, 0), 0.05f);
        Assert.Equal(1, pages.PageIndex);
        Assert.True(driver.RunUntil(() => pages.ScrollPosition == 1, timeout: 2));
        Assert.False(list.IsLive);
        driver.Drag(new(-200, 0), new(150, 0), 1);
        Assert.Equal(0, pages.PageIndex);
    }

    [Fact]
    public void TextInputRespectsItsLimitAndHandlesEditingKeys()
    {
        string submitted = "";
        int refused = 0;
        var input = host.Screen.Add(new TextInput(Skin, new()) { Size = new(600, 100), MaxLength = 6, Accepts = char.IsLetterOrDigit });
        input.Submitted += text => submitted = text;
        input.CharacterRefused += () => refused++;
        // Nothing has the focus yet, so this text must not arrive.
        host.Input.Type("lost");
        driver.Tap(input);
        host.Input.Type("a-b");
        // é and x fill the limit of six: "abcdéx". The hyphen before counted as one refusal, and
        // this whole call adds just one more, for the emoji and the letters beyond the limit. Left
        // and Backspace then remove the é.
        host.Input.Type("cdé👍🏽xyz");
        host.Input.PressKey(Key.Left);
        host.Input.PressKey(Key.Backspace);
        host.Input.PressKey(Key.Enter);
        driver.RunFrames(1);
        Assert.Equal("abcdx", submitted);
        Assert.Equal(2, refused);
        host.Input.PressKey(Key.A, control: true);
        host.Input.PressKey(Key.X, control: true);
        host.Input.PressKey(Key.V, control: true);
        // "abcdx" is cut and pasted twice. Only one more character fits the second time, which
        // gives "abcdxa".
        host.Input.PressKey(Key.V, control: true);
        driver.RunFrames(1);
        Assert.Equal("abcdxa", input.Text);
        driver.Tap(new Vector2(0, 900));
        Assert.False(input.HasFocus);
        driver.Tap(input);
        input.Active = false;
        Assert.False(input.HasFocus);
    }

    [Theory]
    [InlineData("Anna 12!")]
    [InlineData("مرحبا")]
    [InlineData("Anna مرحبا")]
    [InlineData("مرحبا Anna")]
    public void ArrowKeysMoveTheCaretToTheirSideInEveryLanguage(string text)
    {
        var input = host.Screen.Add(new TextInput(Skin, new()) { Size = new(600, 100), Text = text });
        foreach (string language in (string[])["en", "ar"])
        {
            host.Language = language;
            input.Focus();
            for (int i = 0; i < text.Length; i++) Press(Key.Right);
            // The spread into an array runs each key press once. A lazy sequence would press the
            // keys again whenever it is read.
            float[] wayBack = [.. Enumerable.Range(0, text.Length).Select(_ => Press(Key.Left))];
            // Without duplicates and in descending order means that each press moved the caret to
            // the left, even where the writing direction changes. One more press at the left end
            // must leave it there.
            Assert.Equal(wayBack.Distinct().OrderDescending(), wayBack);
            Assert.Equal(wayBack[^1], Press(Key.Left));
        }

        float Press(Key key)
        {
            host.Input.PressKey(key);
            driver.RunFrames(1);
            return ((ITextTarget)input).Caret.Min.X;
        }
    }

    [Theory]
    [InlineData("en", "a line that is longer than its text field")]
    [InlineData("ar", "a line that is longer than its text field")]
    [InlineData("ar", "هذا السطر أطول من حقل النص الذي يُكتب فيه")]
    public void LongTextScrollsWithTheCaret(string language, string text)
    {
        host.Language = language;
        var input = host.Screen.Add(new TextInput(Skin, new()) { Size = new(300, 100) });
        driver.Tap(input);
        host.Input.Type(text);
        foreach (var key in (Key[])[Key.End, Key.Home, Key.End])
        {
            host.Input.PressKey(key);
            driver.RunFrames(1);
            // The field is 300 wide and lies at the centre, so a visible caret is between -150 and
            // 150 although the text is longer.
            Assert.InRange(((ITextTarget)input).Caret.Centre.X, -150, 150);
        }
        var label = input.Descendants<Label>().Last();
        host.Input.Focus = null;
        // Without the focus, the text goes back to its unscrolled position.
        Assert.Equal(Vector2.Zero, label.Offset);
        input.Focus();
        host.Input.PressKey(Key.A, control: true);
        host.Input.Type("a");
        driver.RunFrames(1);
        // The short text that replaced the long one fits the field, so no scrolling may remain
        // from before.
        Assert.Equal(Vector2.Zero, label.Offset);
    }

    [Fact]
    public void ComposedCharactersAreShownButEnteredOnlyWhenConfirmed()
    {
        List<string> changes = [];
        var input = host.Screen.Add(new TextInput(Skin, new()) { Size = new(600, 100), Text = "ab" });
        input.Changed += changes.Add;
        driver.Tap(input);
        host.Input.PressKey(Key.End);
        host.Input.PressKey(Key.Left);
        // The caret is between a and b, so the composed characters appear there. Only the label
        // shows them, while Text stays "ab".
        host.Input.Compose("にほ", 2);
        // These keys are for the input method, so the text input has to ignore them.
        host.Input.PressKey(Key.Backspace);
        host.Input.PressKey(Key.Enter);
        driver.RunFrames(1);
        Assert.Contains(input.Descendants<Label>(), label => label.Text == "aにほb");
        Assert.Equal("ab", input.Text);
        // The confirmed text takes the place of the composed characters, and Changed is raised for
        // this step alone.
        host.Input.Type("日本");
        driver.RunFrames(1);
        Assert.Equal("a日本b", input.Text);
        Assert.Equal(["a日本b"], changes);
    }
}
