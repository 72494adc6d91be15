/*
 * Models an apple from an egg shape, with both ends hollowed before the stalk and leaf are added.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

static class Food
{
    /// <summary>
    /// Holds a finished model, built when this field is initialised and shared by its readers.
    /// </summary>
    public static readonly Dictionary<string, Clay> Recipes = new()
    {
        ["apple"] = Apple(),
    };

    static Clay Apple() =>
        Egg(0.78f, 0.74f, 0.78f, 0xE5322D)
            .Cut(Rod(new(0, 0.75f, 0), new(0, 1.2f, 0), 0.1f, 0.42f, 0xE5322D), 0.35f)
            .Cut(Ball(0.2f, 0x9A2A1D).Move(0, -0.86f, 0), 0.3f)
            .Add(Rod(new(0, 0.42f, 0), new(0.1f, 0.9f, 0.03f), 0.05f, 0.07f, 0x6B4423))
            .Add(Egg(0.3f, 0.06f, 0.15f, 0x6CC04A).Turn(0, -20, 28).Move(0.36f, 0.84f, 0.05f));
}
