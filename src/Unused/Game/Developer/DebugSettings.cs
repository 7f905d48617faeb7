/*
 * Holds developer switches in static properties, which last as long as the process, beside the
 * names of the keys for stored settings. Nothing here loads or saves: a value set here has to be
 * written under its key by the caller.
 */
namespace Nerith;

/// <summary>What a developer may set for a start of the game, and under which keys a device keeps it.</summary>
public static class DebugSettings
{
    public const string KeyStoreType = "Nerith_StoreType", KeyMasterSimulationMode = "Nerith_MasterSimulationMode",
        KeyWithoutMasterDataInScenario = "Nerith_WithoutMasterDataInScenario", KeySafeAreaMode = "Nerith_SafeAreaMode",
        KeyMasterFilePath = "Nerith_MasterFilePath", KeyGameServer = "Nerith_GameServer",
        KeyShowHostSelectPopup = "Nerith_ShowHostSelectPopup", KeyUID = "USER_UID", KeyUCCODE = "USER_CODE";

    public static bool MasterSimulationMode { get; set; }
    public static bool WithoutMasterDataInScenario { get; set; }
    public static bool SafeAreaMode { get; set; }
    public static string DataPath { get; set; } = DataFolder.Path;
    public static string MasterFilePath { get; set; } = "";
    public static string GameServer { get; set; } = "";
    public static bool ShowHostSelectPopup { get; set; } = true;

    /// <summary>
    /// Worked out on each read, so it follows later changes of both parts. A rooted MasterFilePath
    /// replaces DataPath altogether.
    /// </summary>
    public static string MasterFileFullPath => Path.Combine(DataPath, MasterFilePath);
}
