using Google.Protobuf;
using Nerith.Master;

namespace Nerith.Server;

/// <summary>Reads the master data for the server, and finds rows that requests name.</summary>
public static class MasterRows
{
    const string Folder = "masterdata";

    static MasterFiles Files => new(Deployment.Current.LocalMasterKey, Deployment.Current.LocalMasterIv);

    /// <summary>
    /// The tables in the same three files that players download; empty if the public folder has none yet.
    /// </summary>
    public static MasterTables Load(string files) =>
        new(AreIn(files) ? Files.Read(Path.Combine(files, Folder)) : (new(), new(), new()));

    /// <summary>Where the last of the three files lies, which holds the events.</summary>
    public static string EventsIn(string files) => MasterFiles.PathOf(Path.Combine(files, Folder), 2);

    /// <summary>
    /// The last of the three files as players get it on a day: with the dates that <see cref="EventCalendar"/> gives.
    /// </summary>
    public static byte[] Dated(string files, DateTime now)
    {
        var tables = Files.Read(EventsIn(files), MasterData2.Parser);
        using var packed = new MemoryStream();
        Files.Write(packed, EventCalendar.Dated(tables, now), isInHurry: true);
        return packed.ToArray();
    }

    public static bool AreIn(string files) => File.Exists(MasterFiles.PathOf(Path.Combine(files, Folder), 0));

    /// <summary>The row that a request or another row names; the call fails if there is none.</summary>
    public static T Row<T>(this MasterTables master, int id) where T : class, IMessage =>
        master.Row(master.Rows<T>(), id);

    /// <summary>The row in one of several tables that share a kind of row; the call fails if there is none.</summary>
    public static T Row<T>(this MasterTables master, IReadOnlyList<T> table, int id) where T : class, IMessage =>
        master.Find(table, id)
            ?? throw new GameError(ErrorCode.RequestParameterIsIncomplete, $"{typeof(T).Name} {id} がありません");
}
