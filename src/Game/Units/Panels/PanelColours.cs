namespace Nerith.UI;

static class PanelColours
{
    /// <summary>A value that a preview would bring.</summary>
    public static readonly Color Highlight = new(252 / 255f, 79 / 255f, 116 / 255f);
}
