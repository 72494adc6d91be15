namespace Tumbletray.Engine;

/// <summary>
/// A skin that gives way under the finger and calls <see cref="Clicked"/> when it is lifted inside. Children lie on the
/// skin and move with it.
/// </summary>
public class Button : Image, IPressable
{
    const float Held = 0.97f;

    bool interactable = true;

    public Button()
    {
        Touchable = true;
        Clicked = () => { };
    }

    public Button(Sprite skin, Action clicked) : this() => (Sprite, Clicked) = (skin, clicked);

    public Action Clicked { get; set; }

    /// <summary>It leads out of what is open. Escape taps it while a finger could.</summary>
    public bool IsWayOut { get; init; }

    /// <summary>Off: it looks pale and stands still.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            Tint = value ? Colour.White : new(0.82f, 0.84f, 0.9f);
        }
    }

    public virtual void OnPress(Touch touch)
    {
        if (Interactable) this.ScaleTo(Held, 0.1f).Unscaled();
    }

    public virtual void OnRelease(Touch touch, bool isClick)
    {
        if (!Interactable) return;
        Scale = new(Held);
        new Sequence().Append(this.ScaleTo(1.05f, 0.05f)).Append(this.ScaleTo(1, 0.05f)).Unscaled();
        if (isClick) Clicked();
    }
}
