using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Tumbletray.Services;

/// <summary>Maps each request path to its message type and to the method that answers it.</summary>
sealed class Routes(Town town)
{
    /// <param name="message">The decoded content of the request.</param>
    /// <param name="key">The application key that the request was sent with.</param>
    /// <param name="proof">The player's proof of identity, see <see cref="People.Acting"/>.</param>
    delegate IMessage? Route(byte[] message, string key, string proof);

    readonly Dictionary<string, Route> all = [];
    readonly Dictionary<string, MessageDescriptor> kinds = [];

    /// <summary>The message type of each path.</summary>
    public IReadOnlyDictionary<string, MessageDescriptor> Kinds => kinds;

    /// <summary>Returns the response message. Null means success without any data.</summary>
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

    /// <summary>Whether the message names the app key with which it was sent. In a list, each entry has to.</summary>
    static bool IsFrom(IMessage message, string key) =>
        (message.Descriptor.FindFieldByName("app_key") ?? message.Descriptor.FindFieldByName("bundle_id")) is { } field
            ? (string)field.Accessor.GetValue(message) == key
            : message.Descriptor.Fields.InDeclarationOrder().All(list =>
                ((IEnumerable)list.Accessor.GetValue(message)).Cast<IMessage>().All(part => IsFrom(part, key)));

    /// <summary>Returns a parser that drops unknown fields. Otherwise they would be stored and sent on.</summary>
    public static MessageParser<T> Clean<T>() where T : class, IMessage<T>, new() => Parsers<T>.Clean;

    static class Parsers<T> where T : class, IMessage<T>, new()
    {
        public static readonly MessageParser<T> Clean = new MessageParser<T>(() => new T()).WithDiscardUnknownFields(true);
    }
}
