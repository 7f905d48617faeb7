using System.Security.Cryptography;
using Google.Protobuf;
using Google.Protobuf.Collections;
using Google.Protobuf.Reflection;
using K4os.Compression.LZ4;
using K4os.Compression.LZ4.Streams;
using Nerith.Master;

namespace Nerith.World.MasterData;

/// <summary>The three containers of master tables, on their way to the three files.</summary>
public sealed class MasterSet
{
    public const int FileCount = 3;

    public IReadOnlyList<IMessage> Containers { get; } = [new MasterData0(), new MasterData1(), new MasterData2()];

    /// <summary>Every table, with the list that holds its rows.</summary>
    internal IEnumerable<(FieldDescriptor Field, System.Collections.IList Rows)> Tables =>
        from container in Containers
        from table in container.Descriptor.Fields.InFieldNumberOrder()
        select (table, (System.Collections.IList)table.Accessor.GetValue(container));

    public static string PathOf(string folder, int index) => Path.Combine(folder, $"masterdata{index}");

    /// <summary>The table itself, to read or to change before it is written. Its rows must stay in ascending id.</summary>
    public RepeatedField<T> Rows<T>() => Tables.Select(table => table.Rows).OfType<RepeatedField<T>>().Single();

    /// <summary>Writes the files as the game downloads them: protobuf in an LZ4 frame, enciphered.</summary>
    public void Write(string folder)
    {
        Directory.CreateDirectory(folder);
        using var aes = Aes.Create();
        foreach (var (index, container) in Containers.Index())
        {
            using var encryptor = aes.CreateEncryptor(Deployment.Current.LocalMasterKey, Deployment.Current.LocalMasterIv);
            using var file = File.Create(PathOf(folder, index));
            using var enciphered = new CryptoStream(file, encryptor, CryptoStreamMode.Write);
            // With a checksum a damaged download fails to unpack instead of yielding wrong rows.
            var settings = new LZ4EncoderSettings { CompressionLevel = LZ4Level.L09_HC, ContentChecksum = true };
            using var packed = LZ4Stream.Encode(enciphered, settings);
            container.WriteTo(packed);
        }
    }
}
