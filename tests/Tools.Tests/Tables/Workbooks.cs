/*
 * Writes the workbooks of a test to the folder where the builders look for them, and reads back
 * the JSON they produce. Disposing it deletes the whole folder.
 */
using MiniExcelLibs;

namespace Tumbletray.Tools.Tests;

/// <summary>A temporary assets folder for one test, with small workbooks.</summary>
sealed class Workbooks : IDisposable
{
    public string Assets { get; } = Directory.CreateTempSubdirectory("tables").FullName;

    public void Add(string name, params object?[][] rows)
    {
        int columns = rows.Max(row => row.Length);
        string path = Path.Combine(Assets, "PluginTool/ExcelFile", name + ".xlsx");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Short rows are filled up with nulls, so that all rows have the same keys. An empty array
        // thus becomes a blank row.
        var cells = rows.Select(row => Enumerable.Range(0, columns).ToDictionary(column => $"{column:00}", column => row.ElementAtOrDefault(column)));
        MiniExcel.SaveAs(path, cells, printHeader: false, overwriteFile: true);
    }

    public string this[string output] => File.ReadAllText(Path.Combine(Assets, "Res/Config/JsonCnf", output));

    public void Dispose() => Directory.Delete(Assets, recursive: true);
}
