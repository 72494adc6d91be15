namespace Tumbletray.Engine;

/// <summary>
/// A crowd of little pictures or things that fly, turn and fade. Lengths are interface units, angles degrees (0 is to the right,
/// 90 up), times seconds; pairs are the least and the most, each particle takes something between.
/// </summary>
public sealed record ParticleRecipe
{
    /// <summary>Each particle shows one of these ...</summary>
    public Sprite[] Sprites { get; init; } = [];

    /// <summary>... or is one of these, 200 units big and tumbling, for cameras that see the node's layer.</summary>
    public ClayModel[] Models { get; init; } = [];

    /// <summary>Each particle has one of these colours.</summary>
    public Colour[] Colours { get; init; } = [Colour.White];

    /// <summary>How many start together.</summary>
    public int Burst { get; init; }

    /// <summary>How many follow in a second.</summary>
    public float Rate { get; init; }

    /// <summary>For how long they follow; then it is over or, with <see cref="Loops"/>, begins anew.</summary>
    public float Seconds { get; init; } = 1;

    public bool Loops { get; init; }

    public (float Least, float Most) Life { get; init; } = (0.6f, 1);

    /// <summary>They start anywhere in a rectangle of this size around the node.</summary>
    public Vector2 Around { get; init; }

    /// <summary>A wide window has as many more of them as it has more room.</summary>
    public bool FillsWindow { get; init; }

    public (float Least, float Most) Speed { get; init; }

    public float Direction { get; init; } = 90;

    /// <summary>How far to both sides of the direction they fly, all together.</summary>
    public float Spread { get; init; } = 360;

    public Vector2 Gravity { get; init; }

    /// <summary>The part of its speed that air takes in a second, roughly.</summary>
    public float Drag { get; init; }

    /// <summary>1 is the sprite's own size.</summary>
    public (float Least, float Most) Size { get; init; } = (1, 1);

    /// <summary>What becomes of the size during a life: any number of steps, evenly spaced.</summary>
    public float[] Sizes { get; init; } = [1];

    /// <summary>What becomes of the colour during a life.</summary>
    public Colour[] Tints { get; init; } = [Colour.White, Colour.White, Colour.Clear];

    public (float Least, float Most) Turn { get; init; }

    /// <summary>Turns in a second, in degrees.</summary>
    public (float Least, float Most) Spin { get; init; }

    /// <summary>How often a second it shows its narrow side, like falling paper.</summary>
    public float Flutter { get; init; }

    /// <summary>Stays where it was born when the node moves on.</summary>
    public bool Trails { get; init; }
}
