namespace Tumbletray.Engine;

public enum TouchPhase { Began, Moved, Still, Ended, Cancelled }

/// <summary>One finger on the screen, from its first contact until it is lifted. The mouse is finger 0.</summary>
public sealed class Touch
{
    internal Touch(int finger, Vector2 position, bool isFinger) => (Finger, Position, Start, IsFinger) = (finger, position, position, isFinger);

    public int Finger { get; }

    /// <summary>A real one on a touch screen, which has more of them. A mouse has only this one.</summary>
    public bool IsFinger { get; }

    /// <summary>Interface units from the screen's centre, y up.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 Start { get; }

    /// <summary>How far it moved since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    public TouchPhase Phase { get; internal set; }

    /// <summary>What of the interface lay under it when it began; null where there is none.</summary>
    public RectNode? Target { get; internal set; }

    /// <summary>True once it has moved so far that it can't be a click any more.</summary>
    public bool IsDrag { get; internal set; }

    /// <summary>It is the second half of a double click.</summary>
    public bool IsSecondClick { get; internal set; }

    internal IPressable? Pressed;
    internal IDraggable? Dragged;
}

/// <summary>Reacts to a finger put on it and lifted again. The nearest one at or above the touched rectangle gets it.</summary>
public interface IPressable
{
    void OnPress(Touch touch);

    /// <summary>The finger was lifted: a click if that happened inside and without a drag in between.</summary>
    void OnRelease(Touch touch, bool isClick);
}

/// <summary>
/// Follows a moving finger. Whoever doesn't want this drag, for its direction perhaps, answers false when it starts
/// and the next one above is asked.
/// </summary>
public interface IDraggable
{
    /// <summary>
    /// A finger was put on it. Whoever was gliding by itself stops and answers true: the finger presses nothing then.
    /// </summary>
    bool Hold() => false;

    bool OnDragStart(Touch touch);

    void OnDrag(Touch touch);

    void OnDragEnd(Touch touch);
}

/// <summary>Moves with the mouse wheel.</summary>
public interface IScrollable
{
    void OnWheel(float notches);
}

/// <summary>Gets what is typed while it has the focus (<see cref="Input.Focus"/>).</summary>
public interface ITyped
{
    void OnTyped(string text);

    void OnKey(Key key, bool shift, bool control);

    /// <summary>
    /// The player is still choosing the signs for what was typed, as in Chinese, Japanese and Korean. What they are so far
    /// is shown, but only <see cref="OnTyped"/> brings what counts.
    /// </summary>
    /// <param name="caret">Where in it the player is.</param>
    void OnComposing(string text, int caret);

    /// <summary>Where the next sign goes, as a part of the screen.</summary>
    Area Caret { get; }

    void OnFocusLost();
}

public enum Key { Left, Right, Home, End, Backspace, Delete, Enter, Escape, A, C, V, X }
