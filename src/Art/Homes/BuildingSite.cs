namespace Tumbletray.Art;

/// <summary>The site of the next home: its island, half of its walls, a crane at work, and Biscuit, who can't wait.</summary>
public sealed class BuildingSite : SquareHome
{
    const float CraneHeight = 2.95f;

    public BuildingSite() : base(
    [
        new Node("site")
        {
            Children =
            [
                Put("land", Side / 2, -0.12f, Side / 2), .. EdgePlants("tuft", "daisy"),
                .. Boards(new(0.86f, 0.72f, 0.54f), isOld: true), .. Crane(), .. HalfWalls(),
                Put("scaffold", 2.3f, 0, 0.62f), Put("crate", 0.5f, 0, 1.5f, 84), Put("opencrate", 0.55f, 0, 2.2f, 100), Put("crate", 0.5f, 0.46f, 1.56f, 112),
                Put("barrier", 1.2f, 0, 3.1f, 12), Put("barrier", 3.1f, 0, 1.9f, 80), .. Cat(2.2f, 0, 2.5f),
            ],
        },
    ])
    {
    }

    /// <summary>The walls are built strip by strip, so they are highest in the corner.</summary>
    static IEnumerable<Node> HalfWalls()
    {
        yield return Put("post", -0.06f, 0, -0.06f);
        for (int i = 0; i < 4; i++)
        {
            var size = new Vector3(1, 1 - 0.2f * i, 1);
            yield return Put("wall", Point(0.25f + 0.5f * i, 0, 0), stretch: size);
            yield return Put("wall", Point(0, 0, 0.25f + 0.5f * i), turn: 90, stretch: size, tint: LeftWallTint);
        }
    }

    static IEnumerable<Node> Crane()
    {
        const float x = -0.5f, z = -0.5f;
        for (float y = 0.2f; y < CraneHeight; y += 0.5f) yield return Put("cranemast", x, y, z);
        yield return Put("cranecabin", x, CraneHeight + 0.1f, z);
        for (int i = -1; i < 7; i++) yield return Put("jib", x + 0.5f * i, CraneHeight + 0.42f, z);
        yield return Put("craneload", 2, CraneHeight + 0.36f, z + 0.04f);
    }
}
