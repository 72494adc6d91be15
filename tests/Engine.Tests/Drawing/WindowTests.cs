using System.Threading;
using SDL;
using static SDL.SDL3;

namespace Tumbletray.Engine.Tests;

/// <summary>These tests run one after another, because only one window can be open and it uses the machine's sound card.</summary>
[Collection(nameof(Window))]
public class WindowTests
{
    const int Width = 180, Height = 360;

    static readonly ClayModel red = ClayMesher.Bake(Clay.Ball(0.9f, 0xE02020)), green = ClayMesher.Bake(Clay.Ball(0.9f, 0x20C020));

    [Fact]
    public void InterfaceAndModelsAreDrawnInOrderAndRedrawnWhenTheyChange()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        host.Screen.Children =
        [
            new Plain(0x2020E0) { Anchor = Anchor.Fill },
            // The white rectangle sticks out of its clipping parent on the right.
            new RectNode { Size = new(200), Offset = new(0, 800), ClipsContent = true, Children = [new Plain(0xFFFFFF) { Size = new(200), Offset = new(100, 0) }] },
            new Plain(0x000000) { Order = 2, Size = new(200), Offset = new(0, -700) },
        ];
        host.World.Add(new Node { Position = new(0, 0, -5), Components = [new Camera { Order = 1 }] });
        var upper = host.World.Add(new Node()).Add(new Model(red));
        host.World.Add(new Node { Position = new(0, -700 / RectNode.UnitsPerWorld, 0), Components = [new Model(green)] });

        Look(carefully: false);
        Assert.Equal("red", At(0, 0));
        Assert.Equal("white", At(50, 800));
        Assert.Equal("blue", At(150, 800));
        Assert.Equal("black", At(0, -700));
        Assert.Equal("green", At(150, -700));

        upper.Shape = green;
        Look(carefully: false);
        Assert.Equal("green", At(0, 0));

        // Once nothing moves any more, a better picture replaces the quickly drawn one.
        for (int i = 0; i < 20; i++) window.RunFrame(1 / 60f);
        Look(carefully: false);
        Assert.Equal("green", At(0, 0));
        Assert.Equal("blue", At(400, 0));

        // A covered model isn't drawn, even though its camera lies in front of the interface.
        upper.Node.IsCovered = true;
        Look(carefully: false);
        Assert.Equal("blue", At(0, 0));

        Picture picture;

        void Look(bool carefully)
        {
            window.RunFrame(1 / 60f);
            picture = window.Capture(carefully);
        }

        string At(float x, float y)
        {
            int pixel = ((int)(Height / 2f - y * Width / 1080) * Width + (int)(Width / 2f + x * Width / 1080)) * 4;
            var (r, g, b) = (picture.Pixels[pixel] > 110, picture.Pixels[pixel + 1] > 110, picture.Pixels[pixel + 2] > 110);
            return (r, g, b) switch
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
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (2 * Width, Height));
        RectNode moving, hidden, lower, upper, clipping;
        host.Screen.Children =
        [
            new Plain(0x2020E0) { Anchor = Anchor.Fill },
            moving = new Plain(0xFFFFFF) { Size = new(120), Offset = new(-400, 900) },
            hidden = new Plain(0xE0E020) { Size = new(300, 200), Offset = new(300, 700), Alpha = 0.5f },
            lower = new Plain(0x000000) { Order = 2, Size = new(200), Offset = new(0, -700) },
            upper = new Plain(0x20E0E0) { Order = 3, Size = new(200), Offset = new(90, -640), Angles = new(0, 0, 20) },
            clipping = new RectNode
            {
                Size = new(200), Offset = new(-300, -300), ClipsContent = true, Children = [new Plain(0xFFFFFF) { Size = new(200), Offset = new(100, 0) }],
            },
        ];
        host.World.Add(new Node { Position = new(0, 0, -5), Components = [new Camera { Order = 1 }] });
        var thing = host.World.Add(new Node { Components = [new Model(red)] });
        var other = host.World.Add(new Node { Position = new(1, 1, 0), Components = [new Model(green)] });
        var page = new ColourRect(0x805020) { Order = 9 };
        Check("beginning");

