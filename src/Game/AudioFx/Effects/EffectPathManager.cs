namespace Nerith.Effect;

/// <summary>Turns the name of an effect into the addresses of its assets. What the master data does not know has the address "".</summary>
public sealed class EffectPathManager
{
    public static EffectPathManager Instance { get; } = new();

    public bool IsReady => MasterData.Instance.Loaded;

    public static string FullAddressPrefab(string address) => $"{FyrexConfigPath.RootDirectory}/Fyrex/{address}.prefab";

    public static string FullAddressByte(string path) => $"{FyrexConfigPath.RootDirectory}/{path}.bytes";

    /// <summary>Of the effect's template.</summary>
    public string GetAddress(string name) => First(row => row.Name == name) is { } found ? FullAddressPrefab(found.Address) : "";

    /// <summary>Of the effect's data file.</summary>
    public string GetFyrexAdddress(string name) => First(row => row.Name == name) is { } found ? FullAddressByte(found.Path) : "";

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
