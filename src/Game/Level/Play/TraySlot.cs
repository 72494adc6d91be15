namespace Tumbletray.Game;

/// <summary>A slot of the tray. It gives way when an object lands on it or leaves.</summary>
public sealed class GirdItem : RectNode // alias TraySlot
{
    readonly RectNode plate;
    readonly Image shadow, warning;

    public GirdItem()
    {
        Size = new(132);
        Children =
        [
            plate = new Image(Skins.TraySlot)
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    warning = new Image(Skins.TraySlot) { Anchor = Anchor.Fill, Tint = new(1, 0.35f, 0.3f), Alpha = 0 },
                    shadow = new Image(EffectSprites.Glow) { Size = new(128, 46), Offset = new(4, -42), Tint = new(0.25f, 0.12f, 0.05f), Alpha = 0 },
                ],
            },
        ];
    }

    /// <summary>Whether an object stands on the slot and throws a shadow.</summary>
    public bool IsOccupied
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            shadow.FadeTo(value ? 0.8f : 0, 0.08f);
        }
    }

    /// <summary>Whether this is the last free slot. It then blinks red.</summary>
    public bool IsWarning
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            warning.StopTweens();
            var fade = warning.FadeTo(value ? 0.9f : 0, 0.35f, Ease.InOutSine);
            if (value) fade.Loop(pingPong: true);
        }
    }

    /// <summary>Called when an object lands on the slot.</summary>
    public void OnLanded() => Bump(-15);

    /// <summary>Called when an object jumps off the slot.</summary>
    public void OnLeft() => Bump(-25);

    void Bump(float depth)
    {
        plate.StopTweens();
        plate.Offset = Vector2.Zero;
        new Sequence()
            .Append(plate.OffsetToY(depth, 0.06f, Ease.InSine))
            .Append(plate.OffsetToY(depth * -0.6f, 0.12f, Ease.InOutSine))
            .Append(plate.OffsetToY(0, 0.1f, Ease.InOutSine));
    }

    [Obsolete("Use OnLanded")] public void DropAni() => OnLanded();
    [Obsolete("Use OnLeft")] public void DropClearAni() => OnLeft();
}
