namespace Tumbletray.Game;

/// <summary>The animations for building something: stars fly as payment, and sparkles fly to the progress bar.</summary>
static class BuildSparkles
{
    const int Most = 3;

    const float Gap = 0.1f;

    /// <param name="gap">The number of seconds between two stars.</param>
    /// <param name="landed">Called when the last one has landed.</param>
    public static void Pay(int stars, float gap, RectNode from, RectNode to, Action landed)
    {
        var last = AsyncQueue.excuteTimes(stars, landed);
        for (int i = 0; i < stars; i++)
        {
            float delay = i * gap;
            ResLoadMgr.Instance.LoadFlyAniEffect(star =>
            {
                star.WorldPosition = from.WorldPosition;
                (star.Icon.Sprite, star.Icon.Size) = (Things.Portrait("star"), new(150));
                star.LeaveFor(to, delay, landed: () =>
                {
                    SoundManager.Instance.PlaySound("daoju_star_drop.mp3");
                    last();
                });
            });
        }
    }

    /// <param name="landed">Called when the last one has landed.</param>
    public static void Fly(RectNode from, RectNode bar, Action landed)
    {
        var last = AsyncQueue.excuteTimes(Most, landed);
        for (int i = 0; i < Most; i++)
        {
            float delay = i * Gap;
            ResLoadMgr.Instance.LoadFlyAniEffect(spark =>
            {
                spark.WorldPosition = from.WorldPosition;
                (spark.Icon.Sprite, spark.Icon.Size) = (Bits.Spark, new(130));
                spark.LeaveFor(bar, delay, landingSize: 60, last);
            });
        }
    }
}
