using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Draws the caret over a text, and marks the selection and what the input method is composing.</summary>
sealed class TextCaret : Graphic, IUpdate
{
    const double BlinkSeconds = 0.5;

    Text text = null!;
    int index;
    (int Start, int End) selected, composed;
    double since;
    bool isLit;

    public void Show(Text over, int caret, (int, int) selection, (int, int) composition)
    {
        text = over;
        index = caret;
        selected = selection;
        composed = composition;
        since = Time.UnscaledNow;
        isLit = true;
        MarkChanged();
    }

    public void Update()
    {
        var isLitNow = (int)((Time.UnscaledNow - since) / BlinkSeconds) % 2 == 0;
        if (isLitNow == isLit)
            return;
        isLit = isLitNow;
        MarkChanged();
    }

    protected internal override void Draw(SKCanvas canvas, SKRect area)
    {
        if (text.IsGone())
            return;
        var color = Theme.Current.Color("vale");
        using var paint = new SKPaint { IsAntialias = true, ColorF = color.WithAlpha(0.25f).ToSkiaF() };
        foreach (var part in Parts(selected))
            canvas.DrawRect(part.ToSkia(), paint);
        paint.ColorF = color.ToSkiaF();
        foreach (var part in Parts(composed))
            canvas.DrawRect(part.X, -part.Y - 2, part.Width, 1.5f, paint);
        if (!isLit || selected.Start != selected.End)
            return;
        var caret = text.CaretAt(index);
        canvas.DrawRect(caret.X, -caret.Top + 3, 2, caret.Height - 6, paint);
    }

    /// <summary>The rectangles behind a range of the text, one for each line.</summary>
    IEnumerable<Rect> Parts((int Start, int End) stretch)
    {
        for (var i = stretch.Start; i < stretch.End;)
        {
            var first = text.CaretAt(i);
            var last = first;
            for (; i < stretch.End; i++)
            {
                var next = text.CaretAt(i + 1);
                if (next.Y != first.Y)
                    break;
                last = next;
            }
            yield return first with { Width = last.X - first.X };
            if (last == first)
                i++;
        }
    }
}
