using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Tumbletray.Game;

/// <summary>
/// JSON as saved records use it: written compactly with all public members. What is null or missing when read keeps the
/// value that the record's constructor gave it.
/// </summary>
public static class JsonUtil
{
    static readonly JsonSerializer
        reader = ReaderWith(new RecordContracts()),
        writer = JsonSerializer.Create(new() { ContractResolver = reader.ContractResolver });

    /// <summary>Finds out now how a record is read, which takes longer than reading it.</summary>
    public static void Prepare(Type record) => reader.ContractResolver!.ResolveContract(record);

    public static string ToJson<T>(T t)
    {
        using var text = new StringWriter(CultureInfo.InvariantCulture);
        writer.Serialize(text, t, typeof(T));
        return text.ToString();
    }

    public static T FormatJson<T>(string json) => (T)FormatJson(json, typeof(T));

    public static object FormatJson(string json, Type t) => Read(json, t, reader);

    /// <summary>The same for what is read only once: how that is done is forgotten with it.</summary>
    public static T FormatOnce<T>(string json) => (T)Read(json, typeof(T), ReaderWith(new RecordContracts()));

    static object Read(string json, Type t, JsonSerializer reader)
    {
        using var text = new JsonTextReader(new StringReader(json));
        return reader.Deserialize(text, t) ?? throw new JsonSerializationException($"There is no {t.Name} in the text.");
    }

    static JsonSerializer ReaderWith(IContractResolver contracts) =>
        JsonSerializer.Create(new() { NullValueHandling = NullValueHandling.Ignore, ContractResolver = contracts });

    /// <summary>Leaves out what doesn't fit, such as the name of an unknown booster, and tells the place and the reason.</summary>
    public static T FormatReadable<T>(string json, Action<string, string> leftOut)
    {
        var patient = ReaderWith(reader.ContractResolver!);
        patient.Error += (_, e) =>
        {
            leftOut(e.ErrorContext.Path, e.ErrorContext.Error.Message);
            e.ErrorContext.Handled = true;
        };
        // Parsed before, so that whatever fails here is a single value.
        return JToken.Parse(json).ToObject<T>(patient) ?? throw new JsonSerializationException($"There is no {typeof(T).Name} in the text.");
    }

    public static T GetObject<T>(string data) => Convert<T>(JToken.Parse(data));

    public static T GetObject<T>(string data, string key) => Convert<T>(JObject.Parse(data)[key]);

    public static List<T> GetObjects<T>(string data, string key) => GetObject<List<T>>(data, key);

    static T Convert<T>(JToken? token) =>
        token is null ? throw new JsonSerializationException($"There is no {typeof(T).Name} in the text.") : token.ToObject<T>(writer)!;

    /// <summary>
    /// Private setters serve too. A list that the constructor filled is replaced by the saved one, not lengthened by it;
    /// only lists without any setter are.
    /// </summary>
    sealed class RecordContracts : DefaultContractResolver
    {
        protected override JsonObjectContract CreateObjectContract(Type objectType)
        {
            var contract = base.CreateObjectContract(objectType);
            if (contract.DefaultCreator is not null) contract.DefaultCreator = () => Activator.CreateInstance(objectType, nonPublic: true)!;
            return contract;
        }

        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
        {
            var property = member is PropertyInfo { DeclaringType.IsValueType: false } plain && !HasRules(plain)
                ? Plain(plain)
                : base.CreateProperty(member, memberSerialization);
            property.Writable |= member is PropertyInfo { SetMethod: not null };
            if (property.Writable) property.ObjectCreationHandling = ObjectCreationHandling.Replace;
            return property;
        }

        static bool HasRules(PropertyInfo member) => member.IsDefined(typeof(JsonIgnoreAttribute))
            || member.IsDefined(typeof(JsonConverterAttribute)) || member.IsDefined(typeof(JsonPropertyAttribute));

        /// <summary>
        /// Most have no rules of their own. For these the library would remember all that there is to know about their types, and have code
        /// compiled for each while the game runs.
        /// </summary>
        static JsonProperty Plain(PropertyInfo member)
        {
            var way = typeof(Way<,>).MakeGenericType(member.DeclaringType!, member.PropertyType);
            return new()
            {
                PropertyName = member.Name, UnderlyingName = member.Name, PropertyType = member.PropertyType, DeclaringType = member.DeclaringType,
                Readable = member.GetMethod is { IsPublic: true }, ValueProvider = (IValueProvider)Activator.CreateInstance(way, member)!,
            };
        }
    }

    /// <summary>The way to a property's value.</summary>
    sealed class Way<TRecord, T>(PropertyInfo member) : IValueProvider where TRecord : class
    {
        readonly Func<TRecord, T>? get = member.GetMethod?.CreateDelegate<Func<TRecord, T>>();
        readonly Action<TRecord, T>? set = member.SetMethod?.CreateDelegate<Action<TRecord, T>>();

        public object? GetValue(object target) => get!((TRecord)target);

        public void SetValue(object target, object? value) => set!((TRecord)target, (T)value!);
    }
}
