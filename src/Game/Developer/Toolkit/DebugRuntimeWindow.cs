using System.Runtime.InteropServices;

namespace Nerith;

/// <summary>
/// Lays out a developer window: a frame with a title that folds, closes and can be dragged, and lines of cells below
/// it. Callers never give widths; each line shares its room among as many cells as the pass before has drawn in it.
/// </summary>
/// <example><code>
/// window.Init();
/// if (!window.Window("Fog", Close))
///     return;
/// density = window.FloatField("Density", density);
/// </code></example>
public class DebugRuntimeWindow
{
    /// <summary>The size of the picture for which windows are laid out.</summary>
    public const int BASE_WIDTH = 1344, BASE_HEIGHT = 760;

    const float WheelLines = 3;

    static readonly PerGame<float> indentWidth = new(static () => 15);
    static readonly PerGame<float> lineHeight = new(static () => DebugStyle.PlainLine * 4);

    readonly List<float> drawInfo = [];
    Rect drawRect, currentRect;
    Vector2 offset;
    Vector2? pastMousePosition;
    bool foldout = true, horizontal;
    int rowIndex, horizontalCount, indentLevel;
    float columnIndex, drawMaxHeight, lineWidth, lineElementWidth, lineAdjustWidth;

    public DebugRuntimeWindow(float x, float y, float width, float height)
        : this(new Rect(x, y, width, height)) { }

    /// <param name="rect">In pixels; its width is meant for the picture for which windows are measured.</param>
    public DebugRuntimeWindow(Rect rect) => drawRect = rect with { Width = rect.Width * Picture.X / BASE_WIDTH };

    /// <summary>
    /// The height of a line in pixels. What is set is meant for the picture for which windows are measured.
    /// </summary>
    public static float LineHeight
    {
        get => lineHeight.Value * Picture.Y / BASE_HEIGHT;
        set => lineHeight.Value = value;
    }

    public static float IndentWidth
    {
        get => indentWidth.Value;
        set => indentWidth.Value = value;
    }

    public Rect DrawRect => drawRect;

    /// <summary>Whether a value was changed or a button pressed in this pass.</summary>
    public bool IsDirty { get; protected set; }

    public DebugStyle WindowGUIStyle => field ??= DebugStyle.Window with { FontSize = GetFontSize() };

    public DebugStyle ButtonGUIStyle => field ??= DebugStyle.Button with { FontSize = GetFontSize() };

    public DebugStyle LabelGUIStyle => field ??= DebugStyle.Label with { FontSize = GetFontSize() };

    static Vector2 Picture =>
        Display.Current is { Width: > 0, Height: > 0 } display ? new(display.Width, display.Height) : Canvas.Reference;

    /// <summary>Starts a pass.</summary>
    public void Init()
    {
        IsDirty = false;
        currentRect = drawRect with { X = drawRect.X + offset.X, Y = drawRect.Y + offset.Y };
        if (rowIndex > 0)
            drawRect = drawRect with { Height = LineHeight * rowIndex };
        rowIndex = 0;
        columnIndex = 0;
        horizontal = false;
    }

    /// <summary>Draws frame and title. False while the window is folded.</summary>
    public bool Window(string? name, Action? onClose = null)
    {
        using (HorizontalScope())
        {
            var box = foldout ? currentRect : currentRect with { Height = LineHeight };
            DebugGUI.Box(box, name, WindowGUIStyle, LineHeight);
            foldout = Foldout(foldout);
            if (onClose is not null)
            {
                var corner = new Rect(box.Right - LineHeight, box.Y, LineHeight, LineHeight);
                if (DebugGUI.Button(corner, "x", ButtonGUIStyle))
                    onClose();
            }
            SwipeGUI();
            currentRect = currentRect with { Width = LineHeight };
        }
        return foldout;
    }

    public void LabelField(string? label, string? value, EditorOptionsWrap? options = null)
    {
        using (Row(options))
        {
            LabelField(label);
            ValueField(value);
        }
    }

