using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>
/// Plays a particle effect at its node. On an interface node, particles are drawn directly above its rectangle and clipped with it; on
/// other nodes, directly above what a camera sees.
/// </summary>
public sealed class Particles(ParticleRecipe recipe) : Component
{
    record struct Particle(Vector2 Place, Vector2 Way, float Age, float Life, float Size, float Turn, float Spin, float Flutter, int Look);

    readonly List<Particle> particles = [];
    readonly float largest = recipe.Size.Most * recipe.Sizes.Max();
    Vector3 lastPlace;
    Vector2 shift;
    float time, due;
    uint dice;

    /// <summary>Raised once when the last particle has disappeared and no more will come.</summary>
    public event Action? Ended;

    /// <summary>Whether the effect starts as soon as it is live. Otherwise it waits for <see cref="Play"/>.</summary>
    public bool PlaysAtOnce { get; init; } = true;

    /// <summary>Whether the effect repeats for ever. By default the recipe decides.</summary>
    public bool Loops { get; set; } = recipe.Loops;

    /// <summary>Whether new particles are still coming.</summary>
    public bool IsFlowing { get; private set; }

    public bool IsPlaying => IsFlowing || particles.Count > 0;

    public void Play()
    {
        if (!IsPlaying) lastPlace = Node.WorldPosition;
        IsFlowing = true;
        (time, due) = (0, recipe.Burst * Breadth);
    }

    /// <summary>Stops new particles. Existing ones live on.</summary>
    public void Stop() => IsFlowing = false;

    /// <summary>Removes all particles at once.</summary>
    public void Clear()
    {
        Stop();
        particles.Clear();
    }

    protected override void OnEnabled()
    {
        var stage = Host.Current.Service<Stage>();
        stage.Particles.Add(this);
        dice = stage.NextDice();
        if (PlaysAtOnce) Play();
    }

    protected override void OnDisabled()
    {
        Host.Current.Service<Stage>().Particles.Remove(this);
        Clear();
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        float seconds = Node.Delta;
        Move(seconds);
        if (IsFlowing) Flow(seconds);
        if (!IsPlaying) Ended?.Invoke();
    }

    void Move(float seconds)
    {
        shift = Vector2.Zero;
        if (recipe.Trails && Node.WorldPosition != lastPlace)
        {
            var moved = Node.WorldPosition - lastPlace;
            shift = new Vector2(moved.X, moved.Y) / UnitLength;
            lastPlace = Node.WorldPosition;
        }
        float kept = MathF.Exp(-recipe.Drag * seconds);
        for (int i = particles.Count - 1; i >= 0; i--)
        {
            ref var particle = ref CollectionsMarshal.AsSpan(particles)[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                particle = particles[^1];
                particles.RemoveAt(particles.Count - 1);
                continue;
            }
            particle.Way = particle.Way * kept + recipe.Gravity * seconds;
            particle.Place += particle.Way * seconds - shift;
            particle.Turn += particle.Spin * seconds;
        }
    }

    /// <summary>The length of one of the recipe's units in world space.</summary>
    float UnitLength => new Vector3(Node.World.M11, Node.World.M12, Node.World.M13).Length() / (Node is RectNode ? 1 : RectNode.UnitsPerWorld);

    float Breadth => recipe.FillsWindow ? MathF.Max(Host.Current.WindowWidth / recipe.Around.X, 1) : 1;

    void Flow(float seconds)
    {
        due += recipe.Rate * Breadth * MathF.Min(seconds, recipe.Seconds - time);
        time += seconds;
        for (; due >= 1; due--) Add();
        if (time < recipe.Seconds && recipe.Rate > 0) return;
        if (!Loops) Stop();
        else if (time >= recipe.Seconds)
        {
            time -= recipe.Seconds;
            due += recipe.Burst * Breadth;
        }
    }

    void Add()
    {
        float direction = (recipe.Direction + recipe.Spread * (Throw() - 0.5f)) * MathF.PI / 180;
        var way = new Vector2(MathF.Cos(direction), MathF.Sin(direction)) * Between(recipe.Speed);
        var place = recipe.Around * new Vector2((Throw() - 0.5f) * Breadth, Throw() - 0.5f);
        // A fast node leaves particles all along its way, not in one heap per frame.
        if (shift != Vector2.Zero) place -= shift * Throw();
        particles.Add(new(place, way, 0, MathF.Max(Between(recipe.Life), 0.01f), Between(recipe.Size),
            Between(recipe.Turn), Between(recipe.Spin), Throw(), (int)(Throw() * Looks * recipe.Colours.Length)));
    }

    float Between((float Least, float Most) range) => range.Least + (range.Most - range.Least) * Throw();

    /// <summary>
    /// Returns a random number from 0 to just below 1. Each effect has a sequence of its own, so that the same moment always looks the
    /// same.
    /// </summary>
    float Throw()
    {
        dice = dice * 1664525 + 1013904223;
        return (dice >> 8) / 16777216f;
    }

    int Looks => recipe.Models.Length + recipe.Sprites.Length;

    internal void Draw(Painter painter)
    {
        if (recipe.Sprites.Length == 0) return;
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(particles))
        {
            float passed = particle.Age / particle.Life;
            var sprite = recipe.Sprites[particle.Look % Looks];
            var tint = TintOf(particle);
            var half = sprite.FullSize / 2 * (particle.Size * At(recipe.Sizes, passed, float.Lerp));
            if (recipe.Flutter > 0) half.X *= MathF.Cos((particle.Flutter + recipe.Flutter * particle.Age) * MathF.Tau);
            var (sine, cosine) = MathF.SinCos(particle.Turn * MathF.PI / 180);
            Vector2 right = new Vector2(cosine, sine) * half.X, up = new Vector2(-sine, cosine) * half.Y;
            painter.Particle(sprite, particle.Place, right, up, tint, largest);
        }
    }

    internal void Draw(ModelSorter sorter, in Matrix4x4 toCamera)
    {
        const float radius = 100;
        if (recipe.Models.Length == 0) return;
        var middle = Vector3.Transform(Node.WorldPosition, toCamera);
        float unit = UnitLength;
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(particles))
        {
            var place = Matrix4x4.CreateScale(particle.Size * At(recipe.Sizes, particle.Age / particle.Life, float.Lerp) * radius * unit)
                * Matrix4x4.CreateFromQuaternion(Node.FromAngles(new(particle.Turn * 0.7f, particle.Turn, particle.Flutter * 360)));
            place.Translation = middle + new Vector3(particle.Place * unit, 0);
            sorter.Add(recipe.Models[particle.Look % Looks], place, TintOf(particle));
        }
    }

    Colour TintOf(in Particle particle) => recipe.Colours[particle.Look / Looks] * At(recipe.Tints, particle.Age / particle.Life, Colour.Mix);

    static T At<T>(T[] steps, float passed, Func<T, T, float, T> mix)
    {
        float place = passed * (steps.Length - 1);
        int step = Math.Min((int)place, steps.Length - 2);
        return step < 0 ? steps[0] : mix(steps[step], steps[step + 1], place - step);
    }
}
