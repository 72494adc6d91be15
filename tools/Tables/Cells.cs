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
            // A struct's own fields can't be used in a lambda.
            var table = sheet;
            int rowNumber = row;
            return columns.Where(column => table[rowNumber, column.Index] != "").Select(column => column.Field(table, rowNumber));
        }
    }

    public string Text(string field)
    {
        string text = Find(field, out int column);
        return text != "" ? text : throw InvalidCell(column, $"{field} must not be empty");
    }

    /// <summary>Returns the number in a cell, or 0 if the cell is empty.</summary>
    public uint Number(string field)
    {
        string text = Find(field, out int column);
        if (text == "") return 0;
        if (uint.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out uint number)) return number;
        throw InvalidCell(column, $"{field} must be a whole number from 0 up, not \"{text}\"");
    }

    /// <summary>Returns the number in a cell, or 0 if the cell is empty.</summary>
    public float Real(string field)
    {
        string text = Find(field, out int column);
        if (text == "") return 0;
        if (float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number)) return number;
        throw InvalidCell(column, $"{field} must be a number, not \"{text}\"");
    }

    /// <summary>Returns the texts of a JSON list. An empty cell is an empty list.</summary>
    public IEnumerable<string> Texts(string field)
    {
        if (Find(field, out int column) == "") return [];
        var list = columns.First(found => found.Index == column) with { Type = "string[]" };
        return ((JsonArray)list.Value(sheet, row)).Select(text => (string)text!);
    }

    public CellException InvalidCell(string field, string reason)
    {
        Find(field, out int column);
        return InvalidCell(column, reason);
    }

    CellException InvalidCell(int column, string reason) => sheet.InvalidCell(row, column, reason);

    string Find(string field, out int column)
    {
        foreach (var found in columns)
            if (found.Name == field) return sheet[row, column = found.Index];
        throw sheet.InvalidCell(2, columns[0].Index, $"no column {field} from here on");
    }
}
