using System.Security.Cryptography;
using Google.Protobuf;
using K4os.Compression.LZ4;
using K4os.Compression.LZ4.Streams;

namespace Nerith.Master;

/// <summary>The three files in which the master tables travel: each a container in an LZ4 frame, enciphered.</summary>
public sealed class MasterFiles(byte[] key, byte[] iv)
{
    public const int Count = 3;

    public static string PathOf(string folder, int index) => Path.Combine(folder, $"masterdata{index}");

    /// <summary>The files of a folder in which they bear the names under which they are published.</summary>
    public (MasterData0, MasterData1, MasterData2) Read(string folder) =>
        Read(PathOf(folder, 0), PathOf(folder, 1), PathOf(folder, 2));

    /// <summary>Reads the three side by side.</summary>
    public (MasterData0, MasterData1, MasterData2) Read(string path0, string path1, string path2)
    {
        var file0 = Task.Run(() => Read(path0, MasterData0.Parser));
        var file1 = Task.Run(() => Read(path1, MasterData1.Parser));
        var file2 = Read(path2, MasterData2.Parser);
        return (file0.GetAwaiter().GetResult(), file1.GetAwaiter().GetResult(), file2);
    }

    /// <summary>Deciphers, unpacks and parses a file in one go, without ever holding it as a whole.</summary>
    public T Read<T>(string path, MessageParser<T> parser) where T : IMessage<T>
    {
        using var aes = Aes.Create();
        using var decryptor = aes.CreateDecryptor(key, iv);
        using var file = File.OpenRead(path);
        using var plain = new CryptoStream(file, decryptor, CryptoStreamMode.Read);
        using var unpacked = LZ4Stream.Decode(plain);
        return parser.ParseFrom(unpacked);
    }

    public void Write(string path, IMessage container) => Write(File.Create(path), container, isInHurry: false);

    /// <summary>Closes the stream. In a hurry it packs less tightly.</summary>
    public void Write(Stream file, IMessage container, bool isInHurry)
    {
        using var aes = Aes.Create();
        using var encryptor = aes.CreateEncryptor(key, iv);
        using var enciphered = new CryptoStream(file, encryptor, CryptoStreamMode.Write);
        // With a checksum a damaged download fails to unpack instead of yielding wrong rows.
        var level = isInHurry ? LZ4Level.L00_FAST : LZ4Level.L09_HC;
        var settings = new LZ4EncoderSettings { CompressionLevel = level, ContentChecksum = true };
        using var packed = LZ4Stream.Encode(enciphered, settings);
        container.WriteTo(packed);
    }
}
