using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL_TouchDeviceType;
using static SDL.SDL3;

namespace Tumbletray.Engine;

/// <summary>
/// Passes mouse, touch and keyboard events to the game. The mouse is finger 0. If the mouse button is pressed while the right Alt key is
/// held down, a second finger mirrors the mouse on the other side of the centre, to test pinching.
/// </summary>
sealed unsafe class WindowInput
{
    /// <summary>
    /// The time, in nanoseconds, in which a second press at the same place is ignored. No player clicks so fast, but some desktops report a
    /// very short click twice, and worn buttons bounce.
    /// </summary>
    const ulong BounceNanoseconds = 50_000_000;

    readonly Input input;
    readonly SDL_Window* window;

    /// <summary>The system's IDs of the fingers on a touch screen, by the finger's number in the game. Null marks a free number.</summary>
    readonly List<SDL_FingerID?> fingerIds = [];

    SDL_MouseButtonEvent lastPress;

    /// <summary>The time of the last event of a wheel or touchpad, in nanoseconds.</summary>
    ulong lastWheelTime;
    bool isWindowFocused = true, isSecondFingerDown, isTouchpadScrolling;
    ITextTarget? focusedField;
    SDL_Rect reportedCaret;
    ScreenFit fit;

    public WindowInput(Input input, SDL_Window* window)
    {
        this.input = input;
        this.window = window;
        input.ReadClipboard = () => SDL_GetClipboardText() ?? "";
        input.WriteClipboard = text => SDL_SetClipboardText(text);
        input.WritePicture = ClipboardPicture.Copy;
        input.LeaveFullScreen = () => SDL_SetWindowFullscreen(this.window, false);
    }

    /// <summary>Whether the player wants the window to close.</summary>
    public bool ShouldClose { get; private set; }

    /// <summary>Whether the system has lost the window's content, for example because another window covered it.</summary>
    public bool NeedsRedraw { get; private set; }

    /// <summary>Whether a loudspeaker or a headset was removed, or the sound server has ended.</summary>
    public bool HasLostSoundDevice { get; private set; }

    /// <summary>Passes on all events since the last call, in order.</summary>
    public void PassEvents(in ScreenFit fit)
    {
        this.fit = fit;
        NeedsRedraw = false;
        HasLostSoundDevice = false;
        SDL_Event next;
        while (SDL_PollEvent(&next)) PassEvent(next);
    }

