namespace Tumbletray.Tables;

/// <summary>Converts texts by key. They are in the first two columns below three heading rows, up to the first row without a key.</summary>
public sealed class BuildExcel3(string assets) : TableBuilder(assets)
{
    const int FirstRow = 3;

    static readonly Column Key = new(0, "key", "string"), Value = new(1, "text", "string");

    public bool OnStart(string fileName) =>
        Convert($"PluginTool/ExcelFile/Language/{fileName}.xlsx", fileName, sheet =>
        {
            var texts = new List<string>();
            for (int row = FirstRow; sheet[row, 0] != ""; row++)
                texts.Add($"{Json(Key.Value(sheet, row))}: {Json(Value.Value(sheet, row))}");
            WriteJson($"Res/Config/JsonCnf/language/{fileName}.json", '{', texts, '}');
        });
}
