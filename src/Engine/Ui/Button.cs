namespace Tumbletray.Engine;

/// <summary>
/// A button that shrinks while it is pressed and calls <see cref="Tapped"/> if the finger is lifted inside. Its children move with it.
/// </summary>
public class Button : Image, IPressable
{
    const float PressedScale = 0.97f;

    bool interactable = true;

    public Button()
    {
        Touchable = true;
        Tapped = () => { };
    }

    public Button(Sprite skin, Action tapped) : this()
    {
        Sprite = skin;
        Tapped = tapped;
    }

    public Action Tapped { get; set; }

    /// <summary>Whether Escape taps this button, provided that a finger could. Set it on the button that closes or pauses.</summary>
    public bool ReactsToEscape { get; init; }

    /// <summary>Whether the button reacts. If not, it is tinted grey.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            Tint = value ? Colour.White : new(0.82f, 0.84f, 0.9f);
        }
    }

    /// <summary>The button's normal scale, to which it returns after a press. Set this instead of <see cref="Node.Scale"/>.</summary>
    public float NormalScale
    {
        get;
        set
        {
            field = value;
            Scale = new(value);
        }
    } = 1;

    /// <summary>
    /// Whether a press is visible. A button as wide as the screen doesn't shrink. Otherwise a finger near the edge of the screen, or beside it
    /// in a wider window, would be lifted outside.
    /// </summary>
    bool Shrinks => Width < Host.Current.Screen.Width;

    public virtual void OnPress(Touch touch)
    {
        if (Interactable && Shrinks) this.ScaleTo(NormalScale * PressedScale, 0.1f).Unscaled();
    }

    public virtual void OnRelease(Touch touch, bool isTap)
    {
        if (!Interactable) return;
        if (Shrinks)
        {
            // After a quick tap, the button may not have shrunk yet.
            Scale = new(NormalScale * PressedScale);
            new Sequence().Append(this.ScaleTo(NormalScale * 1.05f, 0.05f)).Append(this.ScaleTo(NormalScale, 0.05f)).Unscaled();
        }
        if (isTap) Tapped();
    }
}
