namespace Tumbletray.Engine;

/// <summary>
/// The settings of a particle effect: many small sprites or models that fly, rotate and fade. Lengths are in interface units, angles in
/// degrees (0 is to the right, 90 up), times in seconds. Pairs are a minimum and a maximum, between which each particle gets a random
/// value.
/// </summary>
public sealed record ParticleSettings
{
    /// <summary>The sprites, of which each particle shows one.</summary>
    public Sprite[] Sprites { get; init; } = [];

    /// <summary>
    /// Models instead of sprites. Each particle shows one, 200 units large and tumbling, for cameras that draw the node's layer.
    /// </summary>
    public ClayModel[] Models { get; init; } = [];

    /// <summary>The colours, of which each particle has one.</summary>
    public Colour[] Colours { get; init; } = [Colour.White];

    /// <summary>The number of particles that start together.</summary>
    public int Burst { get; init; }

    /// <summary>The number of particles per second that follow.</summary>
    public float Rate { get; init; }

    /// <summary>The number of seconds in which particles follow. Then the effect ends or, with <see cref="Loops"/>, begins again.</summary>
    public float Duration { get; init; } = 1;

    public bool Loops { get; init; }

    public (float Min, float Max) Lifetime { get; init; } = (0.6f, 1);

    /// <summary>The size of the rectangle around the node in which particles start.</summary>
    public Vector2 EmitterSize { get; init; }

    /// <summary>Whether the rectangle grows with a window wider than itself, with more particles in proportion.</summary>
    public bool FillsWindow { get; init; }

    public (float Min, float Max) Speed { get; init; }

    public float Direction { get; init; } = 90;

    /// <summary>The whole angle, centred on the direction, within which particles fly.</summary>
    public float Spread { get; init; } = 360;

    public Vector2 Gravity { get; init; }

    /// <summary>How strongly the air slows particles; 0 for not at all. After one second, <c>exp(-Drag)</c> of the speed is left.</summary>
    public float Drag { get; init; }

    /// <summary>The size as a multiple of the sprite's own.</summary>
    public (float Min, float Max) Size { get; init; } = (1, 1);

    /// <summary>Factors for the size during a particle's life: any number of steps, evenly spaced.</summary>
    public float[] SizeOverLifetime { get; init; } = [1];

    /// <summary>Factors for the colour during a particle's life.</summary>
    public Colour[] TintOverLifetime { get; init; } = [Colour.White, Colour.White, Colour.Clear];

    public (float Min, float Max) Rotation { get; init; }

    /// <summary>The rotation in degrees per second.</summary>
    public (float Min, float Max) Spin { get; init; }

    /// <summary>How often per second a particle turns over, like falling paper.</summary>
    public float Flutter { get; init; }

    /// <summary>Whether particles stay behind when the node moves.</summary>
    public bool StaysBehind { get; init; }
}
