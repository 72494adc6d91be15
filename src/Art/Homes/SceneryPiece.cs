namespace Tumbletray.Art;

/// <summary>
/// A model for homes and landscapes, such as a sofa or a tree. The recipe uses the scale of homes, in which a sofa is 1.9 wide. The model
/// stands on the floor in the origin and faces along z.
/// </summary>
/// <param name="Radius">The radius of a ball that contains the whole model.</param>
/// <param name="CentreHeight">The height of the ball's centre above the floor.</param>
sealed record SceneryPiece(Func<Clay> Recipe, float Radius, float CentreHeight = 0)
{
    /// <summary>The recipe, scaled to the unit ball as the mesher needs it.</summary>
    public Clay UnitRecipe { get; } = Clay.Deferred(() => Recipe().Move(0, -CentreHeight, 0).Scale(1 / Radius));

    /// <summary>Returns any thing from <see cref="Things"/>, standing on its foot.</summary>
    /// <param name="footDepth">The distance from the thing's centre down to its foot. Null for the usual one.</param>
    public static SceneryPiece FromCatalogue(string thing, float? footDepth = null)
    {
        float height = footDepth ?? Things.FootDepth(thing);
        // Things fit into the unit ball. 0.04 is a margin.
        return new(() => Things.RecipeOf(thing).Move(0, height, 0), Radius: 1.04f, CentreHeight: height);
    }

    /// <summary>
    /// Returns one of the things that lie on the boards of levels (<see cref="ClayModels"/>), this many times as large and with its centre at this
    /// height above the floor.
    /// </summary>
    public static SceneryPiece FromBoard(string model, float size, float height)
    {
        // 0.02 is a margin. The sum is rounded because floating-point addition may add a tiny error, which would change the mesh.
        float radius = MathF.Round(size + 0.02f, 2);
        return new(() => ClayModels.All[model].Scale(size).Move(0, height, 0), radius, height);
    }

    /// <summary>Returns the thing for a landscape, standing at this position, this many times as large and turned by these degrees.</summary>
    public VistaObject At(Vector3 position, float size = 1, Vector3 turn = default, Vector3? stretch = null)
    {
        var scale = stretch ?? Vector3.One;
        var rotation = Node.FromAngles(turn);
        var offset = Vector3.Transform(new(0, CentreHeight * size * scale.Y, 0), rotation);
        return new(UnitRecipe, position + offset, Radius * size, turn) { Stretch = scale };
    }
}
