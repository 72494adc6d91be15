namespace Tumbletray.Engine;

/// <summary>The easing of an animation: how its speed changes over time. The default is <see cref="OutQuad"/>.</summary>
public enum Ease
{
    OutQuad, Linear, InQuad, InOutQuad,
    InSine, OutSine, InOutSine,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
}

public static class Easing
{
    /// <summary>How strongly the back easings overshoot: by a tenth of the way.</summary>
    const float Overshoot = 1.70158f;

    /// <summary>The same for <see cref="Ease.InOutBack"/>. It is larger, because each half covers only half of the way.</summary>
    const float InOutOvershoot = Overshoot * 1.525f;

    /// <summary>
    /// Returns the eased progress at the time <paramref name="t"/>. Both run from 0 to 1, but back and elastic easings overshoot.
    /// </summary>
    public static float Apply(this Ease ease, float t) => ease switch
    {
        Ease.Linear => t,
        Ease.InQuad => t * t,
        Ease.OutQuad => Out(t, static t => t * t),
        Ease.InOutQuad => InOut(t, static t => t * t),
        Ease.InSine => Sine(t),
        Ease.OutSine => Out(t, Sine),
        Ease.InOutSine => InOut(t, Sine),
        Ease.InCubic => t * t * t,
        Ease.OutCubic => Out(t, static t => t * t * t),
        Ease.InOutCubic => InOut(t, static t => t * t * t),
        Ease.InQuart => Quart(t),
        Ease.OutQuart => Out(t, Quart),
        Ease.InOutQuart => InOut(t, Quart),
        Ease.InQuint => Quart(t) * t,
        Ease.OutQuint => Out(t, static t => Quart(t) * t),
        Ease.InOutQuint => InOut(t, static t => Quart(t) * t),
        Ease.InExpo => Expo(t),
        Ease.OutExpo => Out(t, Expo),
        Ease.InOutExpo => InOut(t, Expo),
        Ease.InCirc => Circ(t),
        Ease.OutCirc => Out(t, Circ),
        Ease.InOutCirc => InOut(t, Circ),
        Ease.InBack => Back(t),
        Ease.OutBack => Out(t, Back),
        Ease.InOutBack => InOut(t, static t => t * t * ((InOutOvershoot + 1) * t - InOutOvershoot)),
        Ease.InElastic => Elastic(t),
        Ease.OutElastic => Out(t, Elastic),
        Ease.InOutElastic => InOut(t, Elastic),
        Ease.InBounce => 1 - Bounce(1 - t),
        Ease.OutBounce => Bounce(t),
        Ease.InOutBounce => InOut(t, static t => 1 - Bounce(1 - t)),
        _ => t,
    };

    static float Out(float t, Func<float, float> ease) => 1 - ease(1 - t);

    static float InOut(float t, Func<float, float> ease) => t < 0.5f ? ease(2 * t) / 2 : 1 - ease(2 - 2 * t) / 2;

    static float Sine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);

    static float Quart(float t) => t * t * t * t;

    static float Expo(float t) => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));

    static float Circ(float t) => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t));

    static float Back(float t) => t * t * ((Overshoot + 1) * t - Overshoot);

    /// <summary>A sine wave with a period of 0.3 that grows toward the end.</summary>
    static float Elastic(float t) =>
        t is <= 0 or >= 1 ? t : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f);

    /// <summary>A fall and three bounces, each of them a parabola.</summary>
    static float Bounce(float t) => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t - 1.5f / 2.75f) * (t - 1.5f / 2.75f) + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t - 2.25f / 2.75f) * (t - 2.25f / 2.75f) + 0.9375f,
        _ => 7.5625f * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + 0.984375f,
    };
}
