namespace Tumbletray.Art;

/// <summary>A reward that flies to its counter. Put it where it was earned, then call <see cref="FlyTo"/>.</summary>
public sealed class FlyingReward : Effect
{
    readonly Particles start, trail, landing;
    readonly Image glow;

    public FlyingReward(Sprite? icon = null, float size = 160)
    {
        start = Add(new Particles(ParticleEffects.Appearance) { PlaysOnStart = false });
        trail = Add(new Particles(ParticleEffects.Trail) { PlaysOnStart = false });
        landing = Add(new Particles(ParticleEffects.Landing) { PlaysOnStart = false });
        landing.Ended += End;
        Children =
        [
            glow = new Image(EffectSprites.Glow) { Size = new(size * 1.9f), Tint = new(1, 0.93f, 0.6f, 0.8f) },
            Icon = new Image { Sprite = icon, Size = new(size), KeepsAspectRatio = true },
        ];
    }

    public Image Icon { get; }

    /// <summary>Pops up, flies to the counter in a curve and makes the counter pulse.</summary>
    /// <param name="onLanded">Called on arrival, which is the moment to raise the counter.</param>
    public void FlyTo(RectNode counter, Action? onLanded = null)
    {
        Host.Current.PendingViews.Add(this);
        start.Play();
        Scale = Vector3.Zero;
        new Sequence()
            .Append(this.ScaleTo(1, 0.5f, Ease.OutElastic))
            .Call(trail.Play)
            .Append(CurveTo(counter, 0.5f))
            .Join(Icon.ScaleTo(0.7f, 0.5f, Ease.InQuad))
            .Then(() => Land(counter, onLanded));
    }

    /// <summary>For a thing that is visible already: ducks, leaps off and flies to the counter in a curve.</summary>
    /// <param name="landingSize">The size on arrival, in UI units.</param>
    public void LeaveFor(RectNode counter, float delay = 0, float landingSize = 110, Action? onLanded = null)
    {
        new Sequence()
            .Wait(delay)
            .Append(this.ScaleTo(new Vector3(1.12f, 0.84f, 1), 0.1f))
            .Append(this.ScaleTo(new Vector3(0.92f, 1.12f, 1), 0.08f))
            .Call(trail.Play)
            .Append(CurveTo(counter, 0.55f))
            .Join(this.ScaleTo(landingSize / Icon.Size.X, 0.55f, Ease.InQuad))
            .Then(() => Land(counter, onLanded));
    }

    /// <summary>For a thing that appears right beside its goal: grows, squats and jumps onto it.</summary>
    public void JumpOnto(RectNode goal, Action? onLanded = null)
    {
        Host.Current.PendingViews.Add(this);
        Scale = new(0.4f);
        glow.Alpha = 0;
        Icon.Alpha = 0;
        var rest = Offset;
        var control = (WorldPosition + goal.WorldPosition) / 2 + new Vector3(0, 1.1f, 0);
        new Sequence()
            .Append(Icon.FadeTo(1, 0.17f)).Join(glow.FadeTo(1, 0.17f))
            .Join(this.ScaleTo(1, 0.3f, Ease.OutBack)).Join(this.OffsetTo(rest + new Vector2(0, 40), 0.32f))
            .Insert(0.42f, this.ScaleTo(new Vector3(1.18f, 0.76f, 1), 0.12f)).Join(this.OffsetTo(rest, 0.12f))
            .Insert(0.54f, this.ScaleTo(new Vector3(0.86f, 1.16f, 1), 0.1f)).Call(0.54f, trail.Play)
            .Insert(0.58f, this.MoveOnCurve(control, goal.WorldPosition, 0.3f, Ease.InSine))
            .Join(this.ScaleTo(0.8f, 0.3f))
            .Then(() => Land(goal, onLanded));
    }

    /// <summary>For one of several things in a row: pops up after a delay, falls a little and flies to the counter.</summary>
    internal void TossTo(RectNode counter, Vector2 fall, float delay, Action? onLanded)
    {
        Host.Current.PendingViews.Add(this);
        Scale = Vector3.Zero;
        new Sequence()
            .Wait(delay)
            .Append(this.ScaleTo(1.15f, 0.3f, Ease.OutBack))
            .Append(this.OffsetTo(Offset + fall, 0.5f))
            .Join(this.ScaleTo(0.95f, 0.5f))
            .Call(trail.Play)
            .Append(CurveTo(counter, 0.5f))
            .Then(() => Land(counter, onLanded));
    }

    /// <summary>Moves the node in a curve that leans towards the middle of the screen.</summary>
    Tween CurveTo(RectNode counter, float seconds)
    {
        var end = counter.WorldPosition;
        var middle = (WorldPosition + end) / 2;
        var control = middle with { X = middle.X * 0.4f + (end.X > 0 ? -1 : 1) * 0.6f };
        return this.MoveOnCurve(control, end, seconds, Ease.InQuad);
    }

    void Land(RectNode counter, Action? onLanded)
    {
        trail.Stop();
        glow.Active = Icon.Active = false;
        landing.Play();
        counter.Pulse();
        onLanded?.Invoke();
    }
}
