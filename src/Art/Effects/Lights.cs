/*
 * Provides a standing light, ShiningRays, and a flying one, LightStreaks. LightStreaks moves four
 * nodes, each with its own trail, in a single sequence from one start to one end. On arrival it
 * moves itself to the goal and plays the burst, whose end calls End.
 */
namespace Tumbletray.Art;

/// <summary>Slowly turning rays of light behind something precious. They stay until they are removed.</summary>
public sealed class ShiningRays : RectNode
{
    readonly Image rays;

    public ShiningRays() => Children =
    [
        rays = new Image(EffectSprites.Rays) { Size = new(620), Tint = new(1, 1, 0.92f, 0.8f) },
        new Image(EffectSprites.Glow) { Size = new(420), Tint = new(1, 0.9f, 0.5f, 0.7f), Components = [new Particles(ParticleEffects.Glitter)] },
    ];

    /// <summary>
    /// A full turn in 12 seconds is 30 degrees per second. Linear easing and equal end angles hide
    /// the seam of the loop.
    /// </summary>
    protected override void OnEnabled() => rays.TurnTo(360, 12, Ease.Linear).From(0).Loop();
}

/// <summary>Streaks of light that fan out, meet at their goal and burst there.</summary>
public sealed class LightStreaks : Effect
{
    const float Seconds = 0.4f;

    /// <summary>How far each streak goes to the side.</summary>
    static readonly float[] sideways = [-2, -1, 1, 2];

    /// <summary>
    /// One node per entry of sideways, so streaks, trails and sideways share their index.
    /// </summary>
    readonly RectNode[] streaks = [.. sideways.Select(_ => new RectNode())];
    readonly Particles[] trails;
    readonly Particles landing;

    public LightStreaks()
    {
        Children = streaks;
        trails = [.. streaks.Select(streak => streak.Add(new Particles(ParticleEffects.Streak) { PlaysOnStart = false }))];
        landing = Add(new Particles(ParticleEffects.Merge) { PlaysOnStart = false });
        landing.Ended += End;
    }

    public void FlyTo(RectNode goal, Action? onLanded = null)
    {
        // Read once, so the flight doesn't follow a goal that moves later.
        Vector3 start = WorldPosition, end = goal.WorldPosition, middle = (start + end) / 2;
        var flight = new Sequence();
        for (int i = 0; i < streaks.Length; i++)
        {
            var streak = streaks[i];
            // A control point that only pulls the curve. In a cubic Bézier its weight peaks at
            // 4/9, so an offset of 2 strays about 0.89.
            var side = start + new Vector3(sideways[i], 0, 0);
            streak.Position = Vector3.Zero;
            trails[i].Play();
            flight.Insert(0, streak.TweenNumber(0, 1, Seconds, t => streak.WorldPosition = Curve.Bezier([start, side, middle, end], t), Ease.InSine));
        }
        flight.Then(() =>
        {
            foreach (var trail in trails) trail.Stop();
            // The landing particles are a child of this node, so it has to be at the goal before
            // they play.
            WorldPosition = end;
            landing.Play();
            goal.Pulse();
            onLanded?.Invoke();
        });
    }
}
