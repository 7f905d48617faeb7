using Google.Protobuf;
using Nerith.Master;

namespace Nerith.Server;

/// <summary>The server's ways to the master data.</summary>
public static class MasterRows
{
    /// <summary>From the same three files that players download; empty when the folder has none yet.</summary>
    public static MasterTables Load(string folder) => new(File.Exists(MasterFiles.PathOf(folder, 0))
        ? new MasterFiles(Deployment.Current.LocalMasterKey, Deployment.Current.LocalMasterIv).Read(folder)
        : (new(), new(), new()));

    /// <summary>The row that a request or another row names; the call fails if there is none.</summary>
    public static T Row<T>(this MasterTables master, int id) where T : class, IMessage =>
        master.Find<T>(id) ?? throw new GameError(ErrorCode.RequestParameterIsIncomplete, $"{typeof(T).Name} {id} がありません");
}
