using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>Detects accidental damage, with CRC-32C.</summary>
static class Checksum
{
    public static uint Of(ReadOnlySpan<byte> content, uint before = 0)
    {
        uint sum = before;
        var wide = MemoryMarshal.Cast<byte, ulong>(content);
        foreach (ulong part in wide) sum = BitOperations.Crc32C(sum, part);
        foreach (byte part in content[(wide.Length * sizeof(ulong))..]) sum = BitOperations.Crc32C(sum, part);
        return sum;
    }
}
