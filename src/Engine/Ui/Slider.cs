namespace Tumbletray.Engine;

/// <summary>A bar with a knob that the player drags or, without a knob, a progress bar.</summary>
public sealed class Slider : RectNode, IPressable, IDraggable
{
    /// <summary>Lets tweens animate <see cref="Value"/>.</summary>
    static readonly Channel valueChannel = Channel.Create<Slider>(slider => new(slider.Value), (slider, v) => slider.Value = v.X);

    readonly Image bar;
    readonly RectNode? knob;
    float value;

    /// <param name="rim">How far the track extends beyond the bar on every side.</param>
    public Slider(Sprite track, Sprite filled, RectNode? knob = null, float rim = 7)
    {
        this.knob = knob;
        Touchable = knob is not null;
        Children = [new Image(track) { Inset = new(0) }, bar = new Image(filled) { Inset = new(rim) }];
        if (knob is not null) Add(knob);
        UpdateBar();
    }

    /// <summary>The value, from 0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            float next = Math.Clamp(Steps > 0 ? MathF.Round(value * Steps) / Steps : value, 0, 1);
            if (this.value == next) return;
            this.value = next;
            UpdateBar();
        }
    }

    public Tween SlideTo(float value, float seconds, Ease ease = default) =>
        this.TweenTo(valueChannel, new(value), seconds, ease, Axes.X);

    /// <summary>The number of equal steps in which the value changes; 0 for any value.</summary>
    public int Steps { get; init; }

    /// <summary>Raised when the player has moved the knob.</summary>
    public event Action<float>? Changed;

    void UpdateBar()
    {
        bar.Fill = value;
        if (knob is not null) knob.Anchor = Anchor.At(value, 0.5f);
    }

    void SetFromTouch(Touch touch)
    {
        float previous = value;
        Value = (FromScreen(touch.Position).X - Area.Min.X) / MathF.Max(Width, 1);
        if (value != previous) Changed?.Invoke(value);
    }

    void IPressable.OnPress(Touch touch) => SetFromTouch(touch);

    void IPressable.OnRelease(Touch touch, bool isTap) { }

    bool IDraggable.OnDragStart(Touch touch) => true;

    void IDraggable.OnDrag(Touch touch) => SetFromTouch(touch);

    void IDraggable.OnDragEnd(Touch touch) { }
}
