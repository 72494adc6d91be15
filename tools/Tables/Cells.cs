using System.Globalization;
using System.Text.Json.Nodes;

namespace Tumbletray.Tables;

/// <summary>Reads some cells of a row by the names of their fields. Errors say which cell is wrong.</summary>
public readonly struct Cells(Sheet sheet, int row, IReadOnlyList<Column> columns)
{
    /// <summary>The cells that aren't empty, as JSON.</summary>
    public IEnumerable<KeyValuePair<string, JsonNode?>> Fields
    {
        get
        {
            var (cells, at) = (sheet, row);
            return columns.Where(column => cells[at, column.Index] != "").Select(column => column.Field(cells, at));
        }
    }

    public string Text(string field) => Find(field, out int column) is { Length: > 0 } text ? text : throw Wrong(column, $"{field} must not be empty");

    /// <summary>Returns the number in a cell, or 0 if the cell is empty.</summary>
    public uint Number(string field)
    {
        string text = Find(field, out int column);
        return text == "" ? 0
            : uint.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out uint number) ? number
            : throw Wrong(column, $"{field} must be a whole number from 0 up, not \"{text}\"");
    }

    /// <summary>Returns the number in a cell, or 0 if the cell is empty.</summary>
    public float Real(string field)
    {
        string text = Find(field, out int column);
        return text == "" ? 0
            : float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number
            : throw Wrong(column, $"{field} must be a number, not \"{text}\"");
    }

    /// <summary>Returns the texts of a JSON list. An empty cell is an empty list.</summary>
    public IEnumerable<string> Texts(string field)
    {
        if (Find(field, out int column) == "") return [];
        var list = columns.First(found => found.Index == column) with { Type = "string[]" };
        return ((JsonArray)list.Value(sheet, row)).Select(text => (string)text!);
    }

    public CellException Wrong(string field, string reason)
    {
        Find(field, out int column);
        return Wrong(column, reason);
    }

    CellException Wrong(int column, string reason) => sheet.Wrong(row, column, reason);

    string Find(string field, out int column)
    {
        foreach (var found in columns)
            if (found.Name == field) return sheet[row, column = found.Index];
        throw sheet.Wrong(2, columns[0].Index, $"no column {field} from here on");
    }
}
