using System.IO.Compression;
using Google.Protobuf;

namespace Tumbletray.Tables;

/// <summary>The format of the files for levels and boxes: a single message, compressed with gzip.</summary>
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
