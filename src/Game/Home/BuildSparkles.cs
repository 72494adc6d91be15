namespace Tumbletray.Game;

/// <summary>Sparkles that fly from what has just been built to the bar that counts it.</summary>
static class BuildSparkles
{
    const int Most = 3;

    const float Gap = 0.1f;

    /// <param name="landed">The last of them is there.</param>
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
