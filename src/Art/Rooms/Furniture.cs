namespace Tumbletray.Art;

/// <summary>
/// A thing in a home. Its recipe is written at the home's own scale, in which a sofa is 1.9 wide, standing on the floor in
/// the origin with its face toward z. A ball of some radius, so high above the floor, holds it.
/// </summary>
sealed record Furniture(Func<Clay> Recipe, float Radius, float Height = 0)
{
    /// <summary>The recipe as large as the mesher wants it.</summary>
    public Clay InBall => Clay.Later(() => Recipe().Move(0, -Height, 0).Scale(1 / Radius));
}
