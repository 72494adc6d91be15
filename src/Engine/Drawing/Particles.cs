using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>
/// Plays a particle effect at its node. On an interface node, particles are drawn directly above its rectangle and clipped with it; on
/// other nodes, directly above what a camera sees.
/// </summary>
public sealed class Particles(ParticleSettings settings) : Component
{
    /// <param name="FlutterPhase">The point of a turn, from 0 to 1, at which the particle starts to turn over.</param>
    /// <param name="Variant">The index of the particle's colour times <see cref="ShapeCount"/>, plus that of its sprite or model.</param>
    record struct Particle(
        Vector2 Position, Vector2 Velocity, float Age, float Lifetime, float Size, float Rotation, float Spin, float FlutterPhase, int Variant)
    {
        /// <summary>The part of its life that has passed, from 0 to 1.</summary>
        public readonly float Progress => Age / Lifetime;
    }

    readonly List<Particle> particles = [];
    readonly float maxSize = settings.Size.Max * settings.SizeOverLifetime.Max();
    Vector3 lastPosition;
    Vector2 nodeMovement;
    float elapsed, pendingParticles;
    uint randomState;

    /// <summary>Raised once when the last particle has disappeared and no more will come.</summary>
    public event Action? Ended;

    /// <summary>Whether the effect starts as soon as it is live. Otherwise it waits for <see cref="Play"/>.</summary>
    public bool PlaysOnStart { get; init; } = true;

    /// <summary>Whether the effect repeats for ever. By default the settings decide.</summary>
    public bool Loops { get; set; } = settings.Loops;

    /// <summary>Whether new particles are still coming.</summary>
    public bool IsEmitting { get; private set; }

    public bool IsPlaying => IsEmitting || particles.Count > 0;

    public void Play()
    {
        if (!IsPlaying) lastPosition = Node.WorldPosition;
        IsEmitting = true;
        elapsed = 0;
        pendingParticles = settings.Burst * WidthFactor;
    }

    /// <summary>Stops new particles. Existing ones live on.</summary>
    public void Stop() => IsEmitting = false;

    /// <summary>Removes all particles at once.</summary>
    public void Clear()
    {
        Stop();
        particles.Clear();
    }

    protected override void OnEnabled()
    {
        var scene = Host.Current.Service<SceneComponents>();
        scene.Particles.Add(this);
        randomState = scene.NextSeed();
        if (PlaysOnStart) Play();
    }

    protected override void OnDisabled()
    {
        Host.Current.Service<SceneComponents>().Particles.Remove(this);
        Clear();
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        float seconds = Node.Delta;
        Move(seconds);
        if (IsEmitting) Emit(seconds);
        if (!IsPlaying) Ended?.Invoke();
    }

