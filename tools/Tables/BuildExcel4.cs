namespace Tumbletray.Tables;

/// <summary>As <see cref="BuildExcel2"/>, but each record gets a file of its own, numbered from 1.</summary>
public sealed class BuildExcel4(string assets) : TableBuilder(assets)
{
    /// <param name="fileFoler">Where the files go; like the workbook's path it begins with "Assets".</param>
    /// <param name="targetFile">The workbook.</param>
    public bool OnStart(string fileName, string fileFoler, string targetFile) =>
        Convert(BelowAssets(targetFile), fileName, sheet =>
        {
            var table = new NestedRecords(sheet);
            string[] records = [.. table.Rows.Select(row => Json(table.Record(row)))];
            for (int at = 0; at < records.Length; at++)
                WriteText($"{BelowAssets(fileFoler)}/{fileName}{at + 1}.json", records[at]);
            Console.WriteLine("完成转换============");
        });

    static string BelowAssets(string path) => path.StartsWith("Assets/", StringComparison.Ordinal)
        ? path["Assets/".Length..]
        : throw new ArgumentException($"\"{path}\" does not begin with Assets/");
}
