using System.ComponentModel;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A panel, button or other piece of the interface with a style. The theme knows how the style looks in each state.
/// Texts and icons below it take their colour from it.
/// </summary>
public class Shape : Graphic, IChecked
{
    static readonly List<Shape> changing = [];

    string style = "sheet";
    ShapeState state;
    Color? tint;
    Look? from, now;
    float share;
    bool isShown;
    SKPicture? cut;
    (Look Look, SKRect Area) cutAs;

    /// <summary>The name of a style in the theme.</summary>
    [Authored, DefaultValue("sheet")]
    public string Style
    {
        get => style;
        set
        {
            if (style == value)
                return;
            style = value;
            Settle();
        }
    }

    /// <summary>The state. The look changes to that of a new state in the time that the theme gives it.</summary>
    [Authored, DefaultValue(ShapeState.Normal)]
    public ShapeState State
    {
        get => state;
        set
        {
            if (state == value)
                return;
            from = Now;
            state = value;
            share = 0;
            if (!isShown)
                Settle();
            else if (!changing.Contains(this))
                changing.Add(this);
        }
    }

    /// <summary>The colour for styles that leave it open, such as gems; null takes the theme's.</summary>
    [Authored]
    public Color? Tint
    {
        get => tint;
        set
        {
            if (tint == value)
                return;
            tint = value;
            Settle();
        }
    }

    internal Look Now => now ??= Theme.Current.Look(style, state).WithTint(tint);

    private protected override bool IsVector => true;

    /// <summary>Advances the change of looks of all shapes by one frame.</summary>
    internal static void StepAll()
    {
        for (var i = changing.Count - 1; i >= 0; i--)
            if (changing[i].Step(Time.UnscaledDelta))
                changing.RemoveAt(i);
    }

    internal override void TakeTheme() => Settle();

    protected override void OnDisable()
    {
        base.OnDisable();
        isShown = false;
        cut?.Dispose();
        cut = null;
        Settle();
    }

    void IChecked.Check() => Theme.Current.Look(style, state);

    protected internal override void Draw(SKCanvas canvas, SKRect area)
    {
        isShown = true;
        if (Color != Color.White)
        {
            using var tinting = Brushes.Tint(Color);
            canvas.SaveLayer(tinting);
        }
        LookPainter.Draw(canvas, area, Now, Theme.Current);
        if (Color != Color.White)
            canvas.Restore();
    }

    /// <summary>The shape without its shadow, through which a mask's content would show.</summary>
    internal override SKPicture? RecordCut()
    {
        var form = (Look: Now, Area: Quad.Rect.ToSkia());
        if (form.Look.Shadow.Color.A == 0 || Material is not null)
            return null;
        if (cut is null || !ReferenceEquals(cutAs.Look, form.Look) || cutAs.Area != form.Area)
        {
            cut?.Dispose();
            cutAs = form;
            cut = Record(canvas => LookPainter.Draw(canvas, form.Area, form.Look with { Shadow = default }, Theme.Current));
        }
        return cut;
    }

    bool Step(float seconds)
    {
        var time = Theme.Current.Time(state.ToString().ToLowerInvariant());
        share += time > 0 ? seconds / time : 1;
        if (from is null || share >= 1)
        {
            Settle();
            return true;
        }
        // Fast at first, then gentle.
        var eased = 1 - MathF.Pow(1 - share, 3);
        now = Look.Lerp(from, Theme.Current.Look(style, state).WithTint(tint), eased);
        MarkChanged();
        return false;
    }

    /// <summary>Shows the look of the state at once.</summary>
    void Settle()
    {
        from = null;
        now = null;
        MarkChanged();
    }
}
