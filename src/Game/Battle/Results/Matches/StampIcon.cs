using Nerith.UI;

namespace Nerith.Battle;

/// <summary>A stamp that the player sends as a cheer: a heroine's face with her words.</summary>
public sealed class StampIcon : Component
{
    [Authored] readonly DownloadedArt face = null!;
    [Authored] readonly Text words = null!;

    /// <summary>The words of each stamp, in the order of their ids.</summary>
    [Authored] readonly string[] calls = [];

    public void SetStamp(int id)
    {
        var stamp = (id - 1) % calls.Length;
        face.Show(AssetPath.ToAssetBundlePath($"UI/Stamps/{stamp + 1}.png"));
        words.Value = calls[stamp];
    }
}
