using Raylib_cs;

namespace Tumbletray.Engine;

/// <summary>
/// Tells a game what mouse and keyboard do. The mouse is the first finger; while the right Alt key is down a second
/// one moves opposite to it, as if the screen were pinched.
/// </summary>
sealed class WindowInput
{
    const KeyboardKey SecondFinger = KeyboardKey.RightAlt;

    static readonly (KeyboardKey Raylib, Key Ours)[] keys =
    [
        (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right),
        (KeyboardKey.Home, Key.Home), (KeyboardKey.End, Key.End), (KeyboardKey.Backspace, Key.Backspace), (KeyboardKey.Delete, Key.Delete),
        (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter), (KeyboardKey.Escape, Key.Escape),
        (KeyboardKey.A, Key.A), (KeyboardKey.C, Key.C), (KeyboardKey.V, Key.V), (KeyboardKey.X, Key.X),
    ];

    readonly Input input;
    Vector2 last;
    bool hadFocus = true, secondDown;

    public WindowInput(Input input)
    {
        this.input = input;
        (input.ReadClipboard, input.WriteClipboard) = (Raylib.GetClipboardText_, Raylib.SetClipboardText);
    }

    public void Pass(in ScreenFit fit)
    {
        bool hasFocus = Raylib.IsWindowFocused();
        if (hasFocus != hadFocus) input.SetWindowFocus(hadFocus = hasFocus);

        var mouse = fit.ToScreen(MousePixel());
        if (mouse != last)
        {
            last = mouse;
            input.Move(mouse);
            if (secondDown) input.Move(-mouse, finger: 1);
        }
        if (Raylib.IsMouseButtonPressed(MouseButton.Left))
        {
            input.Press(mouse);
            if (secondDown = Raylib.IsKeyDown(SecondFinger)) input.Press(-mouse, finger: 1);
        }
        if (Raylib.IsMouseButtonReleased(MouseButton.Left))
        {
            input.Release();
            if (secondDown) input.Release(finger: 1);
            secondDown = false;
        }
        if (Raylib.GetMouseWheelMove() is var notches and not 0) input.Wheel(mouse, notches);

        bool shift = Raylib.IsKeyDown(KeyboardKey.LeftShift) || Raylib.IsKeyDown(KeyboardKey.RightShift),
            control = Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl);
        foreach (var (raylib, ours) in keys)
            if (Raylib.IsKeyPressed(raylib) || Raylib.IsKeyPressedRepeat(raylib)) input.PressKey(ours, shift, control);
        for (int character; (character = Raylib.GetCharPressed()) != 0;) input.Type(char.ConvertFromUtf32(character));
    }

    /// <summary>The window library counts from the top and, on some screens, in units of several pixels.</summary>
    static Vector2 MousePixel()
    {
        var point = Raylib.GetMousePosition();
        float density = Raylib.GetRenderWidth() / MathF.Max(Raylib.GetScreenWidth(), 1);
        return new(point.X * density, Raylib.GetRenderHeight() - point.Y * density);
    }
}
