/*
 * Runs TableCheck over the JSON tables of the content folder, first as they are and then with one
 * deliberate mistake per case. The tables are read from disk once and shared; a mistake goes into
 * a copy of the dictionary, so the cases can't affect one another.
 */
using System.Runtime.CompilerServices;

namespace Tumbletray.Game.Tests;

public class TableTests
{
    /// <summary>
    /// Stands before Tables because static fields are initialized in the order of their text, and
    /// Tables needs this path.
    /// </summary>
    public static readonly string Content = Path.Combine(SourceFolder(), "../../../content");

    /// <summary>
    /// Keys join the part and the file name without its extension, such as "Res/ItemConfig".
    /// </summary>
    static readonly Dictionary<string, string> Tables = new[] { "Res", "ResCDN" }
        .SelectMany(part => Directory.GetFiles(Path.Combine(Content, "Assets", part, "Config/JsonCnf"), "*.json")
            .Where(file => Path.GetFileName(file) != LevelFiles.Boxes)
            .Select(file => (Name: $"{part}/{Path.GetFileNameWithoutExtension(file)}", Json: File.ReadAllText(file))))
        .ToDictionary(table => table.Name, table => table.Json);

    /// <summary>
    /// The compiler fills in the path of the calling source file, so the result doesn't depend on
    /// the working directory.
    /// </summary>
    static string SourceFolder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [Fact]
    public void AllTablesAreConsistent()
    {
        var faults = TableCheck.Run(Tables);
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData("Res/ItemConfig", "\"PropName\"", "\"Title\"", "Res/ItemConfig:2: Could not find member 'Title'")]
    [InlineData("Res/ItemConfig", "ID20001", "ID0", "no PropName \"ID0\"")]
    [InlineData("Res/ItemConfig", "\"magnet\"", "\"magnat\"", "no picture \"magnat\"")]
    [InlineData("Res/SignConfig", "\"PropID\": [1003]", "\"PropID\": [3001]", "Res/SignConfig:3: no item 3001")]
    [InlineData("Res/SignConfig", "\"PropNum\": [500, ", "\"PropNum\": [", "4 items but 3 amounts")]
    [InlineData("Res/TempleAdventureConfig_1", "[[0, 3], [2, 1]", "[[2, 3], [2, 1]", "gems side by side on the board")]
    [InlineData("Res/HomeClothAcitityConfig", "act_001_1", "act_009_1", "homes and reward lists that exist")]
    [InlineData("ResCDN/Homes", "\"AreaIndex\": 4", "\"AreaIndex\": 5", "steps counted from 1")]
    public void MistakeInATableIsReported(string table, string right, string wrong, string fault)
    {
        // Replace does nothing if the text isn't there, so this catches a case that no longer fits
        // its table.
        Assert.Contains(right, Tables[table]);
        var slipped = new Dictionary<string, string>(Tables) { [table] = Tables[table].Replace(right, wrong) };

        Assert.Contains(TableCheck.Run(slipped), found => found.Contains(fault));
    }
}
