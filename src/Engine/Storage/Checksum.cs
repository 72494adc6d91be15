using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>Detects accidental damage, with CRC-32C.</summary>
static class Checksum
{
    /// <param name="previous">The checksum of the content before this one, to continue it.</param>
    public static uint Compute(ReadOnlySpan<byte> content, uint previous = 0)
    {
        uint checksum = previous;
        var words = MemoryMarshal.Cast<byte, ulong>(content);
        foreach (ulong word in words) checksum = BitOperations.Crc32C(checksum, word);
        foreach (byte rest in content[(words.Length * sizeof(ulong))..]) checksum = BitOperations.Crc32C(checksum, rest);
        return checksum;
    }
}