        moving.Offset = new(-380.4f, 871.7f);
        Check("a little move");
        moving.Offset = new(350, -900);
        moving.Angles = new(0, 0, 33);
        clipping.Offset += new Vector2(0, 600);
        Check("far moves");
        hidden.Active = false;
        Check("gone");
        hidden.Active = true;
        lower.Alpha = 0.3f;
        host.Screen.Add(new Plain(0xFF00FF) { Order = 0, Size = new(60), Offset = new(-200, 200) });
        Check("back, and something new");
        (lower.Order, upper.Order) = (5, 2);
        Check("another order");
        thing.Position = new(-1, -2, 0);
        Check("a thing has moved");
        thing.Active = other.Active = false;
        Check("no things");
        other.Active = true;
        host.Screen.Add(page);
        Check("a page over it");
        page.Active = false;
        moving.Offset = new(0, 0);
        Check("no page");
        // A background that fills the whole window, at rest and while it slides in from the side.
        var land = host.Screen.Add(new RectNode
        {
            Anchor = Anchor.Fill, IsBackground = true, ClipsContent = true, Order = 0,
            Children = [new ColourRect(0x40A0A0), new Plain(0xFFFFFF) { Size = new(90), Offset = new(0, -200), RepeatDistance = 300 }],
        });
        Check("a land");
        land.Offset = new(700, 0);
        Check("a land that comes or goes");
        int windows;
        var frame = SDL_GetWindows(&windows)[0];
        SDL_SetWindowSize(frame, Width, Height + 40);
        SDL_SyncWindow(frame);
        Check("another size");
        moving.Offset = new(0, 300);
        Check("a move in it");

