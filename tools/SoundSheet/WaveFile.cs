/*
 * Writes 16-bit samples, left and right alternating, behind a 44-byte WAV header.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace Tumbletray.Tools;

static class WaveFile
{
    public static void Write(string path, ReadOnlySpan<short> samples)
    {
        using var file = new BinaryWriter(File.Create(path), Encoding.ASCII);
        int bytes = samples.Length * 2;
        file.Write("RIFF"u8);
        // Counts the bytes after this field: 36 of the header, then the samples.
        file.Write(36 + bytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1); // uncompressed samples
        file.Write((short)2); // two channels
        file.Write(Tone.SampleRate);
        // Bytes per second, as a pair of samples takes 4 bytes.
        file.Write(Tone.SampleRate * 4);
        file.Write((short)4);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(bytes);
        file.Write(MemoryMarshal.AsBytes(samples));
    }
}
