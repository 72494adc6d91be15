namespace Tumbletray.Art;

/// <summary>The pictures of a long path, and where its steps appear.</summary>
/// <param name="Start">The landscape at the beginning. <paramref name="Landscape"/> is the landscape everywhere else.</param>
/// <param name="Step">A single step as it looks right in front, to the left of the path.</param>
/// <param name="StepPosition">Returns the middle of a step by how many steps it is ahead, in UI units from the middle of the screen.</param>
/// <param name="StartPosition">The position of players before the first step.</param>
/// <param name="GoalPosition">The position of the prize at the end, seen from a distance.</param>
public sealed record TrailPlan(Sprite Start, Sprite Landscape, Sprite Step, Func<float, Vector2> StepPosition, Vector2 StartPosition, Vector2 GoalPosition)
{
    /// <summary>Whether the steps wind around the path, like leaves around a stalk. By default, they lie flat on the ground.</summary>
    public bool WindsAround { get; init; }

    /// <summary>The landscape seen from the last step. Null if it looks the same as before.</summary>
    public Sprite? End { get; init; }

    /// <summary>The position of the prize, seen from the last step. By default, the middle of the page.</summary>
    public Vector2 EndGoalPosition { get; init; }
}

/// <summary>
/// A path of many steps, seen from the step on which the player stands. That step is large and near, and each further one is smaller by the
/// same factor. The goal is always visible. Positions depend on how many steps something is ahead of the player. While the player moves on,
/// this number has a fraction.
/// </summary>
public static class Trail
{
    /// <summary>A simple tree for the distance, made of a few balls.</summary>
    internal static readonly SceneryPiece Tree = new(static () => Clay.Rod(new(0, 0, 0), new(0, 0.5f, 0), 0.07f, 0.05f, 0x8A5A3C)
            .Add(Clay.Ball(0.3f, 0x4FB85A).Move(0, 0.66f, 0))
            .Add(Clay.Ball(0.2f, 0x6CCB62).Move(-0.2f, 0.56f, 0.12f))
            .Add(Clay.Ball(0.19f, 0x62C45E).Move(0.2f, 0.6f, 0.1f)),
        Radius: 0.56f, CentreHeight: 0.5f);

    /// <summary>The size of a step compared with the one before it.</summary>
    public const float SizeRatio = 0.78f;

    /// <summary>Returns the size of a step that is this many steps ahead. Numbers below 0 are behind.</summary>
    public static float SizeAt(float ahead) => MathF.Pow(SizeRatio, ahead);

    /// <summary>Returns the distance to a step that is this many steps ahead. The first step is <paramref name="firstLength"/> long.</summary>
    public static float DistanceTo(float ahead, float firstLength) => firstLength * (1 - SizeAt(ahead)) / (1 - SizeRatio);
}
