namespace Nerith.Effect;

/// <summary>
/// Finds the addresses of an effect's assets by its name. An effect that the master data lacks has the address "".
/// </summary>
public sealed class EffectPathManager
{
    public static EffectPathManager Instance { get; } = new();

    public bool IsReady => MasterData.Instance.Loaded;

    public static string FullAddressPrefab(string address) => $"{FyrexConfigPath.RootDirectory}/Fyrex/{address}.prefab";

    public static string FullAddressByte(string path) => $"{FyrexConfigPath.RootDirectory}/{path}.bytes";

    /// <summary>The address of an effect's template.</summary>
    public string GetAddress(string name) =>
        First(row => row.Name == name) is { } found ? FullAddressPrefab(found.Address) : "";

    /// <summary>The address of an effect's data file.</summary>
    public string GetFyrexAdddress(string name) =>
        First(row => row.Name == name) is { } found ? FullAddressByte(found.Path) : "";

    /// <summary>The name of the effect whose data file lies at a path below the graphics folder.</summary>
    public string GetKeyFromFyrexPath(string path) => First(row => row.Path == path)?.Name ?? "";

    public string EditorAdjust(string name) => name;

    MEffect? First(Func<MEffect, bool> fits) => IsReady ? MasterData.GetMEffectAll().FirstOrDefault(fits) : null;
}

/// <summary>Where the files of downloadable effects lie.</summary>
public static class FyrexConfigPath
{
    public const string RootDirectory = "Assets/AssetBundle/Graphics";
}
