/*
 * Keeps layout values that can be authored before the layout itself exists. PageLayoutGroup copies
 * them to each of its rows on every layout pass.
 */
namespace Nerith.UI;

/// <summary>Settings for a horizontal layout that is created later.</summary>
[AuthoredRecord]
public sealed class HorizontalLayoutGroupSettings
{
    [Authored] public Insets Padding { get; set; }
    [Authored] public Alignment ChildAlignment { get; set; }
    [Authored] public bool ChildControlWidth { get; set; }
    [Authored] public bool ChildControlHeight { get; set; }
    [Authored] public bool ChildScaleWidth { get; set; }
    [Authored] public bool ChildScaleHeight { get; set; }
    [Authored] public bool ChildForceExpandWidth { get; set; } = true;
    [Authored] public bool ChildForceExpandHeight { get; set; } = true;

    /// <summary>
    /// Overwrites all of these properties, so a value set directly on the layout lasts only until
    /// the next call. Spacing is not among them and stays as it is.
    /// </summary>
    public void Set(HorizontalLayout layoutGroup)
    {
        layoutGroup.Padding = Padding;
        layoutGroup.Alignment = ChildAlignment;
        layoutGroup.ControlsWidth = ChildControlWidth;
        layoutGroup.ControlsHeight = ChildControlHeight;
        layoutGroup.ScalesWidth = ChildScaleWidth;
        layoutGroup.ScalesHeight = ChildScaleHeight;
        layoutGroup.ExpandsWidth = ChildForceExpandWidth;
        layoutGroup.ExpandsHeight = ChildForceExpandHeight;
    }
}
