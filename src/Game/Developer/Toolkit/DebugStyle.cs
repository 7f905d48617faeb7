namespace Nerith;

/// <summary>
/// How a part of a developer window looks: a style of the theme, and the height of its letters in pixels.
/// </summary>
public sealed record DebugStyle(string Shape, int FontSize = 18)
{
    public static readonly DebugStyle Window = new("debugWindow");
    public static readonly DebugStyle Button = new("debugButton");
    public static readonly DebugStyle Label = new("debugLabel");

    /// <summary>
    /// Pixels between two lines of plain text with the gaps around them, in a picture of the reference height.
    /// </summary>
    public const float PlainLine = 7;
}
