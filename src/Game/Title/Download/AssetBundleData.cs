using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Download;

/// <summary>
/// A group of downloadable files: its label on the server, and the stored mark that it is complete on this device.
/// </summary>
public sealed class AssetBundleData(int id, eDownloadType type, string tag)
{
    public const int Missing = -1, Downloaded = 0;

    public int id { get; } = id;

    public eDownloadType eDownloadType { get; } = type;

    public string tag { get; } = tag;

    public int revision { get; set; } = Missing;

    public void Init() => revision = Instance.GetInt(PlayerPrefsKey(), revision);

    public string PlayerPrefsKey() => Instance.GetKey(ePlayerPrefsType.AssetBundleRev, eDownloadType.ToString());

    public void SaveRevision() => Instance.SetInt(PlayerPrefsKey(), revision);

    public void ClearRevision()
    {
        Instance.DeleteKey(PlayerPrefsKey());
        Instance.Save();
        revision = Missing;
    }
}

/// <summary>The groups in which content is downloaded. The names are part of stored keys.</summary>
public enum eDownloadType { Non = -1, Initialized, All, Catalog, InApp, SizeChack }
