using System.Security.Cryptography;

namespace Nerith.Engine;

/// <summary>
/// Encrypts what others must not read or change, with a random key that is made once for this player and machine.
/// </summary>
sealed class Vault(string folder)
{
    public const string KeyFile = "key";

    const int nonceSize = 12, tagSize = 16;

    readonly byte[] key = LoadKey(Path.Combine(folder, KeyFile));

    public byte[] Seal(ReadOnlySpan<byte> plain)
    {
        var file = new byte[nonceSize + tagSize + plain.Length];
        var (nonce, tag, body) = Split(file);
        RandomNumberGenerator.Fill(nonce.Span);
        using var cipher = new AesGcm(key, tagSize);
        cipher.Encrypt(nonce.Span, plain, body.Span, tag.Span);
        return file;
    }

    /// <summary>
    /// Decrypts what <see cref="Seal"/> has returned. Throws a <see cref="CryptographicException"/> when the file was
    /// changed or belongs to another key.
    /// </summary>
    public byte[] Open(byte[] file)
    {
        if (file.Length < nonceSize + tagSize)
            throw new CryptographicException("The file is too short.");
        var (nonce, tag, body) = Split(file);
        var plain = new byte[body.Length];
        using var cipher = new AesGcm(key, tagSize);
        cipher.Decrypt(nonce.Span, body.Span, tag.Span, plain);
        return plain;
    }

    static (Memory<byte> Nonce, Memory<byte> Tag, Memory<byte> Body) Split(byte[] file) =>
        (file.AsMemory(0, nonceSize), file.AsMemory(nonceSize, tagSize), file.AsMemory(nonceSize + tagSize));

    static byte[] LoadKey(string path)
    {
        if (SafeFile.Read(path) is { Length: 32 } known)
            return known;
        var made = RandomNumberGenerator.GetBytes(32);
        SafeFile.Write(path, made);
        return made;
    }
}
