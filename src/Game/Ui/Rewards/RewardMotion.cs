namespace Tumbletray.Game;

/// <summary>Lets the pictures of rewards appear and disappear.</summary>
public static class RewardMotion
{
    // Times such as 32 / 60f count frames, 60 a second

    extension(Utility)
    {
        /// <summary>Lets a reward's picture grow, float up and fade, then returns it to its pool.</summary>
        public static void FlyAloneAni(RectNode picture, Action? onEnded = null)
        {
            picture.Scale = Vector3.Zero;
            new Sequence()
                .Append(picture.ScaleTo(0.8f, 32 / 60f))
                .Insert(0.4f, Rise(picture))
                .Insert(40 / 60f, picture.FadeTo(0, 0.6f))
                .Then(() => EndFlight(picture, returnsToPool: true, onEnded));
        }

        /// <summary>
        /// Like <see cref="FlyAloneAni"/>, but after a delay and with a springy start. Returns the picture to its pool only if
        /// <paramref name="returnsToPool"/> is set.
        /// </summary>
        public static void FlyAloneAni1(RectNode picture, Action? onEnded, float delay, bool returnsToPool)
        {
            picture.Scale = Vector3.Zero;
            new Sequence()
                .Wait(delay)
                .Append(picture.ScaleTo(0.85f, 0.15f))
                .Append(picture.ScaleTo(0.75f, 0.1f))
                .Append(picture.ScaleTo(0.83f, 0.05f))
                .Append(picture.ScaleTo(0.77f, 0.05f))
                .Append(picture.ScaleTo(0.8f, 0.05f))
                .Insert(delay + 0.55f, Rise(picture))
                .Join(picture.FadeTo(0, 0.6f))
                .Then(() => EndFlight(picture, returnsToPool, onEnded));
        }

        /// <summary>Lets a reward pop up and settle at its normal size.</summary>
        public static void PlayGetAni(RectNode picture, Action? onEnded = null)
        {
            picture.Scale = Vector3.Zero;
            new Sequence()
                .Append(picture.ScaleTo(1.1f, 40 / 60f))
                .Append(picture.ScaleTo(1, 20 / 60f))
                .Then(() => onEnded?.Invoke());
        }
    }

    static Tween Rise(RectNode node) => node.OffsetToY(250, 68 / 60f, Ease.Linear).Relative();

    static void EndFlight(RectNode node, bool returnsToPool, Action? onEnded)
    {
        if (returnsToPool) ResManager.Instance.ReturnToPool(node);
        onEnded?.Invoke();
        // The node has faded out, but the caller may use it again.
        node.Alpha = 1;
    }
}