    /// <summary>Draws a value behind the label that was drawn before.</summary>
    public void ValueField(string? value, EditorOptionsWrap? options = null)
    {
        DrawBefore(options);
        DebugGUI.Value(currentRect, value, LabelGUIStyle);
        DrawAfter();
    }

    public void LabelField(string? value, EditorOptionsWrap? options = null)
    {
        DrawBefore(options);
        DebugGUI.LabelField(currentRect, value, LabelGUIStyle);
        DrawAfter();
    }

    public bool Foldout(bool foldout, string? label, EditorOptionsWrap? options = null)
    {
        using (Row(options))
        {
            foldout = Foldout(foldout, label: label ?? "", isOwnCell: true);
            LabelField(label);
        }
        return foldout;
    }

    public bool Foldout(bool foldout, EditorOptionsWrap? options = null)
    {
        DrawBefore(options);
        return Foldout(foldout, label: "", isOwnCell: false);
    }

    public float FloatField(string? label, float value, EditorOptionsWrap? options = null)
    {
        using (Row(options))
        {
            LabelField(label);
            return FloatField(value);
        }
    }

    public float FloatField(float value, EditorOptionsWrap? options = null) => Edit(value, options, DebugGUI.FloatField);

    public long LongField(string? label, long value, EditorOptionsWrap? options = null)
    {
        using (Row(options))
        {
            LabelField(label);
            return LongField(value);
        }
    }

    public long LongField(long value, EditorOptionsWrap? options = null) => Edit(value, options, DebugGUI.LongField);

    public string TextField(string? label, string value, EditorOptionsWrap? options = null)
    {
        using (Row(options))
        {
            LabelField(label);
            return TextField(value);
        }
    }

    public string TextField(string value, EditorOptionsWrap? options = null) =>
        Edit(value, options, (rect, text) => DebugGUI.TextField(rect, text, LabelGUIStyle));

    public bool Button(string? label, EditorOptionsWrap? options = null) =>
        Edit(false, options, (rect, _) => DebugGUI.Button(rect, label, ButtonGUIStyle));

    /// <summary>Draws a row of radio buttons and returns the index of the selected one.</summary>
    public int RadioButton(int value, IReadOnlyList<string> labels, EditorOptionsWrap? options = null) =>
        Edit(value, options, (rect, chosen) => DebugGUI.RadioButton(rect, labels, chosen, ButtonGUIStyle));

    /// <summary>The cells that are drawn until it is disposed stand in one line.</summary>
    public Scope HorizontalScope() =>
        new(this, static window => window.HorizontalScopeStart(), static window => window.HorizontalScopeFinish());

    /// <summary>The lines that begin until it is disposed stand further to the right.</summary>
    public Scope<int> IndentScope(int level = 1) => new(this, level,
        static (window, level) => window.indentLevel += level, static (window, level) => window.indentLevel -= level);

    static int GetFontSize()
    {
        var line = (int)LineHeight;
        return Math.Max(line - 15, line * 2 / 3);
    }

    Scope Row(EditorOptionsWrap? options)
    {
        options?.Reflect(ref currentRect);
        return HorizontalScope();
    }

    internal T Edit<T>(T value, EditorOptionsWrap? options, Func<Rect, T, T> draw)
    {
        DrawBefore(options);
        var next = draw(currentRect, value);
        IsDirty |= !EqualityComparer<T>.Default.Equals(next, value);
        DrawAfter();
        return next;
    }

    bool Foldout(bool foldout, string label, bool isOwnCell)
    {
        if (isOwnCell)
            DrawBefore(null);
        var width = currentRect.Width;
        currentRect = currentRect with { Width = LineHeight };
        if (DebugGUI.Foldout(currentRect, foldout, label, ButtonGUIStyle))
            foldout = !foldout;
        DrawAfter();
        currentRect = currentRect with { Width = width };
        return foldout;
    }

    void HorizontalScopeStart()
    {
        horizontalCount++;
        horizontal = true;
    }

