namespace Nerith.Engine;

/// <summary>How one style looks in one state: all that there is to draw, from back to front, and what it does to its content.</summary>
sealed record Look
{
    public Outline Outline { get; init; } = new(OutlineKind.Round, default);
    public Shadow Shadow { get; init; }
    public Brush? Fill { get; init; }
    /// <summary>Over the fill.</summary>
    public Brush? Veil { get; init; }
    public Planes? Planes { get; init; }
    /// <summary>Light on the upper edge.</summary>
    public Edge? Shine { get; init; }
    /// <summary>A line at the lower edge.</summary>
    public Edge? Foot { get; init; }
    /// <summary>Just inside the form.</summary>
    public Edge? Edge { get; init; }
    /// <summary>Inside the edge.</summary>
    public Edge? Lining { get; init; }
    /// <summary>Along the form, half of it outside.</summary>
    public Edge? Line { get; init; }
    /// <summary>Around the form, outside of it.</summary>
    public Edge? Rim { get; init; }
    public IconPaths? Icon { get; init; }
    public IReadOnlyList<Ornament> Ornaments { get; init; } = [];

    /// <summary>The size of the whole element, content included.</summary>
    public float Scale { get; init; } = 1;
    /// <summary>Moves the whole element, y down.</summary>
    public Vector2 Shift { get; init; }
    /// <summary>The colour of a shape that is given none.</summary>
    public Color Tint { get; init; } = Color.White;
    /// <summary>The colour of texts and icons on it.</summary>
    public Color Ink { get; init; }
    /// <summary>Around texts on it.</summary>
    public Edge? Contour { get; init; }
    /// <summary>How strongly the content shows.</summary>
    public float Content { get; init; } = 1;

    public static Look Lerp(Look from, Look to, float share) => to with
    {
        Shadow = new Shadow(float.Lerp(from.Shadow.Y, to.Shadow.Y, share), float.Lerp(from.Shadow.Blur, to.Shadow.Blur, share),
            Fade(from.Shadow.Color, to.Shadow.Color, share)),
        Line = Lerp(from.Line, to.Line, share),
        Rim = Lerp(from.Rim, to.Rim, share),
        Fill = Brush.Lerp(from.Fill, to.Fill, share),
        Planes = from.Planes is { } old && to.Planes is { } next
            ? next with
            {
                UpperLeft = Fade(old.UpperLeft, next.UpperLeft, share),
                Top = Fade(old.Top, next.Top, share),
                LowerRight = Fade(old.LowerRight, next.LowerRight, share)
            }
            : to.Planes,
        Shine = Lerp(from.Shine, to.Shine, share),
        Veil = Brush.Lerp(from.Veil, to.Veil, share),
        Foot = Lerp(from.Foot, to.Foot, share),
        Edge = Lerp(from.Edge, to.Edge, share),
        Lining = Lerp(from.Lining, to.Lining, share),
        Ornaments = from.Ornaments.SequenceEqual(to.Ornaments) ? to.Ornaments
            : [.. from.Ornaments.Select(part => part with { Alpha = 1 - share }),
                .. to.Ornaments.Select(part => part with { Alpha = share })],
        Shift = Vector2.Lerp(from.Shift, to.Shift, share),
        Scale = float.Lerp(from.Scale, to.Scale, share),
        Ink = Color.Lerp(from.Ink, to.Ink, share),
        Contour = Lerp(from.Contour, to.Contour, share),
        Content = float.Lerp(from.Content, to.Content, share)
    };

    /// <summary>The look with a shape's own colour where the theme leaves it open.</summary>
    public Look WithTint(Color? own)
    {
        var tint = own ?? Tint;
        return this with
        {
            Fill = Fill?.WithTint(tint),
            Veil = Veil?.WithTint(tint),
            Edge = WithTint(Edge, tint),
            Rim = WithTint(Rim, tint),
            Contour = WithTint(Contour, tint)
        };
    }

    static Edge? WithTint(Edge? edge, Color tint) => edge is null ? null : edge with { Brush = edge.Brush.WithTint(tint) };

    static Edge? Lerp(Edge? from, Edge? to, float share) => Brush.Lerp(from?.Brush, to?.Brush, share) is { } brush
        ? new Edge(brush, float.Lerp((from ?? to)!.Width, (to ?? from)!.Width, share))
        : null;

    /// <summary>A colour that is clear on one side keeps the hue of the other.</summary>
    static Color Fade(Color old, Color next, float share) =>
        Color.Lerp(old.A == 0 ? next with { A = 0 } : old, next.A == 0 ? old with { A = 0 } : next, share);
}

/// <summary>A soft shadow below a form. Its blur is twice the sigma.</summary>
readonly record struct Shadow(float Y, float Blur, Color Color);

/// <summary>A line along a form.</summary>
sealed record Edge(Brush Brush, float Width);

/// <summary>The lit planes that make a form a cut gem.</summary>
/// <param name="IsStretched">Whether only the tips of a long facet are cut.</param>
sealed record Planes(bool IsStretched, Color UpperLeft, Color Top, Color LowerRight);

/// <summary>Another style's form that sits on this one.</summary>
/// <param name="At">Its centre, as shares of the width and height from the upper left corner.</param>
/// <param name="Share">The share of this one's size that comes to its own.</param>
sealed record Ornament(string Style, Vector2 At, Vector2 Offset, Vector2 Size, Vector2 Share, float Alpha = 1);
