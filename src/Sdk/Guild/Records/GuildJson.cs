using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tumbletray.Sdk;

/// <summary>Reads and writes the small JSON objects in messages. Messages from other players can contain anything.</summary>
static class GuildJson
{
    public static string Write(params JProperty[] properties) => new JObject([.. properties]).ToString(Formatting.None);

    /// <exception cref="JsonReaderException">The text isn't a JSON object.</exception>
    public static JObject Read(string text)
    {
        // Otherwise the reader would convert a player's name that looks like a date.
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None, MaxDepth = 8 };
        return JObject.Load(reader);
    }

    /// <inheritdoc cref="Long"/>
    public static int Int(JObject json, string key) => checked((int)Long(json, key));

    /// <summary>Also accepts a number in quotes.</summary>
    public static long Long(JObject json, string key) => (long)Value(json, key);

    public static string Text(JObject json, string key) => (string?)Value(json, key) ?? "";

    /// <summary>
    /// Escapes an extension text: a text, often JSON itself, that the game adds to a message. <see cref="Write"/> then escapes it a
    /// second time, as receivers expect.
    /// </summary>
    public static string Escaped(string extension)
    {
        string quoted = JsonConvert.ToString(extension);
        return quoted[1..^1];
    }

    /// <summary>Reads an extension text, or "" if there is none. Some senders escape it only once.</summary>
    public static string Extents(JObject json, string key)
    {
        if (!json.ContainsKey(key)) return "";
        string text = Text(json, key);
        try
        {
            return JsonConvert.DeserializeObject<string>($"\"{text}\"") ?? text;
        }
        catch (JsonException)
        {
            return text;
        }
    }

    static JToken Value(JObject json, string key) => json[key] ?? throw new InvalidDataException($"There is no \"{key}\" in the content.");
}
