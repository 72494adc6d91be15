using System.Collections.Concurrent;

namespace Tumbletray.Engine;

/// <summary>
/// Touches, mouse wheel and keys. The window or a test can report events at any time. They are handled in order at the start of the next
/// frame, so that even a quick tap between two frames counts. The interface handles touches first. A touch that it doesn't catch has no
/// <see cref="Touch.Target"/>; objects in the world find it in <see cref="Touches"/>.
/// </summary>
public sealed class Input(RectNode screen)
{
    /// <summary>The distance, in interface units, from which a movement counts as a drag.</summary>
    const float DragDistance = 12;

    const float DoubleTapSeconds = 0.25f, DoubleTapDistance = 25;

    readonly ConcurrentQueue<(Action Handle, int? ReleasedFinger)> events = new();
    readonly List<Touch> touches = [];
    readonly List<RectNode> hits = [];
    readonly HitTester hitTester = new(screen);

    /// <summary>
    /// The last tap of finger 0, to recognise a double tap; null after a drag or a double tap. Other fingers only make single taps.
    /// </summary>
    (Vector2 Position, double Time, IPressable? Pressed)? lastTap;
    ITextTarget? focus;

    /// <summary>All touches of this frame, including those that have just ended.</summary>
    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>Whether the game's window is active. False while the player uses another window or has minimised this one.</summary>
    public bool HasWindowFocus { get; private set; } = true;

    /// <summary>The text in the clipboard. The window connects it with the system's clipboard.</summary>
    public string Clipboard
    {
        get => ReadClipboard?.Invoke() ?? field;
        set
        {
            field = value;
            WriteClipboard?.Invoke(value);
        }
    } = "";

    internal Func<string>? ReadClipboard { get; set; }

    internal Action<string>? WriteClipboard { get; set; }

    /// <summary>Copies a picture to the clipboard, given as the contents of a PNG file.</summary>
    public void CopyPicture(byte[] png) => WritePicture?.Invoke(png);

    internal Action<byte[]>? WritePicture { get; set; }

    public event Action<bool>? WindowFocusChanged;

    /// <summary>
    /// Called when the player closes the window. If it returns true, the window stays open, for example to show a warning first.
    /// </summary>
    public Func<bool>? KeepsWindowOpen { get; set; }

    /// <summary>The time of the player's last input, measured by <see cref="Clock.RealNow"/>.</summary>
    public double LastInputTime { get; private set; }

    /// <summary>Called when Escape is pressed while no text field has the focus. The player wants to leave the open view.</summary>
    public event Action? BackRequested;

    /// <summary>
    /// Leaves full-screen mode; does nothing in a normal window. For handlers of <see cref="BackRequested"/>, when no view is open that
    /// could be closed.
    /// </summary>
    public Action? LeaveFullScreen { get; set; }

    /// <summary>The text field that gets typed text; null removes the focus.</summary>
    public ITextTarget? Focus
    {
        get => focus;
        set
        {
            if (focus == value) return;
            var old = focus;
            focus = value;
            if (old is not null) Guarded.Run("input", old.OnFocusLost);
        }
    }

    // Events from the window or a test

    /// <param name="isFinger">Whether this is a finger on a touch screen, not the mouse.</param>
    public void Press(Vector2 position, int finger = 0, bool isFinger = false) => Enqueue(() => BeginTouch(finger, position, isFinger));

    public void Move(Vector2 position, int finger = 0) => Enqueue(() => MoveTouch(finger, position));

    public void Release(int finger = 0) => Enqueue(() => EndTouch(finger, TouchPhase.Ended), finger);

    /// <param name="notches">
    /// The movement in notches of a mouse wheel, positive to the right and up. Touchpads and precise wheels report many small fractions.
    /// </param>
    public void ScrollWheel(Vector2 position, Vector2 notches) => Enqueue(() =>
    {
        HitTest(position, hits);
        hits.FirstOrDefault()?.AncestorOrSelf<IScrollable>()?.OnWheel(notches);
    });

    public void Type(string text) => Enqueue(() => focus?.OnTyped(text));

    public void Compose(string text, int caret) => Enqueue(() => focus?.OnComposing(text, Math.Clamp(caret, 0, text.Length)));

    public void PressKey(Key key, bool shift = false, bool control = false) => Enqueue(() =>
    {
        if (focus is not null) focus.OnKey(key, shift, control);
        else if (key == Key.Escape) BackRequested?.Invoke();
    });

    public void SetWindowFocus(bool hasFocus) => Enqueue(() =>
    {
        if (HasWindowFocus == hasFocus) return;
        HasWindowFocus = hasFocus;
        if (!hasFocus)
            for (int i = touches.Count - 1; i >= 0; i--) EndTouch(touches[i].Finger, TouchPhase.Cancelled);
        WindowFocusChanged?.Invoke(hasFocus);
    });

