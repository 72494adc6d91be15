using System.Security.Cryptography;
using System.Text;

namespace Tumbletray.Sdk;

/// <summary>Scrambles and signs messages. This isn't encryption: the key is sent along.</summary>
public static class SignTools
{
    /// <summary>Scrambles in place; a second time with the same key restores the data.</summary>
    public static byte[] simple_xor(byte[] data, string key)
    {
        if (data.Length == 0) return data;
        byte[] keyBytes = Encoding.UTF8.GetBytes(key);
        if (keyBytes.Length == 0) throw new ArgumentException("Scrambling needs a key.", nameof(key));
        for (int i = 0, keyIndex = 0; i < data.Length; i++)
        {
            data[i] ^= keyBytes[keyIndex];
            if (++keyIndex == keyBytes.Length) keyIndex = 0;
        }
        return data;
    }

    /// <summary>Returns the signature of a scrambled body and its request. It is "" for an empty body.</summary>
    /// <param name="requestId">The id of the request.</param>
    public static string getMD5Byte(byte[] body, string requestId) =>
        body.Length == 0 ? "" : Convert.ToHexStringLower(MD5.HashData([.. body, .. Encoding.UTF8.GetBytes(requestId)]));
}
