/*
 * Opens real SDL windows of known size, runs their frames by hand and checks captured pixels, or
 * pushes SDL events and checks what the host makes of them. A test starts the virtual display if
 * needed, then creates the host and then the window on it; the using declarations dispose them in
 * reverse order, so that the next test can open a window. Game time passes in the steps given to
 * RunFrame. Positions are in screen units, with the origin in the middle and y upwards, and local
 * functions turn them into byte offsets in the capture.
 */
using System.Threading;
using SDL;
using static SDL.SDL3;

namespace Tumbletray.Engine.Tests;

/// <summary>These tests run one after another, because only one window can be open and it uses the machine's sound card.</summary>
[Collection(nameof(Window))]
public class WindowTests
{
    /// <summary>
    /// Exactly 1 : 2, so the screen of 1080 × 2160 units fills the window without free space and
    /// one pixel is 6 units. Pixel positions in the tests rest on this ratio.
    /// </summary>
    const int Width = 180, Height = 360;

    static readonly ClayModel red = ClayMesher.Bake(Clay.Ball(0.9f, 0xE02020)), green = ClayMesher.Bake(Clay.Ball(0.9f, 0x20C020));

    [Fact]
    public void InterfaceAndModelsAreDrawnInOrderAndRedrawnWhenTheyChange()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        host.Screen.Children =
        [
            new PlainRect(0x2020E0) { Anchor = Anchor.Fill },
            // The white rectangle sticks out of its clipping parent on the right.
            new RectNode
            {
                Size = new(200), Offset = new(0, 800), ClipsContent = true, Children = [new PlainRect(0xFFFFFF) { Size = new(200), Offset = new(100, 0) }],
            },
            new PlainRect(0x000000) { Order = 2, Size = new(200), Offset = new(0, -700) },
        ];
        // The order of 1 puts the models above the blue rectangle, which sets no order, and below
        // the black one with order 2.
        host.World.Add(new Node { Position = new(0, 0, -5), Components = [new Camera { Order = 1 }] });
        var upper = host.World.Add(new Node()).Add(new Model(red));
        // The division turns screen units into world units, so that this ball lies behind the
        // black rectangle at y = -700 and sticks out beside it.
        host.World.Add(new Node { Position = new(0, -700 / RectNode.UnitsPerWorld, 0), Components = [new Model(green)] });

        DrawFrame();
        Assert.Equal("red", ColourAt(0, 0));
        // The white rectangle covers x from 0 to 200, but its parent ends at 100. So 50 shows
        // white and 150 the blue behind it.
        Assert.Equal("white", ColourAt(50, 800));
        Assert.Equal("blue", ColourAt(150, 800));
        Assert.Equal("black", ColourAt(0, -700));
        Assert.Equal("green", ColourAt(150, -700));

        // Only the shape changes and no node moves, so the frame has to notice the new model by
        // itself.
        upper.Shape = green;
        DrawFrame();
        Assert.Equal("green", ColourAt(0, 0));

        // Once nothing moves any more, a better picture replaces the quickly drawn one.
        for (int i = 0; i < 20; i++) window.RunFrame(1 / 60f);
        DrawFrame();
        Assert.Equal("green", ColourAt(0, 0));
        Assert.Equal("blue", ColourAt(400, 0));

        // A covered model isn't drawn, even though its camera lies in front of the interface.
        upper.Node.IsCovered = true;
        DrawFrame();
        Assert.Equal("blue", ColourAt(0, 0));

        // DrawFrame assigns it and ColourAt reads it, so ColourAt tells the state of the last
        // DrawFrame, not of later changes.
        Picture picture;

        void DrawFrame()
        {
            window.RunFrame(1 / 60f);
            picture = window.Capture(inFullQuality: false);
        }

