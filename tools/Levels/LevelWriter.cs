using System.Text;
using System.Threading.Tasks;
using ProtoBufData;
using Tumbletray.Engine;
using Tumbletray.Tables;

namespace Tumbletray.Levels;

/// <summary>Writes all generated level files that the game loads.</summary>
static class LevelWriter
{
    // After the last level, players get these late levels again and again. The first one is the start of a wave.
    const int FirstRepeatedLevel = 20001, RepeatedCount = 1000;

    public static void Write(LevelGenerator generator, string assets)
    {
        string tables = Path.Combine(assets, "Res/Config/JsonCnf");
        Parallel.For(1, LevelFiles.FileNumberOf(LevelFiles.LastLevel) + 1, file =>
        {
            var levels = Enumerable.Range((file - 1) * LevelFiles.LevelsInAFile + 1, LevelFiles.LevelsInAFile).Select(generator.Make);
            AtomicFile.Write(Path.Combine(tables, LevelFiles.NameOf(file)), PackedFile.Pack(new ListLevelCnf { ListLevelCnfs = { levels } }));
        });
        AtomicFile.Write(Path.Combine(tables, LevelFiles.Boxes), PackedFile.Pack(new ListLevelBoxConfig { ListLevelCnfs = { generator.Boxes } }));

        var repeats = Enumerable.Range(0, RepeatedCount)
            .Select(index => $$"""  { "Level": {{LevelFiles.LastLevel + 1 + index}}, "LevelIndex": {{FirstRepeatedLevel + index}} }""");
        AtomicFile.Write(Path.Combine(tables, "LevelWuxianConfig.json"), Encoding.UTF8.GetBytes($"[\n{string.Join(",\n", repeats)}\n]\n"));
    }
}
