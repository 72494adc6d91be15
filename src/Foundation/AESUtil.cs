using System.Security.Cryptography;
using System.Text;

namespace Tumbletray.Game;

/// <summary>Encrypts text to Base64 with AES in CBC mode, and decrypts it again. Both methods throw on invalid input.</summary>
public static class AESUtil
{
    public static string Encrypt(string data, string iv, string key)
    {
        using var aes = CreateAes(key);
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(data), Encoding.UTF8.GetBytes(iv)));
    }

    public static string Decrypt(string data, string iv, string key)
    {
        using var aes = CreateAes(key);
        return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(data), Encoding.UTF8.GetBytes(iv)));
    }

    static Aes CreateAes(string key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }
}
