namespace Tumbletray.Game;

static class Locks
{
    /// <summary>Plays a lock that opens and falls, then resets its image. Hide the lock in <paramref name="onFallen"/>.</summary>
    public static void SpringOpen(this Image padlock, Action onFallen)
    {
        var offset = padlock.Offset;
        padlock.Sprite = Things.SpriteOf("lock_open");
        new Sequence()
            .Append(padlock.ScaleTo(1.5f, 0.2f, Ease.OutBack))
            .Append(padlock.FadeTo(0, 0.35f))
            .Join(padlock.OffsetToY(offset.Y - 90, 0.35f, Ease.InQuad))
            .Then(() =>
            {
                padlock.Scale = Vector3.One;
                padlock.Offset = offset;
                padlock.Alpha = 1;
                padlock.Sprite = Things.SpriteOf("lock");
                onFallen();
            });
    }
}