    void Enqueue(Action action, int? releasedFinger = null) => events.Enqueue((action, releasedFinger));

    internal void Update()
    {
        touches.RemoveAll(static touch => touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled);
        foreach (var touch in touches)
        {
            touch.Phase = TouchPhase.Still;
            touch.Delta = Vector2.Zero;
        }
        // Events that arrive from now on wait for the next frame.
        for (int count = events.Count; count > 0 && events.TryPeek(out var next); count--)
        {
            // Code that reads the touches has to see a quick tap begin before it ends, so the end waits for the next frame.
            if (next.ReleasedFinger is { } finger && FindTouch(finger) is { Phase: TouchPhase.Began }) return;
            events.TryDequeue(out _);
            LastInputTime = Host.Current.Clock.RealNow;
            Guarded.Run("input", next.Handle);
        }
    }

    // Touches

    Touch? FindTouch(int finger)
    {
        foreach (var touch in touches)
            if (touch.Finger == finger && touch.Phase is not (TouchPhase.Ended or TouchPhase.Cancelled)) return touch;
        return null;
    }

    void BeginTouch(int finger, Vector2 position, bool isFinger)
    {
        if (FindTouch(finger) is not null) return;
        HitTest(position, hits);
        // A view that makes way for this touch is hidden, so the touch hits something else.
        while (Host.Current.PendingViews.TryHideByTouch(hits.FirstOrDefault())) HitTest(position, hits);
        var touch = new Touch(finger, position, isFinger) { Phase = TouchPhase.Began, Target = hits.FirstOrDefault() };
        touches.Add(touch);
        if (focus is Node field && !IsWithin(touch.Target, field)) Focus = null;
        if (touch.Target?.AncestorOrSelf<IDraggable>() is { } draggable && draggable.TryStopGliding()) return;
        touch.Pressed = touch.Target?.AncestorOrSelf<IPressable>();
        if (finger == 0 && lastTap is { } last && Host.Current.Clock.RealNow - last.Time < DoubleTapSeconds
            && Vector2.Distance(last.Position, position) < DoubleTapDistance)
        {
            touch.IsSecondTap = true;
            // The second tap is meant for the control that got the first. If another one is there by now, the tap hits nothing.
            if (last.Pressed != touch.Pressed)
            {
                // Without a target, the tap would be left to objects in the world.
                touch.Target = screen;
                touch.Pressed = null;
            }
        }
        touch.Pressed?.OnPress(touch);
    }

    void MoveTouch(int finger, Vector2 position)
    {
        if (FindTouch(finger) is not { } touch || touch.Position == position) return;
        touch.Delta += position - touch.Position;
        touch.Position = position;
        if (touch.Phase == TouchPhase.Still) touch.Phase = TouchPhase.Moved;
        if (touch.IsDrag)
        {
            touch.Dragged?.OnDrag(touch);
            return;
        }
        if (Vector2.Distance(touch.Start, position) < DragDistance) return;
        touch.IsDrag = true;
        for (Node? node = touch.Target; node is not null && touch.Dragged is null; node = node.Parent)
            if (node.Get<IDraggable>() is { } draggable && draggable.OnDragStart(touch)) touch.Dragged = draggable;
        if (touch.Dragged is not null) EndPress(touch, isTap: false);
    }

    void EndTouch(int finger, TouchPhase phase)
    {
        if (FindTouch(finger) is not { } touch) return;
        touch.Phase = phase;
        if (finger == 0) lastTap = touch.IsDrag || touch.IsSecondTap ? null : (touch.Position, Host.Current.Clock.RealNow, touch.Pressed);
        bool isTap = false;
        if (phase == TouchPhase.Ended && touch.Pressed is not null)
        {
            HitTest(touch.Position, hits);
            isTap = hits.Count > 0 && hits[0].AncestorOrSelf<IPressable>() == touch.Pressed;
        }
        EndPress(touch, isTap);
        touch.Dragged?.OnDragEnd(touch);
        touch.Dragged = null;
    }

    static void EndPress(Touch touch, bool isTap)
    {
        var pressed = touch.Pressed;
        touch.Pressed = null;
        pressed?.OnRelease(touch, isTap);
    }

    static bool IsWithin(Node? node, Node ancestor)
    {
        while (node is not null && node != ancestor) node = node.Parent;
        return node is not null;
    }

    /// <inheritdoc cref="HitTester.Find"/>
    public void HitTest(Vector2 point, List<RectNode> results) => hitTester.Find(point, results);
}
