/*
 * Reads each row of the workbook into a LevelBoxConfig and writes all of them, in row order, as
 * one packed file. NestedRecords decides which rows count and splits the lists into elements.
 */
using ProtoBufData;

namespace Tumbletray.Tables;

/// <summary>Converts the boxes that stand on boards, one in each row.</summary>
public sealed class BuildExcelLevelBox(string assets) : TableBuilder(assets)
{
    public bool OnStart(string fileName = "LevelBoxConfig") =>
        Convert($"PluginTool/ExcelFile/{fileName}.xlsx", fileName, sheet =>
        {
            var table = new NestedRecords(sheet);
            var boxes = new ListLevelBoxConfig { ListLevelCnfs = { table.Rows.Select(row => Box(table, row)) } };
            Write($"Res/Config/JsonCnf/{fileName}.json", PackedFile.Pack(boxes));
        });

    /// <summary>
    /// Empty text cells raise an error that names the cell, while empty number cells become 0. A
    /// list element with T but no n is therefore kept with N = 0.
    /// </summary>
    static LevelBoxConfig Box(NestedRecords table, int row)
    {
        var cells = table.Cells(row);
        return new LevelBoxConfig
        {
            Id = cells.Text("Id"),
            Xn = cells.Text("Xn"),
            L = cells.Number("L"),
            N = cells.Number("N"),
            Cm = cells.Text("Cm"),
            Cn = cells.Number("Cn"),
            Fcarray = { table.Elements(row, "Fcarray").Select(target => new FB { T = target.Text("T"), N = target.Number("n") }) },
            LCraay = { table.Elements(row, "LCraay").Select(content => new LB { C = content.Text("C"), M = content.Number("m") }) },
        };
    }
}