        void Check(string what)
        {
            // Long enough for everything that has moved to be redrawn in full quality.
            for (int i = 0; i < 40; i++) window.RunFrame(1 / 60f);
            byte[] partly = window.Capture(inFullQuality: false).Pixels;
            var cover = host.Screen.Add(new Plain(0x30A060) { Anchor = Anchor.Fill, Order = 10 });
            Assert.False(partly.AsSpan().SequenceEqual(window.Capture(inFullQuality: false).Pixels));
            cover.Destroy();
            Assert.True(partly.AsSpan().SequenceEqual(window.Capture(inFullQuality: false).Pixels), what);
        }
    }

    [Fact]
    public void OnlyBackgroundsExtendBeyondTheScreenInAWideWindow()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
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
                    new Plain(0x00FF00) { Size = new(200, 300), RepeatDistance = 1080 },
                    new Plain(0xFFFFFF) { Size = new(200), Offset = new(-1300, 600) },
                ],
            },
            new Plain(0xFF0000) { Size = new(1500, 100), Offset = new(0, -600) },
        ];
        var (sky, post, cloud) = (At(900, 0), At(1080, 0), At(-1300, 600));
        Assert.True(sky is { R: < 30, G: < 30, B: > 180 }, $"sky {sky}");
        Assert.True(post is { R: < 30, G: > 180, B: < 30 }, $"post {post}");
        Assert.True(cloud is { R: > 180, G: > 180, B: > 180 }, $"cloud {cloud}");
        Assert.True(At(500, -600) is { R: 255, B: 0 } && At(600, -600) is { R: < 30, B: > 180 });

        // A background that is scaled down isn't extended beyond the screen.
        page.Scale = new(0.5f);
        Assert.True(At(200, 0) is { B: 255 } && At(900, 0) is { B: < 200 });

        (byte R, byte G, byte B) At(float x, float y)
        {
            window.RunFrame(1 / 60f);
            int pixel = ((int)(Height / 2f - y * Width / 1080) * 3 * Width + (int)(1.5f * Width + x * Width / 1080)) * 4;
            byte[] pixels = window.Capture().Pixels;
            return (pixels[pixel], pixels[pixel + 1], pixels[pixel + 2]);
        }
    }

    [Fact]
    public void PagesSlideAcrossTheWholeWindow()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (3 * Width, Height));
        var pages = host.Screen.Add(new PageView { Anchor = Anchor.Fill, Pages = [Place(0xFF0000), Place(0x0000FF)], FillsWindow = true });
        Assert.Equal("red red red", See());
        pages.Page = 1;
        while (pages.ScrollPosition < 0.4f) window.RunFrame(1 / 60f);
        Assert.InRange(pages.ScrollPosition, 0.4f, 0.6f);
        Assert.Matches("^red .* blue$", See());
        for (int i = 0; i < 30; i++) window.RunFrame(1 / 60f);
        Assert.Equal("blue blue blue", See());

        static RectNode Place(Colour colour) => new() { IsBackground = true, ClipsContent = true, Children = [new ColourRect(colour)] };

        string See()
        {
            window.RunFrame(1 / 600f);
            byte[] pixels = window.Capture().Pixels;
            return string.Join(' ', ((float[])[0.1f, 1.5f, 2.9f]).Select(at =>
                pixels[(Height / 2 * 3 * Width + (int)(at * Width)) * 4] > 128 ? "red" : "blue"));
        }
    }

    [Fact]
    public void ScrollViewFadesOnlyTheEdgesThatHideContent()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        ScrollView list;
        host.Screen.Children =
        [
            list = new ScrollView
            {
                Size = new(400, 1000), Softness = 200,
                Content = new RectNode { Size = new(0, 3000), Children = [new Plain(0xFFFFFF) { Anchor = Anchor.Fill }] },
            },
        ];
        Assert.Equal("255 255 half none", See(480, 0, -400, -510));
        list.ScrollTo(new(0, 2000));
        Assert.Equal("none half 255 255", See(510, 400, 0, -480));
        // Something else covers the lowest 300 units of the list.
        list.HiddenEnds = (0, 300);
        Assert.Equal("none half 255", See(-210, -100, 10));

        string See(params float[] places) => string.Join(' ', places.Select(At).Select(static seen =>
            seen switch { < 40 => "none", > 90 and < 165 => "half", _ => $"{seen}" }));

        int At(float y)
        {
            window.RunFrame(1 / 60f);
            return window.Capture().Pixels[((int)(Height / 2f - y * Width / 1080) * Width + Width / 2) * 4];
        }
    }

    /// <summary>The shadow falls on ground far below the object that casts it.</summary>
    [Fact]
    public void ShadowFromHighAboveHasTheSameSizeInSimplifiedDrawing()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        window.Drawer.SimplifiesMotion = true;
        host.Screen.Children = [new Plain(0xFFFFFF) { Anchor = Anchor.Fill }];
        host.World.Add(new Node { Position = new(0, 12, 0), Angles = new(90, 0, 0), Components = [new Camera { Order = 1 }] });
        host.World.Add(new Node { Components = [new ShadowPlane(new(8, 16))] });
        host.World.Add(new Node { Position = new(0, 6, 0), Components = [new Model(red)] });

        int rough = Dark(carefully: false);
        Assert.InRange(rough, 500, Width * Height / 4);
        Assert.InRange(Dark(carefully: true), rough * 0.8, rough * 1.2);

        int Dark(bool carefully)
        {
            window.RunFrame(1 / 60f);
            byte[] pixels = window.Capture(carefully).Pixels;
            return Enumerable.Range(0, pixels.Length / 4).Count(i => pixels[i * 4 + 1] < 200);
        }
    }

    [Fact]
    public void EveryClickCountsOnceEvenDuringALongFrame()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        int clicks = 0;
        host.Screen.Add(new Button { Clicked = () => clicks++, Size = new(400), Offset = new(200, 500) });
        for (ulong i = 1; i <= 10; i++)
        {
            // Some desktops deliver a very short click twice.
            foreach (ulong time in (ulong[])[i * 100_000_000, i * 100_000_000 + 200_000])
            {
                Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, time);
                Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, time);
            }
            window.RunFrame(0.1f);
        }
        window.RunFrame(0.1f);
        Assert.Equal(10, clicks);
    }

    [Fact]
    public void SoundPausesUntilTheWindowIsFocusedOrClicked()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        List<bool> seen = [];
        foreach (var next in (SDL_EventType[])[SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED, SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED,
            SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN])
        {
            Send(next);
            window.RunFrame(0.1f);
            Assert.Equal(host.Input.HasWindowFocus, !host.Audio.IsPaused);
            seen.Add(host.Input.HasWindowFocus);
        }
        Assert.Equal([false, true, false, true], seen);
    }

    /// <summary>The system also reports the first finger as a mouse, which must not count twice.</summary>
    [Fact]
    public unsafe void EveryFingerOnATouchScreenIsReportedOnce()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 71, 0.25f);
        Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 93, 0.75f);
        var mouse = new SDL_Event
        {
            button = { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, which = SDL_TOUCH_MOUSEID, button = (byte)SDLButton.SDL_BUTTON_LEFT },
        };
        SDL_PushEvent(&mouse);
        Assert.Equal([(0, true, -270), (1, true, 270)], Seen());
        Touch(SDL_EventType.SDL_EVENT_FINGER_UP, 71, 0.25f);
        Touch(SDL_EventType.SDL_EVENT_FINGER_MOTION, 93, 0.5f);
        Seen();
        Assert.Equal([(1, true, 0)], Seen());
        Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 105, 0.25f);
        Assert.Equal([0, 1], Seen().Select(static finger => finger.Finger).Order());

        List<(int Finger, bool IsFinger, int X)> Seen()
        {
            window.RunFrame(0.1f);
            return [.. host.Input.Touches.Select(static touch => (touch.Finger, touch.IsFinger, (int)MathF.Round(touch.Position.X)))];
        }

        static void Touch(SDL_EventType type, int finger, float x)
        {
            var happened = new SDL_Event { tfinger = { type = type, touchID = (SDL_TouchID)1, fingerID = (SDL_FingerID)finger, x = x, y = 0.5f } };
            SDL_PushEvent(&happened);
        }
    }

    /// <param name="time">The time of the event in nanoseconds; 0 means now.</param>
    static unsafe void Send(SDL_EventType type, ulong time = 0)
    {
        var happened = new SDL_Event
        {
            button = { type = type, timestamp = time, button = (byte)SDLButton.SDL_BUTTON_LEFT, x = Width / 2 + 40, y = Height / 2 - 90 },
        };
        SDL_PushEvent(&happened);
    }

    [Fact]
    public void IdleGameFreesPicturesOfInactiveNodesButKeepsCoveredOnes()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        int[] drawn = [0, 0];
        Image gone, behind;
        host.Screen.Children = [gone = new Image(Large(0)), behind = new Image(Large(1))];
        Frames();
        gone.Active = false;
        behind.IsCovered = true;
        Frames();
        GC.KeepAlive(new byte[20 << 20]);
        window.Drawer.TidyUp();
        gone.Active = true;
        behind.IsCovered = false;
        Frames();
        Assert.Equal([2, 1], drawn);

        void Frames()
        {
            for (int i = 0; i < 900; i++) window.RunFrame(1 / 60f);
        }

        Sprite Large(int number) => new("large", new(12_000), _ =>
        {
            drawn[number]++;
            return new(2000, 2000, new byte[2000 * 2000 * 4]);
        });
    }

    [Fact]
    public void PicturesLookTheSameAfterTheAtlasIsCompacted()
    {
        const int many = 50;
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        // Nine of these pictures fill a page of the sprite atlas.
        Image[] all = [.. Enumerable.Range(0, many).Select(static i => new Image(Striped(i)) { Offset = new(0, i < many / 2 ? 900 : -900) })];
        host.Screen.Children = all;
        Frames(10);
        for (int i = 0; i < many; i++) all[i].Active = i % 40 == 7;
        Frames(900);
        byte[] before = window.Capture(inFullQuality: false).Pixels;
        GC.KeepAlive(new byte[20 << 20]);
        window.Drawer.TidyUp();
        Frames(2);
        Assert.True(before.AsSpan().SequenceEqual(window.Capture(inFullQuality: false).Pixels));

        static Sprite Striped(int i) => Sprite.Painted("striped", new(1800), p =>
            new Colour(i / (float)many, MathF.Sin(p.X / 90) / 2 + 0.5f, p.Y / 1800 + 0.5f));

        void Frames(int count)
        {
            for (int i = 0; i < count; i++) window.RunFrame(1 / 60f);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ViewAppearsWhenAllItsPicturesAreReadyOrAfterATimeout(bool comes)
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        using var drawing = new ManualResetEventSlim();
        int clicks = 0;
        var white = new Sprite("slow", new(400), _ =>
        {
            drawing.Wait();
            return new(1, 1, [255, 255, 255, 255]);
        }) { IsSlow = true };
        host.Screen.Children = [new Plain(0x2020E0) { Anchor = Anchor.Fill }, new Button { Clicked = () => clicks++, Size = new(400) }];
        var moving = new Plain(0xE02020) { Size = new(400), Offset = new(0, 600) };
        var view = host.Screen.Add(new RectNode { Anchor = Anchor.Fill, Children = [new RectNode { Alpha = 0, Children = [new Image(white)] }, moving] });
        moving.FadeTo(0.5f, 1000);
        host.PendingViews.Add(view);

        Pass(1);
        Assert.True(host.PendingViews.Any);
        Assert.Equal(0x20, Red());
        Assert.InRange(moving.Alpha, 0.9999f, 1);
        host.Input.Press(Vector2.Zero);
        host.Input.Release();
        Pass(0.1f);
        Assert.Equal(0, clicks);

        if (comes) drawing.Set();
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Pass(comes ? 0.001f : 0.1f);
            return !host.PendingViews.Any;
        }, 20_000));
        Pass(0.1f);
        Assert.Equal(0xE0, Red());
        Assert.Equal(comes, host.Clock.RealNow < 4);
        drawing.Set();

        void Pass(float seconds)
        {
            for (int i = 0; i < 10; i++) window.RunFrame(seconds / 10);
        }

        int Red()
        {
            var picture = window.Capture(inFullQuality: false);
            return picture.Pixels[((int)(Height / 2f - 600 * Width / 1080f) * Width + Width / 2) * 4];
        }
    }

    [Fact]
    public void SpriteTooBigForItsTextureIsDrawnOnlyOnce()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        int drawn = 0;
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
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        WindowCopier.CreateIfSupported()?.CopyPart(new(0, 2 * Height, Width, 2 * Height));
        for (int i = 0; i < 3; i++) window.RunFrame(1 / 60f);
    }

    [Fact]
    public void ErrorSaysThatADisplayIsNeededWhenThereIsNone()
    {
        using var host = new Host(new());
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "none"u8);
        try
        {
            Assert.Contains("needs a display", Assert.Throws<StartException>(() => new Window(host, "test")).Message);
        }
        finally
        {
            SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        }
    }

    sealed class Plain(Colour colour) : RectNode
    {
        protected internal override void OnDraw(Painter painter) => painter.Fill(Area, colour);
    }
}
