namespace Tumbletray.Game;

/// <summary>The animations for building something: stars fly as payment, and sparks fly to the progress bar.</summary>
static class BuildSparkles
{
    const int SparkCount = 3;

    /// <summary>The number of seconds between two sparks.</summary>
    const float SparkGap = 0.1f;

    /// <param name="gap">The number of seconds between two stars.</param>
    /// <param name="onLanded">Called when the last one has landed.</param>
    public static void FlyStars(int stars, float gap, RectNode from, RectNode to, Action onLanded)
    {
        var onStarLanded = AsyncQueue.CreateCallCounter(calls: stars, onLastCall: onLanded);
        for (int i = 0; i < stars; i++)
        {
            float delay = i * gap;
            AssetLoader.Instance.LoadFlyingReward(star =>
            {
                star.WorldPosition = from.WorldPosition;
                star.Icon.Sprite = Things.SpriteOf("star");
                star.Icon.Size = new(150);
                Host.Current.PendingViews.Add(star);
                star.LeaveFor(to, delay, onLanded: () =>
                {
                    SoundManager.Instance.PlaySound("daoju_star_drop.mp3");
                    onStarLanded();
                });
            });
        }
    }

    /// <param name="onLanded">Called when the last one has landed.</param>
    public static void FlySparks(RectNode from, RectNode bar, Action onLanded)
    {
        var onSparkLanded = AsyncQueue.CreateCallCounter(calls: SparkCount, onLastCall: onLanded);
        for (int i = 0; i < SparkCount; i++)
        {
            float delay = i * SparkGap;
            AssetLoader.Instance.LoadFlyingReward(spark =>
            {
                spark.WorldPosition = from.WorldPosition;
                spark.Icon.Sprite = EffectSprites.Spark;
                spark.Icon.Size = new(130);
                spark.LeaveFor(bar, delay, landingSize: 60, onSparkLanded);
            });
        }
    }
}
