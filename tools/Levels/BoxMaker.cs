using ProtoBufData;

namespace Tumbletray.Levels;

/// <summary>Makes the boxes that levels share. Each has a key, and contains one target and some other objects.</summary>
static class BoxMaker
{
    /// <summary>Marks boxes that add only as much as the time left allows. Other boxes add exactly what they list.</summary>
    public const uint FilledToFit = 1;

    const uint FilledExactly = 2;
    const int FirstLevel = 10, BoxCount = 36;

    static readonly (string Key, string Model)[] Keys =
    [
        ("boxbomb", "bombbox"), ("gemred", "giftbox"), ("gemblue", "giftbox"), ("gemgreen", "giftbox"),
    ];

    public static List<LevelBoxConfig> Make(ObjectCatalogue catalogue, KindUnlocks unlocks)
    {
        var boxes = new List<LevelBoxConfig>();
        for (int number = 0; number < BoxCount; number++)
        {
            var (key, model) = Keys[number % Keys.Length];
            int target = 2 * number, variant = number / Keys.Length;
            var box = new LevelBoxConfig
            {
                Id = $"b{number + 1}",
                Xn = model,
                L = (uint)Math.Max(FirstLevel, unlocks.FirstLevelWith(target + 3)),
                N = variant % 3 == 2 ? FilledToFit : FilledExactly,
                Cm = key,
                Cn = (uint)(1 + variant % 2),
            };
            box.Fcarray.Add(new FB { T = catalogue.Names[target], N = (uint)(1 + variant / 2 % 2) });
            for (int neighbour = 1; neighbour <= 3; neighbour++)
                box.LCraay.Add(new LB { C = catalogue.Names[target + neighbour], M = 1 });
            boxes.Add(box);
        }
        return boxes;
    }

    /// <summary>The number of sets that a box adds to a level: its keys and its contents.</summary>
    public static int SetsOf(LevelBoxConfig box) =>
        (int)box.Cn + box.Fcarray.Sum(target => (int)target.N) + box.LCraay.Sum(content => (int)content.M);
}
