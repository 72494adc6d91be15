using System.Text.Json.Nodes;

namespace Tumbletray.Tables;

/// <summary>
/// A sheet of records that end with lists of small records. The heading rows are comment, list name, field name and type. Columns end
/// before the first one without a comment. A list's name stands above its first column, and its fields repeat for each element that a row
/// can have. Empty cells are left out of a record, except for the first one.
/// </summary>
public sealed class NestedRecords
{
    const int FirstRow = 4;

    readonly Sheet sheet;
    readonly List<Column> plain = [];
    readonly List<(Column Heading, List<List<Column>> Elements)> lists = [];

    public NestedRecords(Sheet sheet)
    {
        this.sheet = sheet;
        for (int i = 0; i < sheet.ColumnsIn(0); i++)
        {
            var column = new Column(i, sheet[2, i], sheet[3, i], sheet[0, i]);
            string list = sheet[1, i];
            if (list != "") lists.Add((new Column(i, list, $"List<{list}>", column.Comment), []));
            if (lists.Count == 0) plain.Add(column);
            else
            {
                var elements = lists[^1].Elements;
                if (elements.Count == 0 || elements[0][0].Name == column.Name) elements.Add([]);
                elements[^1].Add(column);
            }
        }
    }

    /// <summary>The fields of a record, followed by one column for each of its lists.</summary>
    public IEnumerable<Column> Fields => plain.Concat(lists.Select(list => list.Heading));

    /// <summary>
    /// The rows that contain records. The first row always counts. The others end before the first one whose first cell is empty.
    /// </summary>
    public IEnumerable<int> Rows =>
        Enumerable.Range(FirstRow, Math.Max(sheet.RowCount - FirstRow, 0)).TakeWhile(row => row == FirstRow || sheet[row, 0] != "");

    public JsonObject Record(int row)
    {
        var record = new JsonObject(plain.Where(column => column.Index == 0 || IsFilled(row, column)).Select(column => column.Field(sheet, row)));
        foreach (var (heading, _) in lists)
            if (Elements(row, heading.Name).ToArray() is { Length: > 0 } elements)
                record.Add(heading.Name, new JsonArray([.. elements.Select(element => new JsonObject(element.Fields))]));
        return record;
    }

    public Cells Cells(int row) => new(sheet, row, plain);

    /// <summary>The elements of a row's list that aren't completely empty.</summary>
    public IEnumerable<Cells> Elements(int row, string list) =>
        lists.Where(found => found.Heading.Name == list).SelectMany(found => found.Elements)
            .Where(element => element.Exists(column => IsFilled(row, column)))
            .Select(element => new Cells(sheet, row, element));

    bool IsFilled(int row, Column column) => sheet[row, column.Index] != "";
}
