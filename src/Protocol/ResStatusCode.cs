namespace Nerith.Networking;

/// <summary>What an answer of the game server amounts to. Only success brings a value.</summary>
public enum ResStatusCode
{
    Success = 200,
    /// <summary>The call was refused; the error code tells why.</summary>
    Error = 500,
    Maintenance = 1000,
    AccountBan = 1001,
    ForceAppUpdate = 1002,
    ForceMasterDataUpdate = 1003,
    AccountApiLock = 2001,
    GuildApiLock = 2002,
    NotExistUserAccess = 3000,
}
