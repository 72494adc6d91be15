namespace Tumbletray.Tables;

/// <summary>Converts like <see cref="BuildExcel2"/>, but writes each record to a file of its own, numbered from 1.</summary>
public sealed class BuildExcel4(string assets) : TableBuilder(assets)
{
    /// <param name="outputFolder">The output folder. Its path must begin with "Assets/", like that of the workbook.</param>
    /// <param name="targetFile">The path of the workbook.</param>
    public bool OnStart(string fileName, string outputFolder, string targetFile) =>
        Convert(BelowAssets(targetFile), fileName, sheet =>
        {
            var table = new NestedRecords(sheet);
            string[] records = [.. table.Rows.Select(row => Json(table.Record(row)))];
            for (int i = 0; i < records.Length; i++)
                WriteText($"{BelowAssets(outputFolder)}/{fileName}{i + 1}.json", records[i]);
            Console.WriteLine("完成转换============");
        });

    static string BelowAssets(string path) => path.StartsWith("Assets/", StringComparison.Ordinal)
        ? path["Assets/".Length..]
        : throw new ArgumentException($"\"{path}\" does not begin with Assets/");
}
