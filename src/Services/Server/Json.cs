using System.Buffers;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Tumbletray.Services;

/// <summary>Reads and writes the small JSON texts inside messages.</summary>
static class Json
{
    // The default encoder would write quotation marks and all letters outside ASCII as \uXXXX, which makes texts much longer.
    static readonly JsonWriterOptions writerOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    static readonly JsonSerializerOptions serializerOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Returns a JSON object with these keys in this order. A value is a string, a number or a list of pairs.</summary>
    public static string Object(params ReadOnlySpan<(string Key, object Value)> pairs)
    {
        var text = new ArrayBufferWriter<byte>(256);
        using (var writer = new Utf8JsonWriter(text, writerOptions)) Write(writer, pairs);
        return Encoding.UTF8.GetString(text.WrittenSpan);
    }

    static void Write(Utf8JsonWriter writer, ReadOnlySpan<(string, object)> pairs)
    {
        writer.WriteStartObject();
        foreach (var (key, value) in pairs)
        {
            writer.WritePropertyName(key);
            if (value is string text) writer.WriteStringValue(text);
            else if (value is List<(string, object)> inner) Write(writer, [.. inner]);
            else writer.WriteNumberValue(Convert.ToInt64(value));
        }
        writer.WriteEndObject();
    }

    /// <summary>Returns the same JSON object with one number replaced. A text that isn't a JSON object is returned unchanged.</summary>
    public static string WithNumber(string text, string key, long number)
    {
        try
        {
            if (JsonNode.Parse(text) is not JsonObject changed) return text;
            changed[key] = number;
            return changed.ToJsonString(serializerOptions);
        }
        catch (Exception e) when (e is JsonException or ArgumentException or InvalidOperationException)
        {
            return text;
        }
    }

    /// <summary>Reads a whole number from untrusted JSON. Returns <paramref name="defaultValue"/> if there is none.</summary>
    public static long Number(string text, string key, long defaultValue) => Find(text, key, value => value.ValueKind switch
    {
        JsonValueKind.Number when value.TryGetInt64(out long number) => number,
        JsonValueKind.String when long.TryParse(value.GetString(), out long number) => number,
        _ => defaultValue,
    }, defaultValue);

    public static string Text(string text, string key) =>
        Find(text, key, value => value.ValueKind == JsonValueKind.String ? value.GetString()! : "", "");

    static T Find<T>(string text, string key, Func<JsonElement, T> read, T defaultValue)
    {
        try
        {
            using var parsed = JsonDocument.Parse(text, new() { MaxDepth = 8 });
            var root = parsed.RootElement;
            return root.ValueKind == JsonValueKind.Object && root.TryGetProperty(key, out var value) ? read(value) : defaultValue;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            return defaultValue;
        }
    }
}
