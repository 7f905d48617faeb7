using Nerith.Formats;
using Nerith.Master;

namespace Nerith.Rules.Tests;

/// <summary>The game's real master data, as the build has packed it.</summary>
static class World
{
    public static MasterTables Tables { get; } = new(
        new MasterFiles(Deployment.Current.LocalMasterKey, Deployment.Current.LocalMasterIv)
            .Read(Path.Combine(ContentFolder.Public, "masterdata")));
}
