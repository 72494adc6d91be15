namespace Tumbletray.Game;

static class Locks
{
    /// <summary>Plays a lock that opens and falls, then resets its image. Hide the lock in <paramref name="onFallen"/>.</summary>
    public static void SpringOpen(this Image @lock, Action onFallen)
    {
        var offset = @lock.Offset;
        @lock.Sprite = Things.SpriteOf("lock_open");
        new Sequence()
            .Append(@lock.ScaleTo(1.5f, 0.2f, Ease.OutBack))
            .Append(@lock.FadeTo(0, 0.35f))
            .Join(@lock.OffsetToY(offset.Y - 90, 0.35f, Ease.InQuad))
            .Then(() =>
            {
                @lock.Scale = Vector3.One;
                @lock.Offset = offset;
                @lock.Alpha = 1;
                @lock.Sprite = Things.SpriteOf("lock");
                onFallen();
            });
    }
}
