namespace Tumbletray.Art;

/// <summary>What a way of many steps is made of, and where its steps appear.</summary>
/// <param name="Start">The landscape at its foot, <paramref name="Way"/> from everywhere else.</param>
/// <param name="Step">A single step as it looks right in front, to the left of the way.</param>
/// <param name="SpotOf">The middle of a step that lies so many steps ahead, in interface units from the middle of the screen.</param>
/// <param name="Ground">Where one stands before the first step.</param>
/// <param name="Goal">Where the prize at the end is seen from afar.</param>
public sealed record TrailPlan(Sprite Start, Sprite Way, Sprite Step, Func<float, Vector2> SpotOf, Vector2 Ground, Vector2 Goal)
{
    /// <summary>Steps turn around the way, now to the left and now to the right.</summary>
    public bool Turns { get; init; }

    /// <summary>What is seen from the last step, and where the prize is then.</summary>
    public Sprite? End { get; init; }
    public Vector2 Top { get; init; }
}

/// <summary>
/// A way of many steps, seen from the step on which somebody stands: that one is large and near, each further one smaller by the same
/// share, and the goal never out of sight. Whoever moves on only changes the number from which steps are counted; between two steps it
/// has a fraction.
/// </summary>
public static class Trail
{
    /// <summary>For the distance: it is made of a few balls.</summary>
    internal static readonly Furniture Tree = new(static () => Clay.Rod(new(0, 0, 0), new(0, 0.5f, 0), 0.07f, 0.05f, 0x8A5A3C)
            .Add(Clay.Ball(0.3f, 0x4FB85A).Move(0, 0.66f, 0))
            .Add(Clay.Ball(0.2f, 0x6CCB62).Move(-0.2f, 0.56f, 0.12f))
            .Add(Clay.Ball(0.19f, 0x62C45E).Move(0.2f, 0.6f, 0.1f)),
        0.56f, 0.5f);

    /// <summary>The size of a step beside the one before it.</summary>
    public const float Share = 0.78f;

    /// <summary>How large a step looks that lies so many steps ahead; less than 0 is behind.</summary>
    public static float SizeOf(float ahead) => MathF.Pow(Share, ahead);

    /// <summary>How far away it lies when the first one takes so much.</summary>
    public static float RiseOf(float ahead, float first) => first * (1 - SizeOf(ahead)) / (1 - Share);
}
