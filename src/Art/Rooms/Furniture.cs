namespace Tumbletray.Art;

/// <summary>
/// A thing in a home. Its recipe is written at the home's own scale, in which a sofa is 1.9 wide, standing on the floor in
/// the origin with its face toward z. A ball of some radius, so high above the floor, holds it.
/// </summary>
sealed record Furniture(Func<Clay> Recipe, float Radius, float Height = 0)
{
    /// <summary>The recipe as large as the mesher wants it.</summary>
    public Clay InBall { get; } = Clay.Later(() => Recipe().Move(0, -Height, 0).Scale(1 / Radius));

    /// <summary>A thing that has a portrait, on its feet.</summary>
    /// <param name="foot">So far below its middle it stands, if not on its feet.</param>
    public static Furniture Of(string thing, float? foot = null)
    {
        float high = foot ?? Things.FootOf(thing);
        return new(() => Things.Model(thing).Move(0, high, 0), 1.04f, high);
    }

    /// <summary>A thing from the board, so many times as large, with its middle so high above the floor.</summary>
    public static Furniture Toy(string model, float size, float high)
    {
        // The mesher would see it if the last digit were another.
        float radius = MathF.Round(size + 0.02f, 2);
        return new(() => ClayModels.All[model].Scale(size).Move(0, high, 0), radius, high);
    }

    /// <summary>The thing in a landscape, standing there so many times as large.</summary>
    public VistaThing At(Vector3 place, float size = 1, Vector3 turn = default, Vector3? stretch = null)
    {
        const float degree = MathF.PI / 180;
        var along = stretch ?? Vector3.One;
        var up = Vector3.Transform(new(0, Height * size * along.Y, 0), Quaternion.CreateFromYawPitchRoll(turn.Y * degree, turn.X * degree, turn.Z * degree));
        return new(InBall, place + up, Radius * size, turn) { Stretch = along };
    }
}
