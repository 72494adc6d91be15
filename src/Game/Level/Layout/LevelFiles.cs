using System.IO.Compression;
using ProtoBufData;

namespace Tumbletray.Game;

/// <summary>
/// The packed files among the tables: boards, with 500 levels in a file and all their layouts, and boxes. They contain zipped Protobuf
/// messages, although their names end in ".json".
/// </summary>
public static class LevelFiles
{
    public const int LevelsInAFile = 500;

    /// <summary>The last level with a board of its own. Later ones, up to <see cref="Consts.LevelMax"/>, repeat boards.</summary>
    public const int LastLevel = 24000;

    public const string Boxes = "LevelBoxConfig.json";

    public static string NameOf(int fileNumber) => $"Level/LevelConfig{fileNumber}.json";

    /// <summary>Returns the number of the file that contains a level, from 1.</summary>
    public static int FileNumberOf(int level) => (level + LevelsInAFile - 1) / LevelsInAFile;

    public static IList<LevelCnf> ReadLevels(byte[] file) => ListLevelCnf.Parser.ParseFrom(Unpack(file)).ListLevelCnfs;

    public static IList<LevelBoxConfig> ReadBoxes(byte[] file) => ListLevelBoxConfig.Parser.ParseFrom(Unpack(file)).ListLevelCnfs;

    static GZipStream Unpack(byte[] file) => new(new MemoryStream(file), CompressionMode.Decompress);
}
