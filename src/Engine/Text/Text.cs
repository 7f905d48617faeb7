using System.ComponentModel;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Shows a text in one of the theme's styles. Tags change the colour, size or weight of a part, or put a reading above
/// it; <see cref="IsLiteral"/> turns them off for texts that players have written.
/// </summary>
public class Text : InkedGraphic, ILayoutElement, IChecked
{
    string value = "", style = "body";
    float size, lineHeight, outlineWidth;
    float leastSize = 10;
    Color outline = Color.Clear;
    Alignment alignment = Alignment.MiddleLeft;
    Overflow overflow;
    bool wraps = true, isLiteral;
    int shown = int.MaxValue;

    ShapedText? shaped;
    TextLayout? layout;
    Vector2 room;

    [Authored, DefaultValue("")]
    public virtual string Value
    {
        get => value;
        set => Reshape(ref this.value, value ?? "");
    }

    /// <summary>The name of a text style in the theme.</summary>
    [Authored, DefaultValue("body")]
    public string Style
    {
        get => style;
        set => Reshape(ref style, value);
    }

    /// <summary>The font size; 0 takes that of the style.</summary>
    [Authored, DefaultValue(0f)]
    public float Size
    {
        get => size;
        set => Reshape(ref size, value);
    }

    /// <summary>The distance from one line to the next; 0 takes that of the style.</summary>
    [Authored, DefaultValue(0f)]
    public float LineHeight
    {
        get => lineHeight;
        set => Reshape(ref lineHeight, value);
    }

    [Authored, DefaultValue(Alignment.MiddleLeft)]
    public Alignment Alignment
    {
        get => alignment;
        set => Change(ref alignment, value);
    }

    /// <summary>Whether the text continues in another line at the end of its element.</summary>
    [Authored, DefaultValue(true)]
    public bool Wraps
    {
        get => wraps;
        set => Reshape(ref wraps, value);
    }

    [Authored, DefaultValue(Overflow.Ellipsis)]
    public Overflow Overflow
    {
        get => overflow;
        set => Reshape(ref overflow, value);
    }

    /// <summary>The smallest font size of a text that shrinks to fit.</summary>
    [Authored, DefaultValue(10f)]
    public float LeastSize
    {
        get => leastSize;
        set => Reshape(ref leastSize, value);
    }

    /// <summary>Whether tags are shown as text. To be set for whatever another player wrote.</summary>
    [Authored, DefaultValue(false)]
    public bool IsLiteral
    {
        get => isLiteral;
        set => Reshape(ref isLiteral, value);
    }

    /// <summary>The number of characters that are shown, counted from the first without tags.</summary>
    public int Shown
    {
        get => shown;
        set => Change(ref shown, value);
    }

    /// <summary>The number of characters without tags.</summary>
    public int Length => Shaped.Text.Length;

    /// <summary>The colour of the outline, which replaces the style's if it has a width.</summary>
    [Authored]
    public Color Outline
    {
        get => outline;
        set => Change(ref outline, value);
    }

    [Authored, DefaultValue(0f)]
    public float OutlineWidth
    {
        get => outlineWidth;
        set => Change(ref outlineWidth, value);
    }

    /// <summary>The lines as they are shown, without tags.</summary>
    internal IEnumerable<string> LinesShown
    {
        get
        {
            var now = Arrange();
            return now.Lines.Select(line => now.Text.Text[now.StartOf(line)..now.EndOf(line)] + (line.HasDots ? "…" : ""));
        }
    }

    /// <summary>How many characters of a text the element would show; tags and line feeds do not count.</summary>
    public int CountFitting(string text)
    {
        var trial = TextLayout.Make(Shape(text), RealSize, Quad.Rect.Size, wraps, Overflow.Cut, 0);
        return trial.Lines.Sum(line => trial.EndOf(line) - trial.StartOf(line));
    }

    /// <summary>The caret's place before a character, as high as its line. The index counts without tags.</summary>
    public Rect CaretAt(int index)
    {
        var now = Arrange();
        var painter = Painter();
        var line = now.Lines.LastOrDefault(line => now.StartOf(line) <= index, now.Lines[0]);
        var x = painter.Origin(line).X;
        for (var i = line.Start; i < line.End && now.Text.Glyphs[i].Character < index; i++)
            x += now.Advance(i);
        return new Rect(x, -(painter.Top + line.Top + line.Height), 0, line.Height);
    }

    /// <summary>The index of the gap between characters that lies nearest to a point of the element.</summary>
    public int IndexAt(Vector2 point)
    {
        var now = Arrange();
        var painter = Painter();
        var line = now.Lines.FirstOrDefault(line => -point.Y < painter.Top + line.Top + line.Height, now.Lines[^1]);
        var x = painter.Origin(line).X;
        for (var i = line.Start; i < line.End; i++)
        {
            if (point.X < x + now.Advance(i) / 2)
                return now.Text.Glyphs[i].Character;
            x += now.Advance(i);
        }
        return now.EndOf(line);
    }

    public virtual DesiredSize? DesiredSizeFor(int axis)
    {
        var free = TextLayout.Make(Shaped, RealSize, axis == 1 && wraps ? Quad.Width : float.PositiveInfinity);
        return new DesiredSize(0, axis == 0 ? free.Width : free.Height);
    }

    void IChecked.Check() => Theme.Current.Type(style);

    protected internal override void Draw(SKCanvas canvas, SKRect area)
    {
        var painter = Painter();
        var type = Theme.Current.Type(style);
        var color = Color;
        var contour = Contour(type);
        if (type.Shadow is { Color.A: > 0 } shadow)
        {
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow.Blur / 2);
            canvas.Translate(0, shadow.Y);
            painter.Draw(canvas, new Brush(shadow.Color).Faded(color.A), contour?.Width ?? 0, blur);
            canvas.Translate(0, -shadow.Y);
        }
        if (contour is not null)
            painter.Draw(canvas, contour.Brush.Faded(color.A), contour.Width);
        painter.Draw(canvas, HasOwnColor || type.Fill is null ? new Brush(color) : type.Fill);
    }

    /// <summary>
    /// The edge around the letters: the text's own, that of its style, or that of the surface it stands on.
    /// </summary>
    Edge? Contour(TypeStyle type)
    {
        if (outlineWidth > 0)
            return new Edge(new Brush(outline), outlineWidth);
        return type.Contour ?? (HasOwnColor ? null : Surface?.Contour);
    }

    private protected override Color? OwnInk => Theme.Current.Type(style).Ink;

    TextPainter Painter() => new(Arrange(), Quad.Rect.ToSkia(), alignment) { Shown = shown };

    float RealSize => size > 0 ? size : Theme.Current.Type(style).Size;

    ShapedText Shaped => shaped ??= Shape(value);

    ShapedText Shape(string text)
    {
        var type = Theme.Current.Type(style);
        if (lineHeight > 0)
            type = type with { Line = lineHeight / RealSize };
        return new ShapedText(isLiteral ? TaggedText.Plain(text) : TaggedText.Parse(text), type);
    }

    TextLayout Arrange()
    {
        var now = Quad.Rect.Size;
        if (layout is null || room != now)
            layout = TextLayout.Make(Shaped, RealSize, room = now, wraps, overflow, leastSize);
        return layout;
    }

    internal override void TakeTheme() => Reshape();

    void Reshape<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Reshape();
    }

    void Reshape()
    {
        shaped = null;
        layout = null;
        MarkChanged();
        (Node?.Transform as Quadnode)?.InvalidateLayout();
    }
}
