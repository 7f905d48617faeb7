using System.Globalization;

namespace Nerith;

/// <summary>
/// The parts of developer windows, each drawn by one call at a place in pixels from the upper left corner of the
/// picture. They can be used while a <see cref="DebugWindow"/> draws itself.
/// </summary>
public static partial class DebugGUI
{
    const float IndentWidth = 15;

    internal static DebugCells Cells => DebugWindow.Drawing
        ?? throw new InvalidOperationException($"{nameof(DebugGUI)} draws only within {nameof(DebugWindow)}.OnGUI.");

    /// <summary>The area of a window, with its title in the first line.</summary>
    public static void Box(Rect rect, string? title, DebugStyle style, float titleHeight)
    {
        Cells.Next<DebugBox>("Window", rect).Show(style);
        Cells.Label(rect with { Height = titleHeight }, title ?? "", style, Alignment.MiddleCenter);
    }

    public static void LabelField(Rect rect, string? label, string? value)
    {
        LabelField(Left(rect), label);
        Value(Right(rect), value);
    }

    public static void LabelField(Rect rect, string? value, DebugStyle? style = null) =>
        Cells.Label(rect, value ?? "", style ?? DebugStyle.Label);

    /// <summary>Draws a value behind its label. The controls that follow still go by the label's name.</summary>
    internal static void Value(Rect rect, string? value, DebugStyle? style = null) =>
        Cells.Next<DebugLabel>("Value", rect).Show(value ?? "", style ?? DebugStyle.Label, Alignment.MiddleLeft);

    /// <summary>Draws the heading of a fold. Returns true when the fold is to be opened or closed.</summary>
    internal static bool Foldout(Rect rect, bool foldout, string name, DebugStyle style) =>
        Cells.Next<DebugButton>("Fold" + name, rect).Show(foldout ? "v" : ">", style);

    public static float FloatField(Rect rect, string? label, float value)
    {
        LabelField(Left(rect), label);
        return FloatField(Right(rect), value);
    }

    public static float FloatField(Rect rect, float value) =>
        float.TryParse(TextField(rect, value.ToString(CultureInfo.InvariantCulture)), NumberStyles.Float,
            CultureInfo.InvariantCulture, out var written) && float.IsFinite(written) ? written : value;

    public static long LongField(Rect rect, string? label, long value)
    {
        LabelField(Left(rect), label);
        return LongField(Right(rect), value);
    }

    public static long LongField(Rect rect, long value) =>
        long.TryParse(TextField(rect, value.ToString(CultureInfo.InvariantCulture)), NumberStyles.AllowLeadingSign,
            CultureInfo.InvariantCulture, out var written) ? written : value;

    public static string TextField(Rect rect, string? value, DebugStyle? style = null) =>
        Cells.Control<DebugField>(rect).Show(value ?? "", style ?? DebugStyle.Label);

    public static bool Button(Rect rect, string? label, DebugStyle? style = null) =>
        Cells.Control<DebugButton>(rect, label ?? "").Show(label ?? "", style ?? DebugStyle.Button);

    /// <summary>Choices of which one holds, in a row.</summary>
    public static int RadioButton(Rect rect, IReadOnlyList<string> labels, int value, DebugStyle? style = null)
    {
        var width = rect.Width / labels.Count;
        for (var i = 0; i < labels.Count; i++)
            if (Cells.Control<DebugButton>(rect with { X = rect.X + width * i, Width = width }, labels[i])
                .Show(labels[i], style ?? DebugStyle.Button, isChosen: i == value))
                value = i;
        return value;
    }

    public static void AddIndent(ref Rect rect, int indent) =>
        rect = rect with { X = rect.X + indent * IndentWidth, Width = rect.Width - indent * IndentWidth };

    static Rect Left(Rect rect) => rect with { Width = rect.Width / 2 };

    static Rect Right(Rect rect) => rect with { X = rect.X + rect.Width / 2, Width = rect.Width / 2 };
}
