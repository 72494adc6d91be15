using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Tumbletray.Tables;

/// <summary>A column as its heading rows describe it. It converts its cells to JSON values.</summary>
public sealed record Column(int Index, string Name, string Type, string Comment = "")
{
    public KeyValuePair<string, JsonNode?> Field(Sheet sheet, int row) => new(Name, Value(sheet, row));

    public JsonNode Value(Sheet sheet, int row)
    {
        string text = sheet[row, Index];
        return Type switch
        {
            "json" => text,
            "string" => Unescape(text),
            // An empty number means -1. An empty list has to be written as [].
            _ => Parse(text == "" ? "-1" : text) ?? throw sheet.InvalidCell(row, Index, $"\"{text}\" is not of type {Type}"),
        };
    }

    JsonNode? Parse(string text)
    {
        try
        {
            var value = JsonNode.Parse(text);
            return Fits(Type, value) ? value : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static bool Fits(string type, JsonNode? value) => type switch
    {
        "int" => value is JsonValue number && number.TryGetValue<int>(out _),
        "uint" => value is JsonValue number && number.TryGetValue<uint>(out _),
        "long" => value is JsonValue number && number.TryGetValue<long>(out _),
        "float" or "double" => value?.GetValueKind() == JsonValueKind.Number,
        "bool" => value?.GetValueKind() is JsonValueKind.True or JsonValueKind.False,
        "string" => value?.GetValueKind() == JsonValueKind.String,
        _ when ElementType(type) is { } elementType => value is JsonArray list && list.All(part => Fits(elementType, part)),
        _ => value is JsonObject,
    };

    /// <summary>Returns the element type of a list type, or null for any other type.</summary>
    static string? ElementType(string type) =>
        type.EndsWith("[]", StringComparison.Ordinal) ? type[..^2]
        : type.StartsWith("List<", StringComparison.Ordinal) ? type[5..^1]
        : null;

    /// <summary>Replaces escapes such as \n and \" as in JSON. Any other quote or backslash stays as it is.</summary>
    static string Unescape(string text)
    {
        var plain = new StringBuilder();
        for (int i = 0; i < text.Length; i++)
        {
            int escape = text[i] == '\\' && i + 1 < text.Length ? "\"\\/nrt".IndexOf(text[i + 1]) : -1;
            plain.Append(escape < 0 ? text[i] : "\"\\/\n\r\t"[escape]);
            if (escape >= 0) i++;
        }
        return plain.ToString();
    }
}
