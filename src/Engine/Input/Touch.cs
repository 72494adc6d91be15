namespace Tumbletray.Engine;

public enum TouchPhase { Began, Moved, Still, Ended, Cancelled }

/// <summary>One finger on the screen, from its first contact until it is lifted, or the mouse while its button is pressed.</summary>
public sealed class Touch
{
    internal Touch(int finger, Vector2 position, bool isFinger)
    {
        Finger = finger;
        Position = position;
        Start = position;
        IsFinger = isFinger;
    }

    /// <summary>The number of the finger: 0 for the first one on the screen and for the mouse.</summary>
    public int Finger { get; }

    /// <summary>Whether this is a finger on a touch screen; false for the mouse.</summary>
    public bool IsFinger { get; }

    /// <summary>The position in interface units from the screen's centre, with y pointing up.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 Start { get; }

    /// <summary>The movement since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    public TouchPhase Phase { get; internal set; }

    /// <summary>The interface node under the touch when it began; null if there was none.</summary>
    public RectNode? Target { get; internal set; }

    /// <summary>
    /// Whether the touch has moved far enough to drag something. If nothing could be dragged, it can still end as a tap.
    /// </summary>
    public bool IsDrag { get; internal set; }

    public bool IsSecondTap { get; internal set; }

    internal IPressable? Pressed;
    internal IDraggable? Dragged;
}

/// <summary>
/// A control that can be pressed. If the touched rectangle isn't one itself, the touch presses its nearest ancestor that is.
/// </summary>
public interface IPressable
{
    void OnPress(Touch touch);

    /// <summary>Called when the press ends. It was a tap if the finger was lifted on this control and nothing was dragged.</summary>
    void OnRelease(Touch touch, bool isTap);
}

/// <summary>
/// A control that can be dragged. If it doesn't want a drag, perhaps because of its direction, it returns false from
/// <see cref="OnDragStart"/>, and the next ancestor that can be dragged is asked.
/// </summary>
public interface IDraggable
{
    /// <summary>
    /// Called when a finger touches this control. If it was gliding, it stops and returns true, and the finger presses nothing.
    /// </summary>
    bool TryStopGliding() => false;

    bool OnDragStart(Touch touch);

    void OnDrag(Touch touch);

    void OnDragEnd(Touch touch);
}

/// <summary>A control that moves with the mouse wheel or with two fingers on a touchpad.</summary>
public interface IScrollable
{
    /// <inheritdoc cref="Input.ScrollWheel"/>
    void OnWheel(Vector2 notches);
}

/// <summary>A control that gets typed text while it has the focus (<see cref="Input.Focus"/>).</summary>
public interface ITextTarget
{
    void OnTyped(string text);

    void OnKey(Key key, bool shift, bool control);

    /// <summary>
    /// Called while an input method composes text, as for Chinese, Japanese and Korean. The control shows this preliminary text; the final
    /// text comes with <see cref="OnTyped"/>.
    /// </summary>
    /// <param name="caret">The position of the caret in <paramref name="text"/>.</param>
    void OnComposing(string text, int caret);

    /// <summary>The caret's rectangle on the screen, near which the input method shows its suggestions.</summary>
    Area Caret { get; }

    void OnFocusLost();
}
