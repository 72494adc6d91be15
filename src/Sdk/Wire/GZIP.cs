using System.IO.Compression;

namespace Tumbletray.Sdk;

public static class GZIP
{
    /// <summary>Bodies up to this size travel as they are.</summary>
    const int SmallBody = 1024;

    public static bool hasGzip(byte[] data) => data.Length > SmallBody;

    public static byte[] CompressBytes(byte[] data)
    {
        var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionLevel.Optimal)) zip.Write(data);
        return packed.ToArray();
    }

    /// <param name="atMost">Unpacked bytes. A small body can hold gigabytes, so whoever unpacks says what is reasonable.</param>
    /// <exception cref="InvalidDataException">It isn't gzip, is damaged or holds more.</exception>
    public static byte[] DecompressBytes(byte[] data, int atMost)
    {
        using var zip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        var unpacked = new MemoryStream();
        byte[] part = new byte[16 << 10];
        for (int read; (read = zip.Read(part)) > 0;)
        {
            if (unpacked.Length + read > atMost) throw new InvalidDataException($"More than {atMost} bytes are packed here.");
            unpacked.Write(part, 0, read);
        }
        // The stream says nothing about an end that is missing; the last four bytes are the length.
        if (data.Length < 4 || BitConverter.ToUInt32(data, data.Length - 4) != unpacked.Length) throw new InvalidDataException("This was cut short.");
        return unpacked.ToArray();
    }
}
