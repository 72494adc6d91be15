/*
 * Turns each row that NestedRecords accepts into a JSON object and writes them together as one
 * list. With isCreateDB it also writes a record class from the table's fields; the postfix affects
 * only that class, not the JSON file's name.
 */
namespace Tumbletray.Tables;

/// <summary>Converts records that end with lists of small records.</summary>
public sealed class BuildExcel2(string assets) : TableBuilder(assets)
{
    public bool OnStart(string fileName, bool isCreateDB = false, string postfix = "") =>
        Convert($"PluginTool/ExcelFile/{fileName}.xlsx", fileName, sheet =>
        {
            var table = new NestedRecords(sheet);
            string[] records = [.. table.Rows.Select(row => Json(table.Record(row)))];
            if (isCreateDB)
                WriteText(RecordClass.Path(fileName + postfix), RecordClass.Text(fileName + postfix, table.Fields));
            WriteJson($"Res/Config/JsonCnf/{fileName}.json", '[', records, ']');
        });
}
