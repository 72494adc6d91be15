namespace Tumbletray.Game;

/// <summary>
/// Lightning and clock boosters that help at the start of a level, after failing or from a gift parcel. They run onto the board, do their
/// work and disappear. The level waits for them.
/// </summary>
sealed class BoosterEntrance(RunningLevel level)
{
    /// <summary>How far from the middle a booster starts, and how far from it a booster stops if two come.</summary>
    const float StartX = 4, PairX = 1.15f;

    const float RunSeconds = 0.5f;

    /// <summary>The height at which a booster does its work, and the lower one at which it runs in.</summary>
    const float WorkY = 0.35f, StartY = WorkY - 0.6f;

    LevelEffects Effects => level.Effects;

    /// <param name="seconds">The seconds that the clock adds; 0 leaves it out.</param>
    /// <param name="strikes">The strikes of lightning; empty leaves it out.</param>
    /// <param name="isSuper">Whether the lightning is stronger than usual. A rocket runs in then, instead of a bolt of lightning.</param>
    /// <param name="isStorm">Whether lightning strikes from the sky, as from a gift parcel. Otherwise the booster fires rockets.</param>
    public IEnumerator<Wait> Play(int seconds, IReadOnlyList<StrikeSize> strikes, bool isSuper = false, bool isStorm = false)
    {
        bool hasClock = seconds > 0, hasLightning = strikes.Count > 0;
        if (!hasClock && !hasLightning) yield break;
        // The level waits until this node is destroyed.
        var pause = level.Node.Add(new Node("Helpers"));
        pause.PauseLevelWhileActive();
        float endX = hasClock && hasLightning ? PairX : 0;
        string lightningModel = isStorm ? "flashgift" : "lightning";
        if (isSuper) lightningModel = "rocket";
        Effects.Dim(seconds: hasLightning ? 2.1f : 1.5f);
        int activeCount = 0;
        if (hasClock) Enter("clock", from: StartX, to: endX, clock => AddTime(clock, seconds));
        if (hasLightning) Enter(lightningModel, from: -StartX, to: -endX, figure => Discharge(figure, strikes, isSuper, isStorm));
        yield return Wait.Until(() => activeCount == 0);
        pause.Destroy();

        void Enter(string model, float from, float to, Func<Node, IEnumerator<Wait>> work)
        {
            activeCount++;
            Effects.AddProp(model, new(from, StartY, 2), figure => figure.Run(Perform(figure)));

            IEnumerator<Wait> Perform(Node figure)
            {
                figure.Scale = new(2.6f);
                // It runs in leaning forward, then brakes and straightens up.
                var upright = BoardObject.Facing;
                figure.Rotation = Node.FromAngles(new(0, 0, from > 0 ? 18 : -18)) * upright;
                figure.JumpTo(new(to, WorkY, 2), height: 0.35f, RunSeconds, hops: 3);
                yield return RunSeconds;
                figure.TurnTo(upright, 0.12f);
                figure.ScaleTo(new Vector3(3, 2.2f, 2.6f), 0.07f);
                yield return 0.07f;
                figure.ScaleTo(2.8f, 0.25f, Ease.OutBack);
                yield return 0.2f;
                yield return Wait.For(work(figure));
                activeCount--;
                figure.Destroy();
            }
        }
    }

    IEnumerator<Wait> AddTime(Node clock, int seconds)
    {
        clock.ShakeAngles(new(0, 0, 14), 0.55f, swingsPerSecond: 18, fade: false);
        clock.ScaleTo(3.2f, 0.5f, Ease.InSine);
        yield return 0.55f;
        var position = Effects.PositionOf(clock);
        Effects.Burst(position, 1.3f, ParticleEffects.Flash, ParticleEffects.Merge);
        clock.ScaleTo(0, 0.15f, Ease.InBack);
        level.FlyTimeToClock(position, seconds);
        yield return 0.35f;
    }

    IEnumerator<Wait> Discharge(Node figure, IReadOnlyList<StrikeSize> strikes, bool isSuper, bool isStorm)
    {
        float chargeSeconds = isSuper ? 1.1f : 0.8f;
        SoundManager.Instance.PlaySound(isSuper ? "superBeforeRocket.mp3" : "beforeRocket.mp3");
        figure.ShakePosition(new(0.05f, 0.05f, 0), chargeSeconds, swingsPerSecond: 40, fade: false);
        figure.ScaleTo(3.7f, chargeSeconds, Ease.InQuad);
        for (int spark = 0; spark < 4; spark++)
        {
            Effects.Burst(Effects.PositionOf(figure), 0.8f, ParticleEffects.Sparks);
            yield return chargeSeconds / 4;
        }
        var position = Effects.PositionOf(figure);
        Effects.Burst(position, 1.8f, ParticleEffects.Flash, ParticleEffects.Wave, ParticleEffects.Sparks);
        Effects.Shake(strength: 14, seconds: 0.3f);
        figure.ScaleTo(0, 0.18f, Ease.InBack);
        foreach (var size in strikes)
            if (isStorm) level.Lightning.Storm(size.SetCount);
            else
            {
                float secondsToLastHit = level.Lightning.Strike(size, position);
                // The next strike begins before the last rocket of this one hits.
                yield return secondsToLastHit * 0.6f;
            }
        yield return 0.2f;
    }
}
