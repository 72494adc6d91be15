namespace Tumbletray.Game;

/// <summary>A closed lock that can open. The picture of the open one is drawn together with it.</summary>
public sealed class Padlock : Image
{
    static readonly Sprite closed = Things.SpriteOf("lock"), open = Things.SpriteOf("lock_open");

    public Padlock()
    {
        Sprite = closed;
        Children = [new Image(open) { Anchor = Anchor.Fill, Active = false, PreloadsWhileInactive = true }];
    }

    /// <summary>Plays the lock opening and falling, then resets it. Hide it in <paramref name="onFallen"/>.</summary>
    public void SpringOpen(Action onFallen)
    {
        var offset = Offset;
        Sprite = open;
        new Sequence()
            .Append(this.ScaleTo(1.5f, 0.2f, Ease.OutBack))
            .Append(this.FadeTo(0, 0.35f))
            .Join(this.OffsetToY(offset.Y - 90, 0.35f, Ease.InQuad))
            .Then(() =>
            {
                Scale = Vector3.One;
                Offset = offset;
                Alpha = 1;
                Sprite = closed;
                onFallen();
            });
    }
}