    void HorizontalScopeFinish()
    {
        if (--horizontalCount > 0)
            return;
        horizontal = false;
        Linefeed();
    }

    void DrawBefore(EditorOptionsWrap? options)
    {
        options?.Reflect(ref currentRect);
        if (columnIndex == 0)
            LineTop();
    }

    void DrawAfter()
    {
        drawMaxHeight = MathF.Max(drawMaxHeight, currentRect.Height);
        if (horizontal)
        {
            NextColumn();
            return;
        }
        columnIndex++;
        Linefeed();
    }

    void LineTop()
    {
        var indent = IndentWidth * indentLevel;
        drawMaxHeight = 0;
        lineAdjustWidth = 0;
        lineWidth = lineElementWidth = drawRect.Width - indent;
        if (rowIndex < drawInfo.Count)
            lineElementWidth = lineWidth / drawInfo[rowIndex];
        currentRect = new Rect(drawRect.X + offset.X + indent, currentRect.Y, lineElementWidth, LineHeight);
    }

    void NextColumn()
    {
        currentRect = currentRect with { X = currentRect.Right };
        lineAdjustWidth += currentRect.Width - lineElementWidth;
        columnIndex++;
    }

    /// <summary>Ends the line and keeps its width, counted in cells that share the room, for the next pass.</summary>
    void Linefeed()
    {
        var units = MathF.Max(1, lineAdjustWidth / lineElementWidth + columnIndex);
        if (rowIndex >= drawInfo.Count)
            CollectionsMarshal.SetCount(drawInfo, rowIndex + 1);
        drawInfo[rowIndex] = units;
        currentRect = currentRect with { Y = currentRect.Y + drawMaxHeight };
        rowIndex++;
        columnIndex = 0;
    }

    /// <summary>
    /// The window follows a pointer that holds it by anything but a control; the wheel moves one that is higher than
    /// the picture.
    /// </summary>
    void SwipeGUI()
    {
        var pointer = Input.Primary;
        var cells = DebugWindow.Drawing;
        var area = drawRect with { X = drawRect.X + offset.X, Y = drawRect.Y + offset.Y };
        var point = pointer.Position with { Y = Picture.Y - pointer.Position.Y };
        if (cells?.IsGrabbed == true)
        {
            offset += point - (pastMousePosition ?? point);
            pastMousePosition = area.Contains(point) ? point : null;
        }
        else
            pastMousePosition = null;
        if (pointer.Wheel.Y != 0 && area.Height > Picture.Y - area.Y - LineHeight && cells?.IsUnder(pointer) == true)
            offset.Y += pointer.Wheel.Y * LineHeight * WheelLines;
        // A line of it can always be seen, and so be taken hold of.
        var corner = new Vector2(drawRect.X, drawRect.Y);
        var line = new Vector2(LineHeight);
        offset = Vector2.Clamp(offset, line - Vector2.Max(area.Size, line) - corner, Picture - line - corner);
    }

    /// <summary>Ends with the block that opened it.</summary>
    public sealed class Scope : IDisposable
    {
        readonly DebugRuntimeWindow window;
        readonly Action<DebugRuntimeWindow>? finish;

        public Scope(DebugRuntimeWindow window, Action<DebugRuntimeWindow>? start, Action<DebugRuntimeWindow>? finish)
        {
            (this.window, this.finish) = (window, finish);
            start?.Invoke(window);
        }

        public void Dispose() => finish?.Invoke(window);
    }

    /// <summary>The same with a value for both ends.</summary>
    public sealed class Scope<T> : IDisposable
    {
        readonly DebugRuntimeWindow window;
        readonly T value;
        readonly Action<DebugRuntimeWindow, T>? finish;

        public Scope(DebugRuntimeWindow window, T value, Action<DebugRuntimeWindow, T>? start,
            Action<DebugRuntimeWindow, T>? finish)
        {
            (this.window, this.value, this.finish) = (window, value, finish);
            start?.Invoke(window, value);
        }

        public void Dispose() => finish?.Invoke(window, value);
    }
}