    void PassEvent(in SDL_Event next)
    {
        switch (next.Type)
        {
            case SDL_EVENT_QUIT when input.KeepsWindowOpen?.Invoke() == true:
                // The game now asks the player whether to leave. In a minimised window nobody would see that.
                if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
                SDL_RaiseWindow(window);
                break;
            case SDL_EVENT_QUIT: ShouldClose = true; break;
            case SDL_EVENT_WINDOW_EXPOSED: NeedsRedraw = true; break;
            case SDL_EVENT_AUDIO_DEVICE_REMOVED when !next.adevice.recording: HasLostSoundDevice = true; break;
            case SDL_EVENT_WINDOW_FOCUS_LOST or SDL_EVENT_WINDOW_MINIMIZED: SetWindowFocus(isFocused: false); break;
            case SDL_EVENT_WINDOW_FOCUS_GAINED: SetWindowFocus(isFocused: true); break;

            // For programs without touch support the system also reports the first finger as a mouse.
            case SDL_EVENT_MOUSE_MOTION when next.motion.which == SDL_TOUCH_MOUSEID:
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP when next.button.which == SDL_TOUCH_MOUSEID: break;
            // A finger on a touchpad already moves the mouse.
            case >= SDL_EVENT_FINGER_DOWN and <= SDL_EVENT_FINGER_CANCELED when SDL_GetTouchDeviceType(next.tfinger.touchID)
                is SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE or SDL_TOUCH_DEVICE_INDIRECT_RELATIVE: break;
            case SDL_EVENT_FINGER_DOWN:
                SetWindowFocus(isFocused: true);
                input.Press(ToScreen(next.tfinger), FingerOf(next.tfinger.fingerID, isNew: true), isFinger: true);
                break;
            case SDL_EVENT_FINGER_MOTION when FingerOf(next.tfinger.fingerID) is >= 0 and var finger: input.Move(ToScreen(next.tfinger), finger); break;
            case SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED when FingerOf(next.tfinger.fingerID) is >= 0 and var finger:
                fingerIds[finger] = null;
                input.Release(finger);
                break;

            case SDL_EVENT_MOUSE_MOTION:
                var mouse = ToScreen(next.motion.x, next.motion.y);
                input.Move(mouse);
                if (isSecondFingerDown) input.Move(-mouse, finger: 1);
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN when next.button.Button == SDLButton.SDL_BUTTON_LEFT && !IsBounce(next.button):
                lastPress = next.button;
                // Some desktops never give a window the focus, but a player who clicks is there.
                SetWindowFocus(isFocused: true);
                var click = ToScreen(next.button.x, next.button.y);
                input.Press(click);
                isSecondFingerDown = (SDL_GetModState() & SDL_Keymod.SDL_KMOD_RALT) != 0;
                if (isSecondFingerDown) input.Press(-click, finger: 1);
                break;
            case SDL_EVENT_MOUSE_BUTTON_UP when next.button.Button == SDLButton.SDL_BUTTON_LEFT:
                input.Release();
                if (isSecondFingerDown) input.Release(finger: 1);
                isSecondFingerDown = false;
                break;
            case SDL_EVENT_MOUSE_WHEEL: input.ScrollWheel(ToScreen(next.wheel.mouse_x, next.wheel.mouse_y), NotchesOf(next.wheel)); break;

            case SDL_EVENT_KEY_DOWN when next.key.key == SDL_Keycode.SDLK_F11
                || next.key.key == SDL_Keycode.SDLK_RETURN && (next.key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0:
                if (!next.key.repeat) SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);
                break;
            // While Esc is held down, its repeats must not close one view after another, or give up a level.
            case SDL_EVENT_KEY_DOWN when next.key.key == SDL_Keycode.SDLK_ESCAPE && next.key.repeat: break;
            case SDL_EVENT_KEY_DOWN when KeyOf(next.key.key) is { } key:
                bool shift = (next.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
                // On a Mac, the Command key replaces Ctrl. SDL calls it GUI.
                bool control = (next.key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
                input.PressKey(key, shift, control);
                break;
            case SDL_EVENT_TEXT_INPUT: input.Type(next.text.GetText() ?? ""); break;
            case SDL_EVENT_TEXT_EDITING: input.Compose(next.edit.GetText() ?? "", next.edit.start); break;
        }
    }

    bool IsBounce(in SDL_MouseButtonEvent press) =>
        press.timestamp - lastPress.timestamp < BounceNanoseconds && (press.x, press.y) == (lastPress.x, lastPress.y);

    /// <summary>
    /// Returns the movement of a wheel or touchpad in notches. The system has already reversed it if the player prefers that.
    /// </summary>
    Vector2 NotchesOf(in SDL_MouseWheelEvent wheel)
    {
        const ulong touchpadPause = 200_000_000;
        // SDL reports every 10 to 15 pixels on a touchpad as a notch, but a notch of a real wheel scrolls much farther than that.
        const float touchpadFactor = 0.2f;
        var notches = new Vector2(wheel.x, wheel.y);
        // SDL doesn't say which of the two it is. Wheels always move by a multiple of 1/120 notch, touchpads only by chance.
        var wheelUnits = notches * 120;
        bool isWheelStep = Vector2.Distance(wheelUnits, Vector2.Round(wheelUnits)) < 0.001f;
        isTouchpadScrolling = !isWheelStep || isTouchpadScrolling && wheel.timestamp - lastWheelTime < touchpadPause;
        lastWheelTime = wheel.timestamp;
        return isTouchpadScrolling ? notches * touchpadFactor : notches;
    }

    void SetWindowFocus(bool isFocused)
    {
        if (isFocused == isWindowFocused) return;
        isWindowFocused = isFocused;
        input.SetWindowFocus(isFocused);
    }

    static Key? KeyOf(SDL_Keycode key) => key switch
    {
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_ESCAPE => Key.Escape,
        SDL_Keycode.SDLK_A => Key.A,
        SDL_Keycode.SDLK_C => Key.C,
        SDL_Keycode.SDLK_V => Key.V,
        SDL_Keycode.SDLK_X => Key.X,
        _ => null,
    };

    /// <summary>Returns the number of a finger, or -1 if it is unknown. A new finger gets the first free number.</summary>
    int FingerOf(SDL_FingerID id, bool isNew = false)
    {
        int finger = fingerIds.IndexOf(id);
        if (finger >= 0 || !isNew) return finger;
        finger = fingerIds.IndexOf(null);
        if (finger < 0)
        {
            finger = fingerIds.Count;
            fingerIds.Add(null);
        }
        fingerIds[finger] = id;
        return finger;
    }

    /// <summary>The system reports touches as fractions of the window's size.</summary>
    Vector2 ToScreen(in SDL_TouchFingerEvent finger)
    {
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        return ToScreen(finger.x * width, finger.y * height);
    }

    /// <summary>The system counts from the top and, on some displays, in units of several pixels.</summary>
    Vector2 ToScreen(float x, float y)
    {
        float density = SDL_GetWindowPixelDensity(window);
        return fit.ToScreen(new(x * density, fit.WindowHeight - y * density));
    }

    // Text input

    /// <summary>Tells the system's input method whether a text field has the focus, and where to show its suggestions.</summary>
    public void UpdateTextInput()
    {
        if (input.Focus != focusedField)
        {
            if (focusedField is not null) SDL_StopTextInput(window);
            focusedField = input.Focus;
            if (focusedField is not null) SDL_StartTextInput(window);
        }
        if (focusedField is null) return;
        var area = focusedField.Caret;
        float density = SDL_GetWindowPixelDensity(window);
        Vector2 low = fit.ToPixel(area.Min) / density, high = fit.ToPixel(area.Max) / density;
        var caret = new SDL_Rect
        {
            x = (int)low.X, y = (int)(fit.WindowHeight / density - high.Y),
            w = Math.Max((int)(high.X - low.X), 1), h = (int)(high.Y - low.Y),
        };
        if (caret.Equals(reportedCaret)) return;
        reportedCaret = caret;
        SDL_SetTextInputArea(window, &caret, cursor: 0);
    }
}
