using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Pictures for the building steps of the older areas, which only testers can visit. Most show furniture of the homes. The recipes here are
/// for things that no home has.
/// </summary>
static class AreaPictures
{
    const uint Wood = 0xE8A860, Red = 0xD8304A, Gold = 0xFFCB45, Stone = 0xD8CCC4;

    static readonly Dictionary<string, Func<Clay>> recipes = new()
    {
        ["floorboards"] = Floorboards,
        ["redcarpet"] = RedCarpet,
        ["redbeanbag"] = BeanBag,
        ["stairs"] = Stairs,
    };

    public static Sprite Portrait(string thing) =>
        // The suffix keeps these sprites apart from those of other things with the same name.
        Things.SpriteOf($"{thing} of an area", _ => RecipeOf(thing), size: 250, ClaySprites.ThreeQuarter);

    static Clay RecipeOf(string thing) => recipes.TryGetValue(thing, out var recipe) ? recipe() : Home.RecipeOf(thing);

    /// <summary>The café's bean bag with seams and a cat, without which it would look like a blob.</summary>
    static Clay BeanBag() =>
        Home.RecipeOf("beanbag")
            .Paint(static (p, _) => Colour(MathF.Abs(MathF.Sin(MathF.Atan2(p.Z, p.X) * 3)) < 0.12f ? 0xFFC2CCu : 0xF2657C))
            .Add(Home.RecipeOf("orangecat").Scale(0.75f).Move(0, 0.43f, 0.08f));

    /// <summary>Four staggered boards, tilted towards the viewer.</summary>
    static Clay Floorboards()
    {
        var floor = Board(0);
        for (int i = 1; i < 4; i++) floor = floor.Add(Board(i));
        return floor.Turn(42, 0, 0);

        static Clay Board(int row) =>
            Box(0.62f, 0.055f, 0.155f, 0.03f, row % 2 == 0 ? Wood : 0xD08C48).Move(row % 2 * 0.16f - 0.08f, 0, row * 0.33f - 0.5f);
    }

    static Clay RedCarpet() =>
        Box(0.46f, 0.03f, 0.62f, 0.02f, Red).Paint(Gold, static p => MathF.Abs(MathF.Abs(p.X) - 0.38f) < 0.035f).Move(0, 0, 0.16f)
            .Add(Rod(new(-0.46f, 0.13f, -0.5f), new(0.46f, 0.13f, -0.5f), 0.17f, 0.17f, Red) // the end that is still rolled up
                .Paint(Gold, static p => MathF.Abs(MathF.Abs(p.X) - 0.38f) < 0.035f))
            .Turn(36, 0, 0);

    static Clay Stairs()
    {
        var stairs = Step(0);
        for (int i = 1; i < 4; i++) stairs = stairs.Add(Step(i));
        return stairs;

        static Clay Step(int i) =>
            Box(0.5f, 0.15f * (i + 1), 0.15f, 0.04f, i % 2 == 0 ? Stone : 0xC4B4AC).Move(0, 0.15f * (i + 1) - 0.62f, 0.44f - 0.29f * i);
    }
}
