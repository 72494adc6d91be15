using System.Collections.Concurrent;

namespace Tumbletray.Engine;

/// <summary>
/// Fingers, wheel and keys. The window or a test tells what happened at any time; it is dealt with at the start of the
/// next frame, in order, so that a quick tap between two frames counts too. The interface comes first: what it doesn't
/// catch (<see cref="Touch.Target"/> is null) is for the world, whose parts read <see cref="Touches"/>.
/// </summary>
public sealed class Input(RectNode screen)
{
    /// <summary>Moving further than this, in interface units, makes a drag.</summary>
    const float DragDistance = 12;

    const float DoubleClickSeconds = 0.25f, DoubleClickReach = 25;

    readonly ConcurrentQueue<(Action Happen, int? Lifted)> events = new();
    readonly List<Touch> touches = [];
    readonly List<RectNode> hits = [];
    (Vector2 Place, double Time, IPressable? Pressed)? click;
    ITyped? focus;

    /// <summary>All fingers of this frame, also those just lifted.</summary>
    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>False while the player looks at another window or has minimised this one.</summary>
    public bool HasWindowFocus { get; private set; } = true;

    /// <summary>Text shared with other programs; the window connects it with the system's.</summary>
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

    /// <summary>Lets other programs paste a picture, the contents of a PNG file.</summary>
    public void CopyPicture(byte[] png) => WritePicture?.Invoke(png);

    internal Action<byte[]>? WritePicture { get; set; }

    public event Action<bool>? WindowFocusChanged;

    /// <summary>Asked when the player closes the window: it stays as long as the answer is yes, because there is something to be said first.</summary>
    public Func<bool>? HoldsWindow { get; set; }

    /// <summary>When the player last did anything, by the clock that never rests (<see cref="Clock.RealNow"/>).</summary>
    public double LastUsed { get; private set; }

    /// <summary>Escape was pressed, and nobody was writing: the player wants to leave what is open.</summary>
    public event Action? Back;

    /// <summary>For whoever hears of <see cref="Back"/> when nothing is open that could be left. In a window it does nothing.</summary>
    public Action? LeaveFullScreen { get; set; }

    /// <summary>Who gets typed text; null takes the focus away.</summary>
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

    // What the window or a test tells

    /// <param name="isFinger">On a touch screen, not the mouse.</param>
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
            // Whoever reads the touches must see a quick tap begin before it ends: the end waits for the next frame.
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
        // It is meant for what the first one met, and for nothing that lies there by now.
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

    // Hit-testing

    readonly List<(int Order, int Index, RectNode Node)> found = [];

    /// <summary>Every touchable rectangle under a screen point, nearest first.</summary>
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
                // What is as wide as the screen is as wide as the window.
                var near = rect.Width >= screen.Width ? Vector2.Clamp(point, screen.Area.Min + Vector2.One, screen.Area.Max - Vector2.One) : point;
                bool inside = rect.Area.Contains(rect.FromScreen(near));
                if (isHeld)
                {
                    // Nobody touches what he doesn't see yet or hasn't looked at, nor what it covers.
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
