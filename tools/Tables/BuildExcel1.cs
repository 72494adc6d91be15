using System.Text.Json.Nodes;

namespace Tumbletray.Tables;

/// <summary>
/// Converts flat records. The heading rows are comment, field name and type. Columns end before the first one without a name, and empty
/// rows are left out.
/// </summary>
public sealed class BuildExcel1(string assets) : TableBuilder(assets)
{
    const int FirstRow = 3;

    public bool OnStart(string fileName, bool isCreateDB = false, string postfix = "") =>
        Convert($"PluginTool/ExcelFile/{fileName}.xlsx", fileName, sheet =>
        {
            Column[] columns = [.. Enumerable.Range(0, sheet.ColumnsIn(1)).Select(i => new Column(i, sheet[1, i], sheet[2, i], sheet[0, i]))];
            var records = new List<string>();
            for (int row = FirstRow; row < sheet.RowCount; row++)
                if (columns.Any(column => sheet[row, column.Index] != ""))
                    records.Add(Json(new JsonObject(columns.Select(column => column.Field(sheet, row)))));

            if (isCreateDB)
                WriteText(RecordClass.Path(fileName + postfix), RecordClass.Text(fileName + postfix, columns));
            WriteJson($"Res/Config/JsonCnf/{fileName}.json", '[', records, ']');
        });
}
