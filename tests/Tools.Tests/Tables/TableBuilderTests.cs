/*
 * Tests the four builders that turn workbooks into JSON tables, each with its own layout of
 * heading rows and its own rule for empty cells and rows. Every test adds a workbook to a
 * temporary assets folder, runs one builder and compares the JSON it wrote. The last test builds a
 * valid table first, to show that a failed build leaves both the old table and the workbook in
 * place.
 */
using System.Text.Json.Nodes;
using Tumbletray.Tables;

namespace Tumbletray.Tools.Tests;

public sealed class TableBuilderTests : IDisposable
{
    readonly Workbooks books = new();

    public void Dispose() => books.Dispose();

    /// <summary>
    /// Compares parsed values, so whitespace and the order of properties don't matter. The actual
    /// text is shown on failure.
    /// </summary>
    void AssertJson(string expected, string output) =>
        Assert.True(JsonNode.DeepEquals(JsonNode.Parse(expected), JsonNode.Parse(books[output])), books[output]);

    [Fact]
    public void FlatRecordsSupportEveryTypeOfCell()
    {
        // The column without a field name is left out, and the blank row is skipped instead of
        // ending the table. In the last row, empty numbers become -1 and an empty json cell
        // becomes an empty string.
        books.Add("Shop",
            ["number", "text", "list", "share", "switch", "hint", "not read"],
            ["Id", "Name", "Rewards", "Off", "Open", "Hint", ""],
            ["int", "string", "int[][]", "float", "bool", "json", "int"],
            [1, """say "hi"\nC:\dir""", "[[1,2],[3]]", 0.85, true, """{"a":1}""", 7],
            [],
            [null, "ünï", "[]", null, false]);

        Assert.True(new BuildExcel1(books.Assets).OnStart("Shop", true, "DB"));

        AssertJson("""
            [{"Id":1,"Name":"say \"hi\"\nC:\\dir","Rewards":[[1,2],[3]],"Off":0.85,"Open":true,"Hint":"{\"a\":1}"},
             {"Id":-1,"Name":"ünï","Rewards":[],"Off":-1,"Open":false,"Hint":""}]
            """, "Shop.json");
        string record = File.ReadAllText(Path.Combine(books.Assets, "Script/Config/model/ShopDB.cs"));
        Assert.Contains("public class ShopDB", record);
        Assert.Contains("public int[][] Rewards { get; set; } = [];", record);
        Assert.Contains("public string Hint { get; set; } = \"\";", record);
    }

    [Fact]
    public void NestedListsLeaveOutEmptyCells()
    {
        // Rewards stands above the first PropID, and each repeated PropID begins another item. An
        // empty cell leaves out its property, an item without cells is left out, and so is a list
        // without items. Unlike in the flat layout, the blank row ends the table.
        books.Add("Gift",
            ["number", "name", "rate", "item", "amount", "item", "amount"],
            [null, null, null, "Rewards"],
            ["Id", "Name", "Rate", "PropID", "PropNum", "PropID", "PropNum"],
            ["int", "string", "float", "int", "int", "int", "int"],
            [1, "Gift", null, 1001, 5, 1002],
            [2, "Gap", 0.5, 1001, null, 1002, 7],
            [3, "Second only", 1, null, null, 1002, 7],
            [4, "None"],
            [],
            [5, "Below the end"]);

        new BuildExcel2(books.Assets).OnStart("Gift");

        AssertJson("""
            [{"Id":1,"Name":"Gift","Rewards":[{"PropID":1001,"PropNum":5},{"PropID":1002}]},
             {"Id":2,"Name":"Gap","Rate":0.5,"Rewards":[{"PropID":1001},{"PropID":1002,"PropNum":7}]},
             {"Id":3,"Name":"Second only","Rate":1,"Rewards":[{"PropID":1002,"PropNum":7}]},
             {"Id":4,"Name":"None"}]
            """, "Gift.json");
    }

    [Fact]
    public void TextsEndAtTheFirstRowWithoutAKey()
    {
        // ID2 has a key but no text, so it stays with an empty text. The row without a key ends
        // the table even though it has a text, and ID3 below it isn't read.
        books.Add("Language/Hints", ["key", "text"], [], [], ["ID1", "Pick \"three\""], ["ID2"], [null, "lost"], ["ID3", "below"]);

        new BuildExcel3(books.Assets).OnStart("Hints");

        AssertJson("""{"ID1":"Pick \"three\"","ID2":""}""", "language/Hints.json");
    }

    [Fact]
    public void EachRecordCanHaveItsOwnFile()
    {
        books.Add("Rooms", ["number"], [], ["Id"], ["int"], [7], [8]);

        new BuildExcel4(books.Assets).OnStart("Room", "Assets/Res/Config/JsonCnf/rooms", "Assets/PluginTool/ExcelFile/Rooms.xlsx");

        // Files are numbered by the position of the row from 1, not by Id: the record with Id 7 is
        // in Room1.
        AssertJson("""{"Id":7}""", "rooms/Room1.json");
        AssertJson("""{"Id":8}""", "rooms/Room2.json");
    }

    [Theory]
    [InlineData("int", "seven")]
    [InlineData("int", 1.5)]
    [InlineData("int[]", "[1,2")]
    [InlineData("int[]", "[1,\"2\"]")]
    [InlineData("int[]", null)]
    [InlineData("bool", 1)]
    [InlineData("PropsClass", "5")]
    public void InvalidCellIsReportedAndTheOldTableIsKept(string type, object? cell)
    {
        // The first build has to succeed, so that there is an old table to compare with after the
        // failure.
        books.Add("Shop", ["a", "b"], ["Id", "Value"], ["int", "json"], [1, "old"]);
        new BuildExcel1(books.Assets).OnStart("Shop");
        string old = books["Shop.json"];
        books.Add("Shop", ["a", "b"], ["Id", "Value"], ["int", type], [1, cell]);

        // IsDeleteFile is on, so the workbook's survival below shows that a failed build doesn't
        // delete its source.
        var error = Assert.Throws<CellException>(() => new BuildExcel1(books.Assets) { IsDeleteFile = true }.OnStart("Shop"));

        // The three heading rows put the only record in row 4, and the cell under test is in
        // column B.
        Assert.StartsWith("Shop.xlsx, sheet Sheet1, cell B4: ", error.Message);
        Assert.Equal(old, books["Shop.json"]);
        Assert.True(File.Exists(Path.Combine(books.Assets, "PluginTool/ExcelFile/Shop.xlsx")));
    }
}
