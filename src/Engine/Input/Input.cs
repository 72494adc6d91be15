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

    const float DoubleClickSeconds = 0.25f, DoubleClickReach = 25;

    readonly ConcurrentQueue<(Action Happen, int? Lifted)> events = new();
    readonly List<Touch> touches = [];
    readonly List<RectNode> hits = [];
    (Vector2 Place, double Time, IPressable? Pressed)? click;
    ITyped? focus;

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
    public Func<bool>? HoldsWindow { get; set; }

    /// <summary>The time of the player's last input, measured by <see cref="Clock.RealNow"/>.</summary>
    public double LastUsed { get; private set; }

    /// <summary>Called when Escape is pressed while no text field has the focus. The player wants to leave the open view.</summary>
    public event Action? Back;

    /// <summary>
    /// Leaves full-screen mode; does nothing in a normal window. For handlers of <see cref="Back"/>, when no view is open that could be
    /// closed.
    /// </summary>
    public Action? LeaveFullScreen { get; set; }

    /// <summary>The text field that gets typed text; null removes the focus.</summary>
    public ITyped? Focus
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
    public void Press(Vector2 position, int finger = 0, bool isFinger = false) => Then(() => Began(finger, position, isFinger));

    public void Move(Vector2 position, int finger = 0) => Then(() => Moved(finger, position));

    public void Release(int finger = 0) => Then(() => Ended(finger, TouchPhase.Ended), finger);

    public void Wheel(Vector2 position, float notches) => Then(() =>
    {
        Hit(position, hits);
        (hits.Count > 0 ? hits[0].GetAbove<IScrollable>() : null)?.OnWheel(notches);
    });

    public void Type(string text) => Then(() => focus?.OnTyped(text));

    public void Compose(string text, int caret) => Then(() => focus?.OnComposing(text, Math.Clamp(caret, 0, text.Length)));

    public void PressKey(Key key, bool shift = false, bool control = false) => Then(() =>
    {
        if (focus is not null) focus.OnKey(key, shift, control);
        else if (key == Key.Escape) Back?.Invoke();
    });

    public void SetWindowFocus(bool hasFocus) => Then(() =>
    {
        if (HasWindowFocus == hasFocus) return;
        HasWindowFocus = hasFocus;
        if (!hasFocus)
            for (int i = touches.Count - 1; i >= 0; i--) Ended(touches[i].Finger, TouchPhase.Cancelled);
        WindowFocusChanged?.Invoke(hasFocus);
    });

    void Then(Action happen, int? lifted = null) => events.Enqueue((happen, lifted));

    internal void Update()
    {
        touches.RemoveAll(static touch => touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled);
        foreach (var touch in touches) (touch.Phase, touch.Delta) = (TouchPhase.Still, Vector2.Zero);
        for (int count = events.Count; count > 0 && events.TryPeek(out var next); count--)
        {
            // Code that reads the touches has to see a quick tap begin before it ends, so the end waits for the next frame.
            if (next.Lifted is { } finger && Find(finger) is { Phase: TouchPhase.Began }) return;
            events.TryDequeue(out _);
            LastUsed = Host.Current.Clock.RealNow;
            Guarded.Run("input", next.Happen);
        }
    }

    // Touches

    Touch? Find(int finger)
    {
        foreach (var touch in touches)
            if (touch.Finger == finger && touch.Phase is not (TouchPhase.Ended or TouchPhase.Cancelled)) return touch;
        return null;
    }

    void Began(int finger, Vector2 position, bool isFinger)
    {
        if (Find(finger) is not null) return;
        do Hit(position, hits);
        while (Host.Current.Arrivals.HasMadeWay(hits.FirstOrDefault()));
        var touch = new Touch(finger, position, isFinger) { Phase = TouchPhase.Began, Target = hits.Count > 0 ? hits[0] : null };
        touches.Add(touch);
        if (focus is Node typed && !IsWithin(touch.Target, typed)) Focus = null;
        if (touch.Target?.GetAbove<IDraggable>() is { } moving && moving.Hold()) return;
        touch.Pressed = touch.Target?.GetAbove<IPressable>();
        touch.IsSecondClick = finger == 0 && click is { } last && Host.Current.Clock.RealNow - last.Time < DoubleClickSeconds
            && Vector2.Distance(last.Place, position) < DoubleClickReach;
        // The second click is meant for the control that got the first. If another one is there by now, the click hits nothing.
        if (touch.IsSecondClick && click!.Value.Pressed != touch.Pressed) (touch.Target, touch.Pressed) = (screen, null);
        touch.Pressed?.OnPress(touch);
    }

    void Moved(int finger, Vector2 position)
    {
        if (Find(finger) is not { } touch || touch.Position == position) return;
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
        if (touch.Dragged is not null) LetGo(touch, isClick: false);
    }

    void Ended(int finger, TouchPhase phase)
    {
        if (Find(finger) is not { } touch) return;
        touch.Phase = phase;
        if (finger == 0) click = touch.IsDrag || touch.IsSecondClick ? null : (touch.Position, Host.Current.Clock.RealNow, touch.Pressed);
        bool inside = false;
        if (phase == TouchPhase.Ended && touch.Pressed is not null)
        {
            Hit(touch.Position, hits);
            inside = hits.Count > 0 && hits[0].GetAbove<IPressable>() == touch.Pressed;
        }
        LetGo(touch, inside);
        touch.Dragged?.OnDragEnd(touch);
        touch.Dragged = null;
    }

    static void LetGo(Touch touch, bool isClick)
    {
        var pressed = touch.Pressed;
        touch.Pressed = null;
        pressed?.OnRelease(touch, isClick);
    }

    static bool IsWithin(Node? node, Node above)
    {
        while (node is not null && node != above) node = node.Parent;
        return node is not null;
    }

    // Hit tests

    readonly List<(int Order, int Index, RectNode Node)> found = [];

    /// <summary>Finds all touchable rectangles under a screen point, nearest first.</summary>
    public void Hit(Vector2 point, List<RectNode> into)
    {
        into.Clear();
        found.Clear();
        int index = 0;
        Visit(screen, point, 0, ref index);
        found.Sort(static (a, b) => a.Order != b.Order ? b.Order.CompareTo(a.Order) : b.Index.CompareTo(a.Index));
        foreach (var (_, _, node) in found) into.Add(node);
    }

    void Visit(Node node, Vector2 point, int order, ref int index)
    {
        if (!node.IsLive) return;
        if (node is RectNode rect)
        {
            if (rect.TouchThrough || rect.Scale is { X: 0 } or { Y: 0 }) return;
            order = rect.Order ?? order;
            bool isHeld = rect.IsExpected && Host.Current.Arrivals.Holds(rect) || rect.IsDeaf;
            if (isHeld || rect.Touchable || rect.Clips)
            {
                // A rectangle as wide as the screen also covers the rest of a wider window.
                var near = rect.Width >= screen.Width ? Vector2.Clamp(point, screen.Area.Min + Vector2.One, screen.Area.Max - Vector2.One) : point;
                bool inside = rect.Area.Contains(rect.FromScreen(near));
                if (isHeld)
                {
                    // A view that is still invisible, or has just opened by itself, absorbs touches: neither its children nor anything
                    // behind it gets them.
                    if (inside) found.Add((order, index++, rect));
                    return;
                }
                if (rect.Touchable && inside) found.Add((order, index++, rect));
                if (rect.Clips && !inside) return;
            }
        }
        var children = node.Children;
        for (int i = 0; i < children.Count; i++) Visit(children[i], point, order, ref index);
    }
}
