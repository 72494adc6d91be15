using System.IO.Compression;

namespace Tumbletray.Sdk;

public static class GZIP
{
    /// <summary>Messages up to this many bytes aren't compressed.</summary>
    const int MaxUncompressedSize = 1024;

    /// <summary>Whether a message is long enough to be compressed before it is sent.</summary>
    public static bool hasGzip(byte[] data) => data.Length > MaxUncompressedSize;

    public static byte[] CompressBytes(byte[] data)
    {
        var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionLevel.Optimal)) zip.Write(data);
        return packed.ToArray();
    }

    /// <param name="maxSize">The maximum size of the result, in bytes. A small body can unpack to gigabytes, so the caller sets a
    /// limit.</param>
    /// <exception cref="InvalidDataException">The data isn't gzip, is damaged or unpacks to more than the maximum.</exception>
    public static byte[] DecompressBytes(byte[] data, int maxSize)
    {
        using var zip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress);
        var unpacked = new MemoryStream();
        byte[] buffer = new byte[16 << 10];
        for (int read; (read = zip.Read(buffer)) > 0;)
        {
            if (unpacked.Length + read > maxSize) throw new InvalidDataException($"More than {maxSize} bytes are packed here.");
            unpacked.Write(buffer, 0, read);
        }
        // The stream doesn't notice a missing end. The last four bytes contain the unpacked length.
        if (data.Length < 4 || BitConverter.ToUInt32(data, data.Length - 4) != unpacked.Length) throw new InvalidDataException("This was cut short.");
        return unpacked.ToArray();
    }
}
