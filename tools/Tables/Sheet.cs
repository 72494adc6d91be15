using System.Globalization;
using MiniExcelLibs;

namespace Tumbletray.Tables;

/// <summary>Thrown for a cell with an invalid value. The message says which cell it is.</summary>
public sealed class CellException(string workbook, string sheet, string cell, string reason)
    : Exception($"{workbook}, sheet {sheet}, cell {cell}: {reason}");

/// <summary>The first sheet of a workbook as text. Rows and columns count from 0.</summary>
public sealed class Sheet
{
    readonly string workbook, name;
    readonly List<string[]> rows;

    public int RowCount => rows.Count;

    public Sheet(string path)
    {
        workbook = Path.GetFileName(path);
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        name = file.GetSheetNames()[0];
        rows = [.. file.Query(useHeaderRow: false, sheetName: name).Cast<IDictionary<string, object?>>()
            .Select((row, number) => row.Values.Select((value, column) => Text(value, number, column)).ToArray())];
    }

    public string this[int row, int column] => row < rows.Count && column < rows[row].Length ? rows[row][column] : "";

    /// <summary>Returns the number of columns before the first empty cell of a row.</summary>
    public int ColumnsIn(int row)
    {
        int count = 0;
        while (this[row, count] != "") count++;
        return count;
    }

    public CellException InvalidCell(int row, int column, string reason) => new(workbook, name, Letters(column) + (row + 1), reason);

    // Numbers are written without the machine's culture, because a German one would use a decimal comma.
    string Text(object? value, int row, int column) => value switch
    {
        null => "",
        bool truth => truth ? "true" : "false",
        DateTime => throw InvalidCell(row, column, "the sheet made a date of this; give the cell the format \"text\""),
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString()!,
    };

    static string Letters(int column) => (column >= 26 ? Letters(column / 26 - 1) : "") + (char)('A' + column % 26);
}
