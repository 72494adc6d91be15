using Newtonsoft.Json;

namespace Tumbletray.Levels;

/// <summary>
/// All objects that can lie on boards, by number. Ordinary kinds come first, in the order in which players meet them. Boxes, keys and
/// objects of events follow.
/// </summary>
sealed class ObjectCatalogue
{
    // IDs from this one on belong to objects that aren't ordinary contents of a level.
    const int FirstSpecialId = 1000;

    readonly Dictionary<string, int> numbers;
    readonly bool[,] alike;

    public IReadOnlyList<string> Names { get; }
    public int OrdinaryCount { get; }
    /// <summary>The families of look-alikes, by name.</summary>
    public IReadOnlyDictionary<string, int[]> Families { get; }

    public ObjectCatalogue(string assets)
    {
        string tables = Path.Combine(assets, "Res/Config/JsonCnf");
        var records = Read<List<LevelModeConfigDB>>(Path.Combine(tables, "LevelModeConfig.json"));
        Names = [.. records.OrderBy(model => model.Id).Select(model => model.ModelName)];
        OrdinaryCount = records.Count(model => model.Id < FirstSpecialId);
        numbers = Names.Select((name, number) => (name, number)).ToDictionary(pair => pair.name, pair => pair.number);

        Families = Read<Dictionary<string, string[]>>(Path.Combine(tables, "LevelGroup/LevelGroup.json"))
            .ToDictionary(family => family.Key, family => Array.ConvertAll(family.Value, NumberOf));
        alike = new bool[Names.Count, Names.Count];
        foreach (int[] family in Families.Values)
            foreach (int one in family)
                foreach (int other in family) alike[one, other] = one != other;
    }

    public int NumberOf(string name) =>
        numbers.TryGetValue(name, out int number) ? number : throw new InvalidDataException($"no object is called \"{name}\"");

    /// <summary>Whether two kinds are easily mistaken for each other, because they share a colour, a shape or a family.</summary>
    public bool AreAlike(int one, int other) => alike[one, other];

    static T Read<T>(string path) => JsonConvert.DeserializeObject<T>(File.ReadAllText(path))!;
}
