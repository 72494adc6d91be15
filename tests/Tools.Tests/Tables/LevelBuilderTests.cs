/*
 * Tests how the level and box workbooks become the binary files that LevelFiles reads. Each test
 * writes a small workbook into a temporary assets folder, runs a builder on it and reads the
 * output back as messages, which compare by value. Rows 1 to 4 hold titles, list names, field
 * names and types, so data starts in row 5.
 */
using ProtoBufData;
using Tumbletray.Tables;

namespace Tumbletray.Tools.Tests;

public sealed class LevelBuilderTests : IDisposable
{
    static readonly string[] Fields = ["ID", "L", "V", "D", "MD", "T", "A", "E", "M1", "M2", "M3", "M4", "T", "n", "T", "n", "m", "C"];

    readonly Workbooks books = new();

    public void Dispose() => books.Dispose();

    /// <summary>
    /// A list's name stands above its first column: columns 12 to 15 are two T and n pairs of
    /// Fcarray, and columns 16 and 17 are one m and C pair of LCraay.
    /// </summary>
    void AddLevels(params object?[][] levels) => books.Add("LevelConfig",
    [
        Fields,
        [.. Fields.Select((_, column) => column switch { 12 => "Fcarray", 16 => "LCraay", _ => null })],
        Fields,
        [.. Fields.Select(_ => "string")],
        .. levels,
    ]);

    /// <summary>
    /// The second target's cells are empty, so the expected level has just one entry in Fcarray.
    /// </summary>
    static object?[] Level(string id, int level, object? sets = null) =>
        [id, level, "a", "Hard", "[\"b1\"]", 180, null, 3, 0.8, 1, 1.1, 1.2, "apple", sets ?? 2, null, null, 3, "cup"];

    byte[] Output(string name) => File.ReadAllBytes(Path.Combine(books.Assets, "Res/Config/JsonCnf", name));

    IList<LevelCnf> Read(int file) => LevelFiles.ReadLevels(Output(LevelFiles.NameOf(file)));

    [Fact]
    public void AllLayoutsOfALevelAreInTheSameFile()
    {
        // Files are divided by level number, not by row: "500_1" is the 501st row but still
        // belongs in the first file, and 501 opens the second.
        AddLevels([.. Enumerable.Range(1, 500).Select(level => Level($"{level}", level)), Level("500_1", 500), Level("501", 501)]);

        Assert.True(new BuildExcelLevel(books.Assets).OnStart());

        var first = Read(1);
        Assert.Equal(["500", "500_1"], first.Where(level => level.L == 500).Select(level => level.ID));
        Assert.Equal(["501"], Read(2).Select(level => level.ID));
        // "Hard" is stored as grade "2", and the empty cell for A as 0.
        Assert.Equal(new LevelCnf
        {
            ID = "1", L = 1, V = "a", D = "2", MD = { "b1" }, T = 180, A = 0, E = 3, M1 = 0.8f, M2 = 1, M3 = 1.1f, M4 = 1.2f,
            Fcarray = { new Fc { T = "apple", N = 2 } }, LCraay = { new LC { C = "cup", M = 3 } },
        }, first[0]);
    }

    [Fact]
    public void BoxesGoIntoOneFile()
    {
        string[] fields = ["Id", "Xn", "L", "N", "Cm", "Cn", "T", "n", "m", "C"];
        books.Add("LevelBoxConfig", fields, [null, null, null, null, null, null, "Fcarray", null, "LCraay"], fields, [],
            ["b1", "giftbox", 10, 2, "gemred", 1, "apple", 2, 1, "cup"]);

        new BuildExcelLevelBox(books.Assets).OnStart();

        Assert.Equal(new LevelBoxConfig
        {
            Id = "b1", Xn = "giftbox", L = 10, N = 2, Cm = "gemred", Cn = 1,
            Fcarray = { new FB { T = "apple", N = 2 } }, LCraay = { new LB { C = "cup", M = 1 } },
        }, Assert.Single(LevelFiles.ReadBoxes(Output(LevelFiles.Boxes))));
    }

    [Fact]
    public void InvalidCellPreventsAllOutput()
    {
        AddLevels(Level("1", 1), Level("501", 501, sets: -2));

        var error = Assert.Throws<CellException>(() => new BuildExcelLevel(books.Assets).OnStart());

        // The second level is in row 6, and its first n is the 14th column, N.
        Assert.Equal("LevelConfig.xlsx, sheet Sheet1, cell N6: n must be a whole number from 0 up, not \"-2\"", error.Message);
        // Level 1 is valid and belongs to another file than 501, yet it isn't written either. The
        // temporary folder starts without Res, so its absence proves that.
        Assert.False(Directory.Exists(Path.Combine(books.Assets, "Res")));
    }
}
