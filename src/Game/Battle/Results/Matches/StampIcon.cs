using Nerith.UI;

namespace Nerith.Battle;

/// <summary>A cheer: a heroine's face and what she calls.</summary>
public sealed class StampIcon : Component
{
    [Authored] readonly DownloadedArt face = null!;
    [Authored] readonly Text words = null!;

    /// <summary>By the stamp's id, from 1.</summary>
    [Authored] readonly string[] calls = [];

    public void SetStamp(int id)
    {
        var stamp = (id - 1) % calls.Length;
        face.Show(AssetPath.ToAssetBundlePath($"UI/Stamps/{stamp + 1}.png"));
        words.Value = calls[stamp];
    }
}
