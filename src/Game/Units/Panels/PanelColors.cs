namespace Nerith.UI;

static class PanelColors
{
    /// <summary>The colour of values that would change.</summary>
    public static readonly Color Highlight = new(252 / 255f, 79 / 255f, 116 / 255f);
}
