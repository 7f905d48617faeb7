using System.Security.Cryptography;
using System.Text;

namespace Nerith.Formats;

/// <summary>AES-256 in CBC mode, as game and server use it. Empty data stay empty.</summary>
public static class Cipher
{
    public static byte[] Encrypt(byte[] plain, byte[] key, string iv)
    {
        if (plain.Length == 0)
            return plain;
        using var aes = Aes.Create();
        aes.Key = key;
        return aes.EncryptCbc(plain, Encoding.UTF8.GetBytes(iv));
    }

    public static byte[] Decrypt(byte[] secret, byte[] key, byte[] iv)
    {
        if (secret.Length == 0)
            return secret;
        using var aes = Aes.Create();
        aes.Key = key;
        return aes.DecryptCbc(secret, iv);
    }

    /// <summary>Enciphers a short text for a header.</summary>
    public static string Seal(string text, byte[] key, string iv) =>
        Convert.ToBase64String(Encrypt(Encoding.UTF8.GetBytes(text), key, iv));

    public static string Open(string sealedText, byte[] key, string iv) =>
        Encoding.UTF8.GetString(Decrypt(Convert.FromBase64String(sealedText), key, Encoding.UTF8.GetBytes(iv)));

    /// <summary>
    /// A new vector: sixteen characters, which are themselves the sixteen bytes. Eight bytes of chance, none of them
    /// FF.
    /// </summary>
    public static string NewIv() =>
        string.Create(16, 0, static (text, _) =>
        {
            for (var i = 0; i < text.Length; i += 2)
                RandomNumberGenerator.GetInt32(0xFF).TryFormat(text[i..], out var _, "X2");
        });
}
