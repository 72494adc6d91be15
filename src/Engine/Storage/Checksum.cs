using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>Detects accidental damage, with CRC-32C.</summary>
static class Checksum
{
    public static uint Compute(ReadOnlySpan<byte> content, uint previous = 0)
    {
        uint sum = previous;
        var words = MemoryMarshal.Cast<byte, ulong>(content);
        foreach (ulong part in words) sum = BitOperations.Crc32C(sum, part);
        foreach (byte part in content[(words.Length * sizeof(ulong))..]) sum = BitOperations.Crc32C(sum, part);
        return sum;
    }
}
