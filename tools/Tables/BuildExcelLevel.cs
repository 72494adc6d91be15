/*
 * Reads each row of the workbook into a LevelCnf, groups these by the file number that LevelFiles
 * gives for their L, and writes each group as one packed file.
 */
using ProtoBufData;

namespace Tumbletray.Tables;

/// <summary>Converts levels. Each row is a layout, and rows with the same L are layouts of one level.</summary>
public sealed class BuildExcelLevel(string assets) : TableBuilder(assets)
{
    public bool OnStart(string fileName = "LevelConfig") =>
        Convert($"PluginTool/ExcelFile/{fileName}.xlsx", fileName, sheet =>
        {
            var table = new NestedRecords(sheet);
            // ToLookup converts all rows at once, so an invalid cell stops the conversion before
            // the first level file is written. Layouts keep the order of their rows within a file.
            var levels = table.Rows.Select(row => Level(table, row)).ToLookup(level => LevelFiles.FileNumberOf((int)level.L));
            foreach (var file in levels)
                Write($"Res/Config/JsonCnf/Level/{fileName}{file.Key}.json", PackedFile.Pack(new ListLevelCnf { ListLevelCnfs = { file } }));
        });

    static LevelCnf Level(NestedRecords table, int row)
    {
        var cells = table.Cells(row);
        var level = new LevelCnf
        {
            ID = cells.Text("ID"),
            L = cells.Number("L"),
            V = cells.Text("V"),
            D = Grade(cells.Text("D")),
            T = cells.Number("T"),
            A = cells.Number("A"),
            E = cells.Number("E"),
            M1 = cells.Real("M1"),
            M2 = cells.Real("M2"),
            M3 = cells.Real("M3"),
            M4 = cells.Real("M4"),
        };
        // An empty cell reads as 0 too, so this also rejects rows without a level number.
        if (level.L == 0) throw cells.InvalidCell("L", "levels count from 1");
        level.MD.Add(cells.Texts("MD"));
        // Completely empty elements are skipped, but one with a number and no T is an error,
        // because Text rejects empty cells.
        level.Fcarray.Add(table.Elements(row, "Fcarray").Select(target => new Fc { T = target.Text("T"), N = target.Number("n") }));
        level.LCraay.Add(table.Elements(row, "LCraay").Select(content => new LC { C = content.Text("C"), M = content.Number("m") }));
        return level;
    }

    /// <summary>
    /// Other names pass unchanged, so a cell that already holds "2" gives the same grade as "Hard".
    /// </summary>
    static string Grade(string name) => name switch { "Normal" => "1", "Hard" => "2", "ExtremeHard" => "3", _ => name };
}