    void Move(float seconds)
    {
        nodeMovement = Vector2.Zero;
        if (settings.StaysBehind && Node.WorldPosition != lastPosition)
        {
            var moved = Node.WorldPosition - lastPosition;
            nodeMovement = new Vector2(moved.X, moved.Y) / UnitLength;
            lastPosition = Node.WorldPosition;
        }
        float speedFactor = MathF.Exp(-settings.Drag * seconds);
        for (int i = particles.Count - 1; i >= 0; i--)
        {
            ref var particle = ref CollectionsMarshal.AsSpan(particles)[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
            {
                particle = particles[^1];
                particles.RemoveAt(particles.Count - 1);
                continue;
            }
            particle.Velocity = particle.Velocity * speedFactor + settings.Gravity * seconds;
            particle.Position += particle.Velocity * seconds - nodeMovement;
            particle.Rotation += particle.Spin * seconds;
        }
    }

    /// <summary>The length of one of the settings' units in world space.</summary>
    float UnitLength
    {
        get
        {
            ref readonly var world = ref Node.WorldTransform;
            float scale = new Vector3(world.M11, world.M12, world.M13).Length();
            // The transform of an interface node already converts interface units to world units.
            return Node is RectNode ? scale : scale / RectNode.UnitsPerWorld;
        }
    }

    /// <summary>How many times as wide as its settings say the effect is, in a wide window.</summary>
    float WidthFactor => settings.FillsWindow ? MathF.Max(Host.Current.WindowUnitsWide / settings.EmitterSize.X, 1) : 1;

    void Emit(float seconds)
    {
        pendingParticles += settings.Rate * WidthFactor * MathF.Min(seconds, settings.Duration - elapsed);
        elapsed += seconds;
        for (; pendingParticles >= 1; pendingParticles--) Add();
        // Without a rate, no particles follow the burst. So the effect ends at once, unless it repeats.
        if (elapsed < settings.Duration && settings.Rate > 0) return;
        if (!Loops) Stop();
        else if (elapsed >= settings.Duration)
        {
            elapsed -= settings.Duration;
            pendingParticles += settings.Burst * WidthFactor;
        }
    }

    void Add()
    {
        float direction = (settings.Direction + settings.Spread * (NextRandom() - 0.5f)) * MathF.PI / 180;
        var velocity = new Vector2(MathF.Cos(direction), MathF.Sin(direction)) * RandomBetween(settings.Speed);
        var position = settings.EmitterSize * new Vector2((NextRandom() - 0.5f) * WidthFactor, NextRandom() - 0.5f);
        // A fast node leaves particles all along its way, not in one heap per frame.
        if (nodeMovement != Vector2.Zero) position -= nodeMovement * NextRandom();
        particles.Add(new(position, velocity, Age: 0, MathF.Max(RandomBetween(settings.Lifetime), 0.01f), RandomBetween(settings.Size),
            RandomBetween(settings.Rotation), RandomBetween(settings.Spin), FlutterPhase: NextRandom(),
            Variant: (int)(NextRandom() * ShapeCount * settings.Colours.Length)));
    }

    float RandomBetween((float Min, float Max) range) => range.Min + (range.Max - range.Min) * NextRandom();

    /// <summary>
    /// Returns a random number from 0 to just below 1. Each effect has a sequence of its own, so that the same moment always looks the
    /// same.
    /// </summary>
    float NextRandom()
    {
        randomState = randomState * 1664525 + 1013904223;
        return (randomState >> 8) / (float)(1 << 24);
    }

    /// <summary>The number of sprites or models, of which each particle shows one. An effect has either sprites or models.</summary>
    int ShapeCount => settings.Models.Length + settings.Sprites.Length;

    internal void Draw(Painter painter)
    {
        if (settings.Sprites.Length == 0) return;
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(particles))
        {
            var sprite = settings.Sprites[particle.Variant % ShapeCount];
            var tint = TintOf(particle);
            var half = sprite.FullSize / 2 * SizeOf(particle);
            if (settings.Flutter > 0) half.X *= MathF.Cos((particle.FlutterPhase + settings.Flutter * particle.Age) * MathF.Tau);
            var (sine, cosine) = MathF.SinCos(particle.Rotation * MathF.PI / 180);
            Vector2 right = new Vector2(cosine, sine) * half.X, up = new Vector2(-sine, cosine) * half.Y;
            painter.DrawParticle(sprite, particle.Position, right, up, tint, maxSize);
        }
    }

    internal void Draw(ModelSorter sorter, in Matrix4x4 toCamera)
    {
        const float radius = 100;
        if (settings.Models.Length == 0) return;
        var centre = Vector3.Transform(Node.WorldPosition, toCamera);
        float unit = UnitLength;
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(particles))
        {
            // Turning around two axes at different speeds looks like tumbling. The third angle is random, but stays the same.
            var angles = new Vector3(particle.Rotation * 0.7f, particle.Rotation, particle.FlutterPhase * 360);
            var transform = Matrix4x4.CreateScale(SizeOf(particle) * radius * unit) * Matrix4x4.CreateFromQuaternion(Node.FromAngles(angles));
            transform.Translation = centre + new Vector3(particle.Position * unit, 0);
            sorter.Add(settings.Models[particle.Variant % ShapeCount], transform, TintOf(particle));
        }
    }

    float SizeOf(in Particle particle) => particle.Size * Interpolate(settings.SizeOverLifetime, particle.Progress, float.Lerp);

    Colour TintOf(in Particle particle) =>
        settings.Colours[particle.Variant / ShapeCount] * Interpolate(settings.TintOverLifetime, particle.Progress, Colour.Mix);

    /// <summary>Returns the value at a point, from 0 to 1, of a curve that is given in evenly spaced steps.</summary>
    static T Interpolate<T>(T[] steps, float progress, Func<T, T, float, T> mix)
    {
        if (steps.Length == 1) return steps[0];
        float position = progress * (steps.Length - 1);
        int step = Math.Min((int)position, steps.Length - 2);
        return mix(steps[step], steps[step + 1], position - step);
    }
}
