using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

/// <summary>
/// Checks all tables for mistakes: unknown fields, items, texts, models, pictures and sounds, arrays that should be equally long, and
/// broken rules of single tables. A fault reads "table:line: description".
/// </summary>
sealed partial class TableCheck
{
    /// <summary>Fields that hold an item ID or a list of them, each with the field that holds the amounts.</summary>
    static readonly (string Items, string Amounts)[] RewardFields =
    [
        ("PropID", "PropNum"), ("PropID", "RewardNum"), ("ProId", "ProNum"), ("RewardProId", "ProNum"),
        ("ItemID", "RewardNub"), ("ItemId", "ItemCount"), ("RewardID", "RewardNum"), ("Reward", "RewardCount"),
        ("RewardsList", "RewardsCount"), ("RewardsType", "RewardsCount"), ("RewardsId", "RewardNums"),
        ("RewardsId", "RewarNums"), ("RewardType", "RewardCount"), ("AreaRewardType", "AreaRewardCount"),
        ("PlayerReward", "PlayerRewardNum"), ("RewardUpIds", "RewardUpNums"), ("RewardIds_1", "RewardNums_1"),
        ("RewardIds_2", "RewardNums_2"), ("RewardIds_3", "RewardNums_3"),
    ];

    static readonly JsonSerializer Strict =
        JsonSerializer.Create(new JsonSerializerSettings { MissingMemberHandling = MissingMemberHandling.Error });

    /// <summary>All types of the foundation, the game, its features and the events.</summary>
    internal static readonly IReadOnlyList<Type> GameTypes =
        [.. new[] { typeof(JsonUtil), typeof(GameController), typeof(GameFeatures), typeof(EventFeatures) }.SelectMany(static type => type.Assembly.GetTypes())];

    static readonly Dictionary<string, Type> RecordTypes = GameTypes
        .Where(type => type.Name.EndsWith("DB", StringComparison.Ordinal)).ToDictionary(type => type.Name);

    readonly List<string> faults = [];
    readonly Dictionary<string, List<Row>> tables = [];
    readonly HashSet<string> texts, models;
    readonly HashSet<int> items;

    TableCheck(IReadOnlyDictionary<string, string> files)
    {
        foreach (var (table, json) in files) Load(table, json);
        texts = All<LanguageConfigDB>("LanguageConfig").Select(text => text.KeyString).ToHashSet();
        models = All<LevelModeConfigDB>("LevelModeConfig").Select(row => row.ModelName).ToHashSet();
        items = All<ItemConfigDB>("ItemConfig").Select(item => item.ID)
            .Concat(All<AbyssalTreasureNewItemConfigDB>("AbyssalTreasureNewItemConfig").Select(find => find.ID)).ToHashSet();
    }

    /// <summary>Checks tables, given as JSON by names such as "Res/ItemConfig", and returns all faults.</summary>
    public static IReadOnlyList<string> Run(IReadOnlyDictionary<string, string> files)
    {
        var check = new TableCheck(files);
        foreach (var row in check.tables.Values.SelectMany(rows => rows)) check.CheckReferences(row.Location, row.Source);
        check.CheckRules();
        return check.faults;
    }

    void Load(string table, string json)
    {
        // Tables with the same columns differ only by a number at the end of their name. They share a record class.
        string name = table[(table.IndexOf('/') + 1)..].Replace("GuideActive", "GuideConfig");
        if (AreaSteps().IsMatch(name)) name = "Area1";
        if (!RecordTypes.TryGetValue(name + "DB", out var type) && !RecordTypes.TryGetValue(name.TrimEnd('1', '2', '_') + "DB", out type))
        {
            faults.Add($"{table}: no record of this name");
            return;
        }
        var rows = tables[table] = [];
        var root = JToken.Parse(json);
        foreach (var source in root is JObject groups ? groups.Values().SelectMany(group => group) : root)
        {
            string location = $"{table}:{((IJsonLineInfo)source).LineNumber}";
            try
            {
                rows.Add(new(location, source, source.ToObject(type, Strict)!));
            }
            catch (JsonException error)
            {
                faults.Add($"{location}: {error.Message}");
            }
        }
    }

