using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Tumbletray.Game;

/// <summary>
/// Reads and writes JSON in the format of saved records: compact, with all public members. A member that is null or missing in the text
/// keeps the value that the constructor gave it.
/// </summary>
public static class JsonUtil
{
    /// <summary>Reads saved records. It ignores null in the text.</summary>
    static readonly JsonSerializer recordReader = CreateReader(new RecordContracts());

    /// <summary>
    /// Reads tables. It learns about their types, which are needed only at the start, so the garbage collector may remove it afterwards.
    /// </summary>
    static readonly WeakReference<JsonSerializer?> tableReader = new(null);

    /// <summary>Writes records and messages, and reads messages.</summary>
    static readonly JsonSerializer serializer = JsonSerializer.Create(new() { ContractResolver = recordReader.ContractResolver });

    /// <summary>Analyses a record type ahead of time. On the first use of a type, this takes longer than reading the record.</summary>
    public static void Prepare(Type record) => recordReader.ContractResolver!.ResolveContract(record);

    public static string ToJson<T>(T t)
    {
        using var text = new StringWriter(CultureInfo.InvariantCulture);
        serializer.Serialize(text, t, typeof(T));
        return text.ToString();
    }

    /// <summary>Reads a record. Throws if the text isn't valid.</summary>
    public static T FormatJson<T>(string json) => (T)FormatJson(json, typeof(T));

    public static object FormatJson(string json, Type t) => Read(json, t, recordReader);

    /// <summary>Reads a table. Throws if the text isn't valid.</summary>
    public static T FormatTable<T>(string json)
    {
        if (!tableReader.TryGetTarget(out var reader)) tableReader.SetTarget(reader = CreateReader(new RecordContracts()));
        return (T)Read(json, typeof(T), reader);
    }

    static object Read(string json, Type t, JsonSerializer reader)
    {
        using var text = new JsonTextReader(new StringReader(json));
        return reader.Deserialize(text, t) ?? throw new JsonSerializationException($"There is no {t.Name} in the text.");
    }

    static JsonSerializer CreateReader(IContractResolver contracts) =>
        JsonSerializer.Create(new() { NullValueHandling = NullValueHandling.Ignore, ContractResolver = contracts });

    /// <summary>
    /// Reads what it can. A value that doesn't fit, such as the name of an unknown booster, is skipped, and <paramref name="onSkipped"/>
    /// gets its path and the reason.
    /// </summary>
    public static T FormatTolerant<T>(string json, Action<string, string> onSkipped)
    {
        var tolerantReader = CreateReader(recordReader.ContractResolver!);
        tolerantReader.Error += (_, e) =>
        {
            onSkipped(e.ErrorContext.Path, e.ErrorContext.Error.Message);
            e.ErrorContext.Handled = true;
        };
        // The text is parsed first, so that any error here concerns a single value.
        return JToken.Parse(json).ToObject<T>(tolerantReader) ?? throw new JsonSerializationException($"There is no {typeof(T).Name} in the text.");
    }

    // Reading messages. Unlike in a saved record, null in the text replaces the value from the constructor

    public static T GetObject<T>(string data) => Convert<T>(JToken.Parse(data));

    /// <summary>Reads only one member of the message.</summary>
    public static T GetObject<T>(string data, string key) => Convert<T>(JObject.Parse(data)[key]);

    public static List<T> GetObjects<T>(string data, string key) => GetObject<List<T>>(data, key);

    static T Convert<T>(JToken? token) =>
        token is null ? throw new JsonSerializationException($"There is no {typeof(T).Name} in the text.") : token.ToObject<T>(serializer)!;

    /// <summary>
    /// Decides which members of a record are read and how. Properties with private setters are read too. A saved list replaces the one that
    /// the constructor filled. Only a list without a setter is appended to.
    /// </summary>
    sealed class RecordContracts : DefaultContractResolver
    {
        protected override JsonObjectContract CreateObjectContract(Type objectType)
        {
            var contract = base.CreateObjectContract(objectType);
            // The library's own creator would compile code for every type while the game runs.
            if (contract.DefaultCreator is not null) contract.DefaultCreator = () => Activator.CreateInstance(objectType, nonPublic: true)!;
            return contract;
        }

        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
        {
            // The delegates of PropertyAccessor can't change a struct.
            bool isPlainProperty = member is PropertyInfo { DeclaringType.IsValueType: false } && !HasJsonAttributes(member);
            var property = isPlainProperty ? DescribeProperty((PropertyInfo)member) : base.CreateProperty(member, memberSerialization);
            property.Writable |= member is PropertyInfo { SetMethod: not null };
            if (property.Writable) property.ObjectCreationHandling = ObjectCreationHandling.Replace;
            return property;
        }

        static bool HasJsonAttributes(MemberInfo member) => member.IsDefined(typeof(JsonIgnoreAttribute))
            || member.IsDefined(typeof(JsonConverterAttribute)) || member.IsDefined(typeof(JsonPropertyAttribute));

        /// <summary>
        /// Describes a property without JSON attributes, as most are. The library's own description would keep more metadata in memory and
        /// compile code for every property while the game runs.
        /// </summary>
        static JsonProperty DescribeProperty(PropertyInfo member)
        {
            var accessorType = typeof(PropertyAccessor<,>).MakeGenericType(member.DeclaringType!, member.PropertyType);
            return new()
            {
                PropertyName = member.Name, UnderlyingName = member.Name, PropertyType = member.PropertyType, DeclaringType = member.DeclaringType,
                Readable = member.GetMethod is { IsPublic: true }, ValueProvider = (IValueProvider)Activator.CreateInstance(accessorType, member)!,
            };
        }
    }

    /// <summary>Reads and writes a property through delegates.</summary>
    sealed class PropertyAccessor<TRecord, T>(PropertyInfo member) : IValueProvider where TRecord : class
    {
        readonly Func<TRecord, T>? get = member.GetMethod?.CreateDelegate<Func<TRecord, T>>();
        readonly Action<TRecord, T>? set = member.SetMethod?.CreateDelegate<Action<TRecord, T>>();

        public object? GetValue(object target) => get!((TRecord)target);

        public void SetValue(object target, object? value) => set!((TRecord)target, (T)value!);
    }
}
