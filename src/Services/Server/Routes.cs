using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Tumbletray.Services;

/// <summary>Which request does what: for each path its kind of message and the work that answers it.</summary>
sealed class Routes(Town town)
{
    /// <param name="message">What came in the body, unscrambled and unpacked.</param>
    /// <param name="key">The application key that the request was sent with.</param>
    /// <param name="proof">What the player has shown with it, see <see cref="People.Acting"/>.</param>
    delegate IMessage? Route(byte[] message, string key, string proof);

    readonly Dictionary<string, Route> all = [];
    readonly Dictionary<string, MessageDescriptor> kinds = [];

    /// <summary>The kind of message that each path takes.</summary>
    public IReadOnlyDictionary<string, MessageDescriptor> Kinds => kinds;

    /// <summary>The answer's message, or null when success is all there is to say.</summary>
    /// <exception cref="Refusal"/>
    /// <exception cref="InvalidProtocolBufferException"/>
    public IMessage? Answer(string path, byte[] message, string key, string proof = "") =>
        all.TryGetValue(path, out var route) ? route(message, key, proof) : throw new Refusal(Refusal.Unknown);

    public void Add<T>(string path, Func<T, IMessage?> answer) where T : class, IMessage<T>, new()
    {
        kinds[path] = new T().Descriptor;
        all.Add(path, (bytes, key, proof) =>
        {
            var message = Clean<T>().ParseFrom(bytes);
            if (!IsFrom(message, key)) throw new Refusal(Refusal.NotAllowed);
            return town.Do(() =>
            {
                town.People.Proof = proof;
                return answer(message);
            });
        });
    }

    public void Add<T>(string path, Action<T> work) where T : class, IMessage<T>, new() => Add<T>(path, message =>
    {
        work(message);
        return null;
    });

    /// <summary>A message names the game that sends it, and in a list each part does.</summary>
    static bool IsFrom(IMessage message, string key) =>
        (message.Descriptor.FindFieldByName("app_key") ?? message.Descriptor.FindFieldByName("bundle_id")) is { } field
            ? (string)field.Accessor.GetValue(message) == key
            : message.Descriptor.Fields.InDeclarationOrder().All(list =>
                ((IEnumerable)list.Accessor.GetValue(message)).Cast<IMessage>().All(part => IsFrom(part, key)));

    /// <summary>Reads messages without keeping what this version doesn't know: it would only be stored and sent on.</summary>
    public static MessageParser<T> Clean<T>() where T : class, IMessage<T>, new() => Parsers<T>.Clean;

    static class Parsers<T> where T : class, IMessage<T>, new()
    {
        public static readonly MessageParser<T> Clean = new MessageParser<T>(() => new T()).WithDiscardUnknownFields(true);
    }
}
