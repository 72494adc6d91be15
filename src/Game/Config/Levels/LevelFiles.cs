using System.IO.Compression;
using ProtoBufData;

namespace Tumbletray.Game;

/// <summary>Where the boards of a level lie: 500 levels a file, all layouts of a level in the same one.</summary>
public static class LevelFiles
{
    public const int LevelsInAFile = 500, LastLevel = 24000;

    public const string BoxAddress = "Assets/Res/Config/JsonCnf/LevelBoxConfig.json";

    public static string Address(int file) => $"Assets/Res/Config/JsonCnf/Level/LevelConfig{file}.json";

    public static int FileOf(int level) => (level + LevelsInAFile - 1) / LevelsInAFile;

    public static IList<LevelCnf> ReadLevels(Stream file) => ListLevelCnf.Parser.ParseFrom(Unpack(file)).ListLevelCnfs;

    public static IList<LevelBoxConfig> ReadBoxes(Stream file) => ListLevelBoxConfig.Parser.ParseFrom(Unpack(file)).ListLevelCnfs;

    static GZipStream Unpack(Stream file) => new(file, CompressionMode.Decompress);
}
