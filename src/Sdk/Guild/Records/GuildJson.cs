using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tumbletray.Sdk;

/// <summary>The small JSON objects inside messages. Those that are read come from strangers.</summary>
static class GuildJson
{
    public static string Write(params JProperty[] properties) => new JObject([.. properties]).ToString(Formatting.None);

    /// <exception cref="JsonReaderException">It is no JSON object.</exception>
    public static JObject Read(string text)
    {
        // A name that looks like a date stays a name.
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None, MaxDepth = 8 };
        return JObject.Load(reader);
    }

    public static int Int(JObject json, string key) => checked((int)Long(json, key));

    /// <summary>A number may also come as digits.</summary>
    public static long Long(JObject json, string key) => (long)Value(json, key);

    public static string Text(JObject json, string key) => (string?)Value(json, key) ?? "";

    /// <summary>An extension is escaped a second time before it goes into its object.</summary>
    public static string Escaped(string extents) => JsonConvert.ToString(extents)[1..^1];

    /// <summary>An extension that may be missing. Some senders don't escape it twice.</summary>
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
