namespace Nerith.UI;

/// <summary>Shows a number by that many pictures.</summary>
public sealed class LimitOverIcon : Component
{
    [Authored] readonly List<ImageEx> listOnIconImage = [];

    public void SetLimitOver(int limitOverCount)
    {
        for (var i = 0; i < listOnIconImage.Count; i++)
            listOnIconImage[i].Enabled = i < limitOverCount;
    }
}
