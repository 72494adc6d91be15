namespace Tumbletray.Game;

/// <summary>A slot of the tray. It gives way when something lands on it.</summary>
public sealed class GirdItem : RectNode
{
    readonly Image plate;

    public GirdItem()
    {
        Size = new(126);
        Children = [plate = new Image(Skins.Slot) { Anchor = Anchor.Fill }];
    }

    /// <summary>A thing has come down on it.</summary>
    public void DropAni() => Bump(-15, 0.06f);

    /// <summary>The thing on it leaves.</summary>
    public void DropClearAni() => Bump(-25, 0.08f);

    void Bump(float depth, float seconds)
    {
        plate.StopTweens();
        plate.Offset = Vector2.Zero;
        new Sequence().Append(plate.OffsetToY(depth, seconds, Ease.InSine)).Append(plate.OffsetToY(0, 0.14f, Ease.OutBack));
    }
}