        string ColourAt(float x, float y)
        {
            // Rows run downwards while y runs upwards, and a pixel has 4 bytes. For (50, 800), the
            // row is 180 - 133.3, cut to 46, and the column 90 + 8.3, cut to 98, which gives (46 *
            // 180 + 98) * 4 = 33512.
            int pixel = ((int)(Height / 2f - y * Width / 1080) * Width + (int)(Width / 2f + x * Width / 1080)) * 4;
            // The limit of 110 lies between the low parts of the colours used, at most 0x20 = 32,
            // and the high ones, at least 0xC0 = 192, which leaves room for shading on the balls.
            bool isRed = picture.Pixels[pixel] > 110, isGreen = picture.Pixels[pixel + 1] > 110, isBlue = picture.Pixels[pixel + 2] > 110;
            return (isRed, isGreen, isBlue) switch
            {
                (true, false, false) => "red",
                (false, true, false) => "green",
                (false, false, true) => "blue",
                (true, true, true) => "white",
                (false, false, false) => "black",
                _ => "mixed",
            };
        }
    }

    /// <summary>A frame redraws only what has changed. That must neither leave traces of the old picture nor miss anything.</summary>
    [Fact]
    public unsafe void RedrawingOnlyChangesGivesTheSamePictureAsDrawingEverything()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        // Twice as wide as the screen needs, which leaves 90 pixels free on either side, so the
        // redrawing beside the screen is tested too.
        using var window = new Window(host, "test", (2 * Width, Height));
        RectNode moving, hidden, lower, upper, clipping;
        host.Screen.Children =
        [
            new PlainRect(0x2020E0) { Anchor = Anchor.Fill },
            moving = new PlainRect(0xFFFFFF) { Size = new(120), Offset = new(-400, 900) },
            hidden = new PlainRect(0xE0E020) { Size = new(300, 200), Offset = new(300, 700), Alpha = 0.5f },
            lower = new PlainRect(0x000000) { Order = 2, Size = new(200), Offset = new(0, -700) },
            upper = new PlainRect(0x20E0E0) { Order = 3, Size = new(200), Offset = new(90, -640), Angles = new(0, 0, 20) },
            clipping = new RectNode
            {
                Size = new(200), Offset = new(-300, -300), ClipsContent = true,
                Children = [new PlainRect(0xFFFFFF) { Size = new(200), Offset = new(100, 0) }],
            },
        ];
        host.World.Add(new Node { Position = new(0, 0, -5), Components = [new Camera { Order = 1 }] });
        var model = host.World.Add(new Node { Components = [new Model(red)] });
        var otherModel = host.World.Add(new Node { Position = new(1, 1, 0), Components = [new Model(green)] });
        // Created here but added only in a later step, where its order of 9 puts it in front of
        // everything else.
        var page = new ColourRect(0x805020) { Order = 9 };
        AssertSameWhenRedrawn("beginning");

        // Moves by about 3.3 and 4.7 pixels, so the old and new places overlap and the edges fall
        // between pixels.
        moving.Offset = new(-380.4f, 871.7f);
        AssertSameWhenRedrawn("a little move");
        // The old and new places now lie far apart, and the turned rectangle needs a larger area
        // than its size says.
        moving.Offset = new(350, -900);
        moving.Angles = new(0, 0, 33);
        clipping.Offset += new Vector2(0, 600);
        AssertSameWhenRedrawn("far moves");
        hidden.Active = false;
        AssertSameWhenRedrawn("gone");
        hidden.Active = true;
        lower.Alpha = 0.3f;
        host.Screen.Add(new PlainRect(0xFF00FF) { Order = 0, Size = new(60), Offset = new(-200, 200) });
        AssertSameWhenRedrawn("back, and something new");
        // The two rectangles overlap, so changing places in the order must redraw their common
        // area although neither has moved.
        lower.Order = 5;
        upper.Order = 2;
        AssertSameWhenRedrawn("another order");
        model.Position = new(-1, -2, 0);
        AssertSameWhenRedrawn("a model has moved");
        model.Active = otherModel.Active = false;
        AssertSameWhenRedrawn("no models");
        // The model comes back in the same step in which the page covers the screen. It must show
        // up properly once the page has gone.
        otherModel.Active = true;
        host.Screen.Add(page);
        AssertSameWhenRedrawn("a page in front");
        page.Active = false;
        moving.Offset = new(0, 0);
        AssertSameWhenRedrawn("no page");
        // A background that fills the whole window, at rest and while it slides in from the side.
        var background = host.Screen.Add(new RectNode
        {
            Anchor = Anchor.Fill, IsBackground = true, ClipsContent = true, Order = 0,
            Children = [new ColourRect(0x40A0A0), new PlainRect(0xFFFFFF) { Size = new(90), Offset = new(0, -200), RepeatDistance = 300 }],
        });
        AssertSameWhenRedrawn("a background");
        background.Offset = new(700, 0);
        AssertSameWhenRedrawn("a background that slides in");
        int windows;
        // Only one window can be open at a time, so the first one in the list is the window under
        // test.
        var sdlWindow = SDL_GetWindows(&windows)[0];
        SDL_SetWindowSize(sdlWindow, Width, Height + 40);
        // Waits until the new size has taken effect, as the system may otherwise apply it some
        // frames later.
        SDL_SyncWindow(sdlWindow);
        AssertSameWhenRedrawn("another size");
        moving.Offset = new(0, 300);
        AssertSameWhenRedrawn("a move after resizing");

        void AssertSameWhenRedrawn(string step)
        {
            // Long enough for everything that has moved to be redrawn in full quality.
            for (int i = 0; i < 40; i++) window.RunFrame(1 / 60f);
            byte[] updated = window.Capture(inFullQuality: false).Pixels;
            // The cover with order 10 lies even above the page with order 9, so it changes the
            // whole screen.
            var cover = host.Screen.Add(new PlainRect(0x30A060) { Anchor = Anchor.Fill, Order = 10 });
            // Proves that Capture shows a change without another frame in between. If it returned
            // a stored picture, the comparison below would always succeed.
            Assert.False(updated.AsSpan().SequenceEqual(window.Capture(inFullQuality: false).Pixels));
            cover.Destroy();
            // Taking the cover away forces all that lay under it to be drawn anew. The result must
            // equal, byte for byte, what the step-by-step updates had left.
            Assert.True(updated.AsSpan().SequenceEqual(window.Capture(inFullQuality: false).Pixels), step);
        }
    }

    [Fact]
    public void OnlyBackgroundsExtendBeyondTheScreenInAWideWindow()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        // At 540 × 360 pixels, the screen takes the middle third, x from -540 to 540, while the
        // window reaches from -1620 to 1620.
        using var window = new Window(host, "test", (3 * Width, Height));
        RectNode page;
        host.Screen.Children =
        [
            page = new RectNode
            {
                Anchor = Anchor.Fill, IsBackground = true, ClipsContent = true,
                Children =
                [
                    new ColourRect(0x0000FF),
                    new PlainRect(0x00FF00) { Size = new(200, 300), RepeatDistance = 1080 },
                    new PlainRect(0xFFFFFF) { Size = new(200), Offset = new(-1300, 600) },
                ],
            },
            new PlainRect(0xFF0000) { Size = new(1500, 100), Offset = new(0, -600) },
        ];
        var sky = ColourAt(900, 0);
        // The post is 200 wide and repeats every 1080 units, so a copy covers x from 980 to 1180,
        // beyond the screen. The sky is read at 900, between two posts.
        var post = ColourAt(1080, 0);
        var cloud = ColourAt(-1300, 600);
        Assert.True(sky is { R: < 30, G: < 30, B: > 180 }, $"sky {sky}");
        Assert.True(post is { R: < 30, G: > 180, B: < 30 }, $"post {post}");
        Assert.True(cloud is { R: > 180, G: > 180, B: > 180 }, $"cloud {cloud}");
        // The bar would reach x = 750 but isn't a background, so it has to end with the screen at
        // 540: 500 shows the bar and 600 the page behind it.
        var bar = ColourAt(500, -600);
        var besideScreen = ColourAt(600, -600);
        Assert.True(bar is { R: 255, B: 0 }, $"bar {bar}");
        Assert.True(besideScreen is { R: < 30, B: > 180 }, $"beside the screen {besideScreen}");

        // A background that is scaled down isn't extended beyond the screen.
        page.Scale = new(0.5f);
        // At half size the page covers x from -270 to 270, so 200 still lies on it, beside the
        // post that has shrunk to a half-width of 50.
        var onScreen = ColourAt(200, 0);
        besideScreen = ColourAt(900, 0);
        Assert.True(onScreen is { B: 255 }, $"on the screen {onScreen}");
        Assert.True(besideScreen is { B: < 200 }, $"beside the screen {besideScreen}");

        (byte R, byte G, byte B) ColourAt(float x, float y)
        {
            window.RunFrame(1 / 60f);
            // A row has 3 * Width pixels here and its middle is at 1.5 * Width. For example, x =
            // 900 falls on column 270 + 150 = 420.
            int pixel = ((int)(Height / 2f - y * Width / 1080) * 3 * Width + (int)(1.5f * Width + x * Width / 1080)) * 4;
            byte[] pixels = window.Capture().Pixels;
            return (pixels[pixel], pixels[pixel + 1], pixels[pixel + 2]);
        }
    }

    /// <summary>Otherwise, tests that open windows at the same time would crash the whole run.</summary>
    [Fact]
    public void SecondWindowIsRefused()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        // The first window must still be open at this point, as its using declaration closes it
        // only at the end of the test.
        Assert.Throws<InvalidOperationException>(() => new Window(host, "test", (Width, Height)));
    }

    [Fact]
    public void PagesSlideAcrossTheWholeWindow()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (3 * Width, Height));
        var pages = host.Screen.Add(new PageView { Anchor = Anchor.Fill, Pages = [CreatePage(0xFF0000), CreatePage(0x0000FF)], FillsWindow = true });
        Assert.Equal("red red red", ColoursFromLeftToRight());
        // Only starts the slide; the frames that follow carry it out.
        pages.PageIndex = 1;
        while (pages.ScrollPosition < 0.4f) window.RunFrame(1 / 60f);
        // The loop ends at the first position of at least 0.4. The upper limit makes sure that the
        // page slides instead of jumping to its end.
        Assert.InRange(pages.ScrollPosition, 0.4f, 0.6f);
        // About halfway, the border between the pages is near the middle of the window, so only
        // the outer two samples have a certain colour.
        Assert.Matches("^red .* blue$", ColoursFromLeftToRight());
        for (int i = 0; i < 30; i++) window.RunFrame(1 / 60f);
        Assert.Equal("blue blue blue", ColoursFromLeftToRight());

        static RectNode CreatePage(Colour colour) => new() { IsBackground = true, ClipsContent = true, Children = [new ColourRect(colour)] };

        string ColoursFromLeftToRight()
        {
            // A very short frame, so that looking at the pages hardly moves them on.
            window.RunFrame(1 / 600f);
            byte[] pixels = window.Capture().Pixels;
            // Samples the middle row at columns 18, 270 and 522 of 540: near the left edge, in the
            // middle and near the right edge. The outer two lie beside the screen.
            return string.Join(' ', ((float[])[0.1f, 1.5f, 2.9f]).Select(x =>
                pixels[(Height / 2 * 3 * Width + (int)(x * Width)) * 4] > 128 ? "red" : "blue"));
        }
    }

    [Fact]
    public void ScrollViewFadesOnlyTheEdgesThatHideContent()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        ScrollView list;
        host.Screen.Children =
        [
            list = new ScrollView
            {
                Size = new(400, 1000), FadeLength = 200,
                Content = new RectNode { Size = new(0, 3000), Children = [new PlainRect(0xFFFFFF) { Anchor = Anchor.Fill }] },
            },
        ];
        // The list reaches from y = 500 to -500. At its start nothing is hidden above, so 480 is
        // fully bright. At the bottom, -400 is 100 units inside the fade of 200 and thus half
        // bright, and -510 is outside.
        Assert.Equal("255 255 half none", BrightnessAt(480, 0, -400, -510));
        // The content is 3000 high and the list 1000, so 2000 is the very end. Now the upper edge
        // fades and the lower one doesn't.
        list.ScrollTo(new(0, 2000));
        Assert.Equal("none half 255 255", BrightnessAt(510, 400, 0, -480));
        // Something else covers the lowest 300 units of the list.
        list.CoveredInsets = (0, 300);
        // The visible part now ends at -500 + 300 = -200. So -210 is dark, -100 lies halfway in
        // the fade and 10 just beyond it. The fade is back because content is hidden there again.
        Assert.Equal("none half 255", BrightnessAt(-210, -100, 10));

        string BrightnessAt(params float[] heights) => string.Join(' ', heights.Select(RedAt).Select(static red =>
            red switch { < 40 => "none", > 90 and < 165 => "half", _ => $"{red}" }));

        int RedAt(float y)
        {
            window.RunFrame(1 / 60f);
            return window.Capture().Pixels[((int)(Height / 2f - y * Width / 1080) * Width + Width / 2) * 4];
        }
    }

    /// <summary>The shadow falls on ground far below the object that casts it.</summary>
    [Fact]
    public void ShadowFromHighAboveHasTheSameSizeInSimplifiedDrawing()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        window.Drawer.SimplifiesMotion = true;
        host.Screen.Children = [new PlainRect(0xFFFFFF) { Anchor = Anchor.Fill }];
        // Looks straight down from a height of 12, with the ball halfway between the camera and
        // the ground.
        host.World.Add(new Node { Position = new(0, 12, 0), Angles = new(90, 0, 0), Components = [new Camera { Order = 1 }] });
        host.World.Add(new Node { Components = [new ShadowPlane(new(8, 16))] });
        host.World.Add(new Node { Position = new(0, 6, 0), Components = [new Model(red)] });

        int simplified = CountShadowPixels(inFullQuality: false);
        int full = CountShadowPixels(inFullQuality: true);
        // The upper limit is 16200 pixels, a quarter of the window. Together the limits rule out a
        // missing shadow and a plane that is dark all over, either of which could make the two
        // counts agree.
        Assert.InRange(simplified, 500, Width * Height / 4);
        Assert.InRange(full, simplified * 0.8, simplified * 1.2);

        int CountShadowPixels(bool inFullQuality)
        {
            window.RunFrame(1 / 60f);
            byte[] pixels = window.Capture(inFullQuality).Pixels;
            // White has a green part of 255, so lower values mark the shadow. The ball counts too,
            // as red has little green, but it does so in both captures.
            return Enumerable.Range(0, pixels.Length / 4).Count(i => pixels[i * 4 + 1] < 200);
        }
    }

    /// <summary>Garbage in each frame of a level would soon stop the game for a collection.</summary>
    [Fact]
    public void CamerasWithFewAndManyModelsTakeTurnsWithoutGarbage()
    {
        const int many = 200, frames = 10;
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        window.Drawer.SimplifiesMotion = true;
        // The first node alone is on layer 1 and the other 200 are on layer 2.
        var nodes = Enumerable.Range(0, many + 1).Select(i => new Node { Layer = i == 0 ? 1 : 2, Components = [new Model(red)] }).ToArray();
        foreach (var node in nodes) host.World.Add(node);
        for (int layer = 1; layer <= 2; layer++)
            host.World.Add(new Node { Position = new(0, 0, -5), Components = [new Camera { Order = layer, Layers = 1u << layer }] });
        // The first run may allocate what is kept for later frames; only the second is measured.
        RunFrames();
        long before = GC.GetAllocatedBytesForCurrentThread();
        RunFrames();
        // Allows 1 MiB for ten frames, counted on this thread only.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);

        void RunFrames()
        {
            for (int i = 0; i < frames; i++)
            {
                // Alternates between heights of 0 and 0.1, so that the models have moved in each
                // frame and can't be left as they were drawn.
                foreach (var node in nodes) node.Position = new(0, i % 2 * 0.1f, 0);
                window.RunFrame(1 / 60f);
            }
        }
    }

    [Fact]
    public void EveryClickCountsOnceEvenDuringALongFrame()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        int clicks = 0;
        host.Screen.Add(new Button { Tapped = () => clicks++, Size = new(400), Offset = new(200, 500) });
        // Starts at 1, because a time of 0 would mean now. Clicks are 0.1 s apart, whereas the
        // second delivery of a click follows after 0.2 ms.
        for (ulong i = 1; i <= 10; i++)
        {
            // Some desktops deliver a very short click twice.
            foreach (ulong time in (ulong[])[i * 100_000_000, i * 100_000_000 + 200_000])
            {
                Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, time);
                Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, time);
            }
            // Press and release have both arrived before this frame, so a click must count even
            // though no frame has seen the button held down.
            window.RunFrame(0.1f);
        }
        window.RunFrame(0.1f);
        Assert.Equal(10, clicks);
    }

    [Fact]
    public void SoundPausesUntilTheWindowIsFocusedOrClicked()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        List<bool> focus = [];
        // Minimizing takes the focus away and a click gives it back, just as the events for losing
        // and gaining focus do. The order makes the state change with each step after the first.
        foreach (var next in (SDL_EventType[])[SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED, SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED,
            SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN])
        {
            // Send fills in the button part of SDL_Event also for window events. This works
            // because the type lies at the same place in all parts of the union.
            Send(next);
            window.RunFrame(0.1f);
            // Sound must be paused exactly while the focus is missing, in the same frame that
            // handles the event.
            Assert.Equal(host.Input.HasWindowFocus, !host.Audio.IsPaused);
            focus.Add(host.Input.HasWindowFocus);
        }
        Assert.Equal([false, true, false, true], focus);
    }

    /// <summary>The system also reports the first finger as a mouse, which must not count twice.</summary>
    [Fact]
    public unsafe void EveryFingerOnATouchScreenIsReportedOnce()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 71, 0.25f);
        Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 93, 0.75f);
        // SDL marks mouse events that it makes from touches with SDL_TOUCH_MOUSEID. This one must
        // not appear as a third touch.
        var mouse = new SDL_Event
        {
            button = { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, which = SDL_TOUCH_MOUSEID, button = (byte)SDLButton.SDL_BUTTON_LEFT },
        };
        SDL_PushEvent(&mouse);
        var touches = NextTouches();
        // SDL gives x as a part of the window width: (0.25 - 0.5) * 1080 = -270. The fingers are
        // numbered from 0 in the order of touching, whatever ids SDL uses.
        Assert.Equal([(0, true, -270), (1, true, 270)], touches);
        Touch(SDL_EventType.SDL_EVENT_FINGER_UP, 71, 0.25f);
        Touch(SDL_EventType.SDL_EVENT_FINGER_MOTION, 93, 0.5f);
        // This frame takes in the release and its touches aren't checked. The next one must list
        // only the second finger, which keeps its number 1.
        NextTouches();
        touches = NextTouches();
        Assert.Equal([(1, true, 0)], touches);
        Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 105, 0.25f);
        touches = NextTouches();
        // The new finger takes number 0, which the lifted one has left free, instead of 2.
        Assert.Equal([0, 1], touches.Select(static touch => touch.Finger).Order());

        List<(int Finger, bool IsFinger, int X)> NextTouches()
        {
            window.RunFrame(0.1f);
            return [.. host.Input.Touches.Select(static touch => (touch.Finger, touch.IsFinger, (int)MathF.Round(touch.Position.X)))];
        }

        static void Touch(SDL_EventType type, int finger, float x)
        {
            var sent = new SDL_Event { tfinger = { type = type, touchID = (SDL_TouchID)1, fingerID = (SDL_FingerID)finger, x = x, y = 0.5f } };
            SDL_PushEvent(&sent);
        }
    }

    /// <summary>SDL reports ten pixels on a touchpad as a whole notch of a wheel.</summary>
    [Fact]
    public unsafe void TouchpadScrollsLessThanAWheelWithTheSameDelta()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        // The content is far higher than the 2160 units of the screen, so the steps below don't
        // run into its end.
        var list = host.Screen.Add(new ScrollView { Anchor = Anchor.Fill, Content = new RectNode { Size = new(0, 9000) } });
        ulong time = 0;
        window.RunFrame(1 / 60f);
        float notch = DistanceAfter(-1);
        // Eight steps of 1/8 must add up to one whole notch, within a unit: such even parts count
        // as a precise wheel.
        Assert.Equal(notch, DistanceAfter([.. Enumerable.Repeat(-1 / 8f, 8)]), 1f);
        // The second step could also come from a precise wheel.
        Assert.Equal(notch / 5, DistanceAfter(-0.13f, -0.5f, -0.37f), 1f);
        // A touchpad gesture must not slow down the wheel that is turned after it.
        Assert.Equal(notch, DistanceAfter(-1), 1f);

        float DistanceAfter(params float[] steps)
        {
            float start = list.Scroll.Y;
            // A pause of one second separates the gestures, while the steps within one are only 10
            // ms apart.
            time += 1_000_000_000;
            foreach (float step in steps)
            {
                time += 10_000_000;
                var sent = new SDL_Event
                {
                    wheel = { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, timestamp = time, y = step, mouse_x = Width / 2, mouse_y = Height / 2 },
                };
                SDL_PushEvent(&sent);
            }
            // Half a second of frames lets the scrolling finish before the distance is read.
            for (int i = 0; i < 30; i++) window.RunFrame(1 / 60f);
            return list.Scroll.Y - start;
        }
    }

    [Fact]
    public unsafe void HoldingEscapeGoesBackOnlyOnce()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        int steps = 0;
        host.Input.BackRequested += () => steps++;
        // No release is sent between the key events, so only the repeat flag tells a new press
        // from a held key. Two of the four aren't repeats.
        foreach (bool isRepeat in (bool[])[false, true, true, false])
        {
            var sent = new SDL_Event { key = { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_ESCAPE, repeat = isRepeat } };
            SDL_PushEvent(&sent);
            window.RunFrame(0.1f);
        }
        Assert.Equal(2, steps);
    }

    /// <param name="time">The time of the event in nanoseconds; 0 means now.</param>
    static unsafe void Send(SDL_EventType type, ulong time = 0)
    {
        // This point is 40 pixels right of the middle and 90 above it, at (240, 540) in screen
        // units. It must stay inside the button of EveryClickCountsOnceEvenDuringALongFrame, which
        // covers x from 0 to 400 and y from 300 to 700.
        var sent = new SDL_Event
        {
            button = { type = type, timestamp = time, button = (byte)SDLButton.SDL_BUTTON_LEFT, x = Width / 2 + 40, y = Height / 2 - 90 },
        };
        SDL_PushEvent(&sent);
    }

    [Fact]
    public void IdleGameFreesPicturesOfInactiveNodesButKeepsCoveredOnes()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        int[] drawn = [0, 0];
        Image inactive, covered;
        host.Screen.Children = [inactive = new Image(CreateLargeSprite(0)), covered = new Image(CreateLargeSprite(1))];
        RunFrames();
        // The second time comes too soon to free anything. Otherwise, background work that allocates much would cause it in every frame.
        for (int i = 0; i < 2; i++)
        {
            inactive.Active = false;
            covered.IsCovered = true;
            RunFrames();
            // Allocates 20 MiB; GC.KeepAlive prevents the unused array from being optimized away.
            GC.KeepAlive(new byte[20 << 20]);
            window.Drawer.TidyUp(host.Audio);
            inactive.Active = true;
            covered.IsCovered = false;
            RunFrames();
            // The same numbers hold for both rounds. In the first, the inactive picture is freed
            // and drawn again, which makes 2; in the second, nothing is freed. The covered picture
            // is never drawn twice.
            Assert.Equal([2, 1], drawn);
        }

        void RunFrames()
        {
            for (int i = 0; i < 900; i++) window.RunFrame(1 / 60f);
        }

        // 12,000 units are 2000 pixels in this window, so one picture takes 16,000,000 bytes.
        Sprite CreateLargeSprite(int number) => new("large", new(12_000), _ =>
        {
            drawn[number]++;
            return new(2000, 2000, new byte[2000 * 2000 * 4]);
        });
    }

    /// <summary>Otherwise a view that opens later would appear with neither the picture nor its sketch.</summary>
    [Fact]
    public void IdleGameKeepsASketchUntilItsPictureIsDrawn()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        using var drawing = new ManualResetEventSlim();
        var slow = new Sprite("slow", new(4000), scale =>
        {
            const float sketchScale = 0.1f;
            // A sketch is returned at once, while a picture at a larger scale blocks its thread
            // until the test sets the event.
            if (scale > sketchScale) drawing.Wait();
            return new(1, 1, [255, 255, 255, 255]);
        }) { IsSlowToDraw = true };
        var image = new Image(slow);
        host.Screen.Children = [image, new Image(new Sprite("large", new(4000), static _ => new(2200, 2200, new byte[2200 * 2200 * 4])))];
        // Drawing happens in the background, so frames run until the sketch has arrived, for at
        // most 20 s. HasPicture is already true then, although the real picture is still blocked.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            RunFrames(1);
            return slow.HasPicture;
        }, 20_000));
        image.Active = false;
        RunFrames(900);
        GC.KeepAlive(new byte[20 << 20]);
        window.Drawer.TidyUp(host.Audio);
        image.Active = true;
        RunFrames(2);
        // The event isn't set yet, so white in the middle can only come from the sketch that was
        // kept.
        Assert.Equal(255, window.Capture(inFullQuality: false).Pixels[(Height / 2 * Width + Width / 2) * 4]);
        // Lets the blocked drawing go on, so that no background thread is left waiting.
        drawing.Set();

        void RunFrames(int frames)
        {
            for (int i = 0; i < frames; i++) window.RunFrame(1 / 60f);
        }
    }

    [Fact]
    public void PicturesLookTheSameAfterTheAtlasIsCompacted()
    {
        const int count = 50;
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        // Nine of these pictures fill a page of the sprite atlas.
        Image[] images = [.. Enumerable.Range(0, count).Select(static i => new Image(Striped(i)) { Offset = new(0, i < count / 2 ? 900 : -900) })];
        host.Screen.Children = images;
        RunFrames(10);
        // Only images 7 and 47 stay active, one in the upper half and one in the lower. The others
        // leave large gaps in the atlas, which gives TidyUp a reason to compact it.
        for (int i = 0; i < count; i++) images[i].Active = i % 40 == 7;
        RunFrames(900);
        byte[] before = window.Capture(inFullQuality: false).Pixels;
        GC.KeepAlive(new byte[20 << 20]);
        window.Drawer.TidyUp(host.Audio);
        RunFrames(2);
        // Both remaining pictures must be found at their new places, without a wrong or shifted
        // pixel.
        Assert.True(before.AsSpan().SequenceEqual(window.Capture(inFullQuality: false).Pixels));

        // The red part depends on i, so a picture that is mixed up with another shows in the
        // comparison although they share a name.
        static Sprite Striped(int i) => Sprite.Painted("striped", new(1800), p =>
            new Colour(i / (float)count, MathF.Sin(p.X / 90) / 2 + 0.5f, p.Y / 1800 + 0.5f));

        void RunFrames(int frames)
        {
            for (int i = 0; i < frames; i++) window.RunFrame(1 / 60f);
        }
    }

    /// <summary>The last picture belongs to a part that is still inactive when the view opens.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ViewAppearsWhenItsLastPictureIsDrawnOrHasFailed(bool canBeDrawn)
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        using var drawing = new ManualResetEventSlim();
        int clicks = 0;
        var late = new Sprite("late", new(400), _ =>
        {
            drawing.Wait();
            return canBeDrawn ? new(1, 1, [255, 255, 255, 255]) : throw new InvalidOperationException();
        }) { IsSlowToDraw = true };
        // It belongs to an inactive image that doesn't preload, so the view must not wait for it.
        // HasPicture is checked at the end.
        var neverNeeded = new Sprite("never needed", new(400), static _ => throw new InvalidOperationException()) { IsSlowToDraw = true };
        host.Screen.Children = [new PlainRect(0x2020E0) { Anchor = Anchor.Fill }, new Button { Tapped = () => clicks++, Size = new(400) }];
        var moving = new PlainRect(0xE02020) { Size = new(400), Offset = new(0, 600) };
        var parent = host.Screen.Add(new RectNode { Anchor = Anchor.Fill });
        var view = parent.Add(new RectNode
        {
            Anchor = Anchor.Fill,
            Children = [new Image(late) { Active = false, PreloadsWhileInactive = true }, new Image(neverNeeded) { Active = false }, moving],
        });
        moving.FadeTo(0.5f, 1000);
        host.PendingViews.Add(view);

        RunFrames(1000);
        Assert.True(host.PendingViews.AnyWaiting);
        // 0x20 is the red part of the blue background: nothing of the view may be visible yet, not
        // even the rectangle that needs no picture.
        Assert.Equal(0x20, RedAboveButton());
        // The fade has to stand still while the view waits, or the player would miss its
        // beginning.
        Assert.InRange(moving.Alpha, 0.9999f, 1);
        host.Input.Press(Vector2.Zero);
        host.Input.Release();
        RunFrames(2);
        // The button lies behind the view and is visible, but taps must have no effect while a
        // view is pending.
        Assert.Equal(0, clicks);

        // Nobody waits for a view that is out of sight.
        parent.Alpha = 0;
        RunFrames(2);
        Assert.False(host.PendingViews.AnyWaiting);
        // Back in sight, the view has to wait again, as its picture still isn't drawn.
        parent.Alpha = 1;
        RunFrames(2);
        Assert.True(host.PendingViews.AnyWaiting);

        drawing.Set();
        // Without a picture the view must appear too: a drawing that throws ends the wait just as
        // one that succeeds.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            RunFrames(1);
            return !host.PendingViews.AnyWaiting;
        }, 20_000));
        RunFrames(2);
        // 0xE0 is the red part of the moving rectangle, so the view is now visible.
        Assert.Equal(0xE0, RedAboveButton());
        Assert.False(neverNeeded.HasPicture);

        void RunFrames(int count)
        {
            for (int i = 0; i < count; i++) window.RunFrame(1 / 60f);
        }

        int RedAboveButton()
        {
            var picture = window.Capture(inFullQuality: false);
            return picture.Pixels[((int)(Height / 2f - 600 * Width / 1080f) * Width + Width / 2) * 4];
        }
    }

    [Fact]
    public void RoutineGoesOnWhenThePicturesForItsNextStepAreDrawn()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        using var drawing = new ManualResetEventSlim();
        var late = new Sprite("late", new(400), _ =>
        {
            drawing.Wait();
            return new(1, 1, [255, 255, 255, 255]);
        }) { IsSlowToDraw = true };
        var view = host.Screen.Add(new RectNode { Anchor = Anchor.Fill });
        var routine = view.Run(Open());
        for (int i = 0; i < 100; i++) window.RunFrame(1 / 60f);
        // The picture is still blocked, so the routine must be held at its first step after 100
        // frames.
        Assert.False(routine.HasEnded);
        drawing.Set();
        Assert.True(SpinWait.SpinUntil(() =>
        {
            window.RunFrame(1 / 60f);
            return routine.HasEnded;
        }, 20_000));
        Assert.True(late.HasPicture);
        // The image handed to Draw served only to get the picture drawn and must not stay in the
        // view.
        Assert.Empty(view.Children);

        IEnumerator<Wait> Open()
        {
            yield return host.PendingViews.Draw(view, [new Image(late)]);
        }
    }

    [Fact]
    public void SpriteTooBigForItsTextureIsDrawnOnlyOnce()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        int drawn = 0;
        // 50,000 units are about 8333 pixels here. Getting a picture of another size than asked
        // for must not lead to a new drawing in each of the 30 frames.
        host.Screen.Add(new Image(new Sprite("counted", new(50_000, 10), _ =>
        {
            drawn++;
            return new(1, 1, [255, 255, 255, 255]);
        })));
        for (int i = 0; i < 30; i++) window.RunFrame(1 / 60f);
        Assert.Equal(1, drawn);
    }

    /// <summary>This happens when the window has just been made smaller.</summary>
    [Fact]
    public void CopyingAnAreaOutsideTheWindowDoesNotEndTheGame()
    {
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        // The area begins at twice the height of the window, so no part of it can be copied. Where
        // copying isn't supported, only the frames run.
        WindowCopier.CreateIfSupported()?.CopyPart(new(0, 2 * Height, Width, 2 * Height));
        for (int i = 0; i < 3; i++) window.RunFrame(1 / 60f);
    }

    [Fact]
    public void ErrorSaysThatADisplayIsNeededWhenThereIsNone()
    {
        using var host = new Host(new());
        // Some desktops choose a driver with an environment variable, which a normal hint wouldn't replace.
        SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "none"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        try
        {
            Assert.Contains("needs a display", Assert.Throws<StartException>(() => new Window(host, "test")).Message);
        }
        finally
        {
            // The hint holds for the whole process, so leaving it set would keep later tests from
            // opening a window.
            SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        }
    }

    /// <summary>A rectangle of one colour that ends where the screen does, unlike <see cref="ColourRect"/>.</summary>
    sealed class PlainRect(Colour colour) : RectNode
    {
        protected internal override void OnDraw(Painter painter) => painter.Fill(Area, colour);
    }
}
