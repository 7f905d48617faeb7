using System.Security.Cryptography;

namespace Nerith.Engine;

/// <summary>
/// Encrypts what others must not read or change, with a random key that is made once for this player and machine. A copy
/// of the key lies beside it: without it, nothing could be read any more.
/// </summary>
sealed class Vault
{
    public const string KeyFile = "key";

    const int keySize = 32, nonceSize = 12, tagSize = 16;

    readonly KeptFile store;
    readonly byte[]?[] known;
    byte[] key;

    public Vault(string folder)
    {
        var path = Path.Combine(folder, KeyFile);
        store = new KeptFile(path);
        known = [Known(path), Known(path + KeptFile.CopyEnding)];
        if (known.FirstOrDefault(static found => found is not null) is { } first)
            key = first;
        else
        {
            key = RandomNumberGenerator.GetBytes(keySize);
            store.Write(key);
        }
    }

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
        // A key may have the right length and still be damaged, which shows only here.
        var other = known.FirstOrDefault(found => found is not null && !found.AsSpan().SequenceEqual(key));
        byte[] plain;
        try
        {
            plain = Open(file, key);
        }
        catch (CryptographicException) when (other is not null)
        {
            plain = Open(file, other);
            key = other;
        }
        if (known.Any(found => !key.AsSpan().SequenceEqual(found)))
        {
            store.TryWrite(key);
            Array.Fill(known, key);
        }
        return plain;
    }

    static byte[] Open(byte[] file, byte[] key)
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

    static byte[]? Known(string path) => SafeFile.Read(path) is { Length: keySize } known ? known : null;
}
