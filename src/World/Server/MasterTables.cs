using System.Collections;
using System.Security.Cryptography;
using Google.Protobuf;
using K4os.Compression.LZ4.Streams;
using Nerith.Master;
using Nerith.World.MasterData;

namespace Nerith.World.Server;

/// <summary>The game data, read from the same three files that players download.</summary>
public sealed class MasterTables
{
    readonly Dictionary<Type, IDictionary> tables = [];

    public MasterTables(params IEnumerable<IMessage> containers)
    {
        foreach (var container in containers)
            foreach (var field in container.Descriptor.Fields.InFieldNumberOrder())
                // The voices share one kind of row in seven tables; the server needs only those that are rewards.
                if (field.MessageType.ClrType != typeof(MSoundData) || field.Name == "m_reward_voice")
                    tables[field.MessageType.ClrType] = ByKey((IList)field.Accessor.GetValue(container));
    }

    /// <summary>An empty set when the folder has no game data yet.</summary>
    public static MasterTables Load(string folder) =>
        File.Exists(MasterSet.PathOf(folder, 0))
            ? new(Read(folder, 0, MasterData0.Parser), Read(folder, 1, MasterData1.Parser), Read(folder, 2, MasterData2.Parser))
            : new();

    /// <summary>The row that a request or another row names; the call fails if there is none.</summary>
    public T Row<T>(int id) where T : class =>
        Find<T>(id) ?? throw new GameError(ErrorCode.RequestParameterIsIncomplete, $"{typeof(T).Name} {id} がありません");

    public T? Find<T>(int id) where T : class => tables.GetValueOrDefault(typeof(T))?[id] as T;

    /// <summary>All rows of a table, in ascending id.</summary>
    public IEnumerable<T> Rows<T>() => tables.GetValueOrDefault(typeof(T))?.Values.Cast<T>() ?? [];

    static T Read<T>(string folder, int index, MessageParser<T> parser) where T : IMessage<T>
    {
        using var aes = Aes.Create();
        aes.Key = Deployment.Current.LocalMasterKey;
        aes.IV = Deployment.Current.LocalMasterIv;
        using var file = File.OpenRead(MasterSet.PathOf(folder, index));
        using var plain = new CryptoStream(file, aes.CreateDecryptor(), CryptoStreamMode.Read);
        using var unpacked = LZ4Stream.Decode(plain);
        return parser.ParseFrom(unpacked);
    }

    static IDictionary ByKey(IList rows)
    {
        var table = new SortedList(rows.Count);
        foreach (IMessage row in rows)
            table.Add((int)row.Descriptor.FindFieldByNumber(1).Accessor.GetValue(row), row);
        return table;
    }
}
