/*
 * Shows an icon and, if the template has a text for it, an amount; without that text the value is
 * dropped.
 */
using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>A small picture with an amount beside it.</summary>
public sealed class DropIconNode : Component
{
    [Authored] readonly ImageIcon iconImage = null!;
    [Authored] readonly Text? valueText = null;

    public void SetItemData(string iconPath) => iconImage.Show(iconPath);

    public void SetItemData(string iconPath, string value)
    {
        SetItemData(iconPath);
        valueText?.Value = value;
    }
}
