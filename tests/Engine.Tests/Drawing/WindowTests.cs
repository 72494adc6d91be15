using SDL;
using static SDL.SDL3;

namespace Tumbletray.Engine.Tests;

/// <summary>Only one window can be open, and the machine's sound comes with it.</summary>
[Collection(nameof(Window))]
public class WindowTests
{
    const int Width = 180, Height = 360;

    static readonly ClayModel red = ClayMesher.Bake(Clay.Ball(0.9f, 0xE02020)), green = ClayMesher.Bake(Clay.Ball(0.9f, 0x20C020));

    [Fact]
    public void ShowsInterfaceAndModelsInTheirOrderAndEveryChange()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        host.Screen.Children =
        [
            new Plain(0x2020E0) { Anchor = Anchor.Fill },
            // Sticks out of its clipping parent to the right.
            new RectNode { Size = new(200), Offset = new(0, 800), Clips = true, Children = [new Plain(0xFFFFFF) { Size = new(200), Offset = new(100, 0) }] },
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

        // Where nothing moves, a better picture takes the place of the first.
        for (int i = 0; i < 20; i++) window.Frame(1 / 60f);
        Look(carefully: false);
        Assert.Equal("green", At(0, 0));
        Assert.Equal("blue", At(400, 0));

        Picture picture;

        void Look(bool carefully)
        {
            window.Frame(1 / 60f);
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

    /// <summary>The ground lies deeper than all that casts shadows.</summary>
    [Fact]
    public void AShadowFromHighAboveHasTheSameShapeWithoutAGraphicsCard()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        window.Drawer.MovesRoughly = true;
        host.Screen.Children = [new Plain(0xFFFFFF) { Anchor = Anchor.Fill }];
        host.World.Add(new Node { Position = new(0, 12, 0), Angles = new(90, 0, 0), Components = [new Camera { Order = 1 }] });
        host.World.Add(new Node { Components = [new ShadowPlane(new(8, 16))] });
        host.World.Add(new Node { Position = new(0, 6, 0), Components = [new Model(red)] });

        int rough = Dark(carefully: false);
        Assert.InRange(rough, 500, Width * Height / 4);
        Assert.InRange(Dark(carefully: true), rough * 0.8, rough * 1.2);

        int Dark(bool carefully)
        {
            window.Frame(1 / 60f);
            byte[] pixels = window.Capture(carefully).Pixels;
            return Enumerable.Range(0, pixels.Length / 4).Count(i => pixels[i * 4 + 1] < 200);
        }
    }

    [Fact]
    public void EveryClickArrivesHoweverShortItIsAndHoweverLongAFrameTakes()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        int clicks = 0;
        host.Screen.Add(new Button { Clicked = () => clicks++, Size = new(400), Offset = new(200, 500) });
        for (ulong i = 1; i <= 10; i++)
        {
            // Some desktops hand a very short click on twice.
            foreach (ulong time in (ulong[])[i * 100_000_000, i * 100_000_000 + 200_000])
            {
                Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, time);
                Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, time);
            }
            window.Frame(0.1f);
        }
        window.Frame(0.1f);
        Assert.Equal(10, clicks);
    }

    [Fact]
    public void APlayerIsAwayUntilTheWindowIsFocusedOrClicked()
    {
        VirtualScreen.StartIfNeeded();
        using var host = new Host(new());
        using var window = new Window(host, "test", (Width, Height));
        List<bool> seen = [];
        foreach (var next in (SDL_EventType[])[SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED, SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED,
            SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN])
        {
            Send(next);
            window.Frame(0.1f);
            Assert.Equal(host.Input.HasWindowFocus, !host.Audio.Paused);
            seen.Add(host.Input.HasWindowFocus);
        }
        Assert.Equal([false, true, false, true], seen);
    }

    /// <param name="time">In nanoseconds; now by default.</param>
    static unsafe void Send(SDL_EventType type, ulong time = 0)
    {
        var happened = new SDL_Event { button = { type = type, timestamp = time, button = (byte)SDLButton.SDL_BUTTON_LEFT, x = Width / 2 + 40, y = Height / 2 - 90 } };
        SDL_PushEvent(&happened);
    }

    [Fact]
    public void ASpriteTooBigForItsTextureIsDrawnOnlyOnce()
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
        for (int i = 0; i < 30; i++) window.Frame(1 / 60f);
        Assert.Equal(1, drawn);
    }

    [Fact]
    public void WithoutADisplayThePlayerLearnsWhyNothingOpens()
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
