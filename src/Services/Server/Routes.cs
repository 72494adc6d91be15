using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Tumbletray.Services;

/// <summary>Maps each request path to its message type and to the method that answers it.</summary>
sealed class Routes(Backend backend)
{
    /// <param name="message">The decoded content of the request.</param>
    /// <param name="key">The application key that the request was sent with.</param>
    /// <param name="proof">The player's proof of identity, see <see cref="Players.GetSender"/>.</param>
    delegate IMessage? RequestHandler(byte[] message, string key, string proof);

    readonly Dictionary<string, RequestHandler> handlers = [];
    readonly Dictionary<string, MessageDescriptor> messageTypes = [];

    /// <summary>The message type of each path.</summary>
    public IReadOnlyDictionary<string, MessageDescriptor> MessageTypes => messageTypes;

    /// <summary>Returns the response message. Null means success without any data.</summary>
    /// <exception cref="RefusalException"/>
    /// <exception cref="InvalidProtocolBufferException"/>
    public IMessage? Handle(string path, byte[] message, string key, string proof = "") =>
        handlers.TryGetValue(path, out var handler) ? handler(message, key, proof) : throw new RefusalException(Refusal.NotFound);

    public void Add<T>(string path, Func<T, IMessage?> handle) where T : class, IMessage<T>, new()
    {
        messageTypes[path] = new T().Descriptor;
        handlers.Add(path, (bytes, key, proof) =>
        {
            var message = ParserOf<T>().ParseFrom(bytes);
            if (!HasKey(message, key)) throw new RefusalException(Refusal.NotAllowed);
            return backend.InTransaction(() =>
            {
                backend.Players.Proof = proof;
                return handle(message);
            });
        });
    }

    public void Add<T>(string path, Action<T> handle) where T : class, IMessage<T>, new() => Add<T>(path, message =>
    {
        handle(message);
        return null;
    });

    /// <summary>Whether the message names the app key with which it was sent. In a list, each entry has to.</summary>
    static bool HasKey(IMessage message, string key)
    {
        // The ranking service's messages call the app key "bundle_id".
        var field = message.Descriptor.FindFieldByName("app_key") ?? message.Descriptor.FindFieldByName("bundle_id");
        if (field is not null) return (string)field.Accessor.GetValue(message) == key;
        // All messages without a key of their own consist of lists.
        var lists = message.Descriptor.Fields.InDeclarationOrder().Select(list => (IEnumerable)list.Accessor.GetValue(message));
        return lists.All(list => list.Cast<IMessage>().All(entry => HasKey(entry, key)));
    }

    /// <summary>Returns a parser that drops unknown fields. Otherwise they would be stored and sent on.</summary>
    public static MessageParser<T> ParserOf<T>() where T : class, IMessage<T>, new() => Parsers<T>.Parser;

    static class Parsers<T> where T : class, IMessage<T>, new()
    {
        public static readonly MessageParser<T> Parser = new MessageParser<T>(() => new T()).WithDiscardUnknownFields(true);
    }
}
