using System.IO.Compression;
using Google.Protobuf;

namespace Tumbletray.Tables;

/// <summary>Levels and boxes lie in their files as one message each, packed with gzip.</summary>
public static class PackedFile
{
    public static byte[] Pack(IMessage message)
    {
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal))
            message.WriteTo(gzip);
        return packed.ToArray();
    }
}