    /// <summary>Checks all items, texts, models and sounds that a row refers to, also in nested records.</summary>
    void CheckReferences(string location, JToken row)
    {
        foreach (var part in ((JContainer)row).DescendantsAndSelf().OfType<JObject>())
            foreach (var (ids, amounts) in RewardFields)
                if (part[ids] is { } id && part[amounts] is { } amount) CheckReward(location, id, amount);
        foreach (var field in ((JContainer)row).Descendants().OfType<JProperty>())
            foreach (var text in field.Value.SelectTokens("$..*").Prepend(field.Value).Where(value => value.Type == JTokenType.String))
                CheckName(location, field.Name, (string)text!);
    }

    void CheckReward(string location, JToken ids, JToken amounts)
    {
        if (ids is not JArray)
        {
            // The season pass lists an avatar frame and a name plate with the ID -1. Neither is an item.
            bool isPassExtra = (int)ids == -1 && location.StartsWith("Res/PayPassport", StringComparison.Ordinal);
            Expect(items.Contains((int)ids) || isPassExtra, location, $"no item {ids}");
            Expect((int)amounts > 0, location, $"{amounts} of item {ids}");
        }
        else if (ids.Count() != amounts.Count())
            faults.Add($"{location}: {ids.Count()} items but {amounts.Count()} amounts");
        else
            foreach (var (id, amount) in ids.Zip(amounts)) CheckReward(location, id, amount);
    }

    void CheckName(string location, string field, string name)
    {
        bool exists = field switch
        {
            _ when TextId().IsMatch(name) => texts.Contains(name),
            // The mini-game has its own models, which aren't in the table of board objects.
            "ModelName" when !location.StartsWith("Res/EarGame", StringComparison.Ordinal) => models.Contains(name),
            "Audio" => GameSounds.All.ContainsKey(Path.GetFileNameWithoutExtension(name)),
            _ => true,
        };
        Expect(exists, location, $"no {field} \"{name}\"");
    }

    [GeneratedRegex(@"^Area\d+$")]
    private static partial Regex AreaSteps();

    [GeneratedRegex(@"^ID\d+$")]
    private static partial Regex TextId();

    static string FullNameOf(string table) => table.Contains('/') ? table : "Res/" + table;

    List<Row> Rows(string table)
    {
        if (!tables.TryGetValue(FullNameOf(table), out var rows))
        {
            faults.Add($"{FullNameOf(table)}: missing");
            tables[FullNameOf(table)] = rows = [];
        }
        return rows;
    }

    List<T> All<T>(string table) => Rows(table).ConvertAll(row => (T)row.Record);

    /// <summary>Adds a fault for a row, or for a whole table if its name is given, unless the rule holds.</summary>
    void Expect(bool isValid, string location, string rule)
    {
        if (!isValid) faults.Add($"{FullNameOf(location)}: {rule}");
    }

    /// <summary>Adds a fault for each row that breaks the rule.</summary>
    void ExpectEach<T>(string table, string rule, Func<T, bool> holds)
    {
        foreach (var row in Rows(table)) Expect(holds((T)row.Record), row.Location, rule);
    }

    /// <summary>Adds a fault for each row whose picture is missing in the atlas.</summary>
    void ExpectPictures<T>(string table, string atlas, Func<T, string> pictureOf)
    {
        foreach (var row in Rows(table))
        {
            string picture = pictureOf((T)row.Record);
            Expect(Atlases.All[atlas].ContainsKey(picture), row.Location,
                $"no picture \"{picture}\" in {Path.GetFileName(atlas)}, see Atlases.cs");
        }
    }

    /// <summary>Expects exactly one row for each key.</summary>
    void ExpectOnePerKey<T, TKey>(string table, IEnumerable<TKey> keys, Func<T, TKey> keyOf) =>
        Expect(All<T>(table).Select(keyOf).Order().SequenceEqual(keys.Order()), table, "one row for each of " + string.Join(' ', keys));

    sealed record Row(string Location, JToken Source, object Record);
}
