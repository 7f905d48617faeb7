namespace Nerith.Engine;

/// <summary>What a style draws in one state, from back to front, and what it does to its content.</summary>
sealed record Look
{
    public Outline Outline { get; init; } = new(OutlineKind.Round, default);
    public Shadow Shadow { get; init; }
    public Brush? Fill { get; init; }
    /// <summary>A second fill over the first.</summary>
    public Brush? Veil { get; init; }
    public Planes? Planes { get; init; }
    /// <summary>A line of light along the upper edge.</summary>
    public Edge? Shine { get; init; }
    /// <summary>A line along the lower edge.</summary>
    public Edge? Foot { get; init; }
    /// <summary>A line just inside the outline.</summary>
    public Edge? Edge { get; init; }
    /// <summary>A second line inside the edge.</summary>
    public Edge? Lining { get; init; }
    /// <summary>A line along the outline, half of it outside.</summary>
    public Edge? Line { get; init; }
    /// <summary>A line around the outline, outside of it.</summary>
    public Edge? Rim { get; init; }
    public IconPaths? Icon { get; init; }
    public IReadOnlyList<Ornament> Ornaments { get; init; } = [];

    /// <summary>The factor by which the whole element is scaled, content included.</summary>
    public float Scale { get; init; } = 1;
    /// <summary>Moves the whole element, y down.</summary>
    public Vector2 Shift { get; init; }
    /// <summary>The colour of shapes that are given none.</summary>
    public Color Tint { get; init; } = Color.White;
    /// <summary>The colour of texts and icons on the element.</summary>
    public Color Ink { get; init; }
    /// <summary>The outline of texts and icons on the element.</summary>
    public Edge? Contour { get; init; }
    /// <summary>The opacity of the content.</summary>
    public float Content { get; init; } = 1;

    public static Look Lerp(Look from, Look to, float share) => to with
    {
        Shadow = new Shadow(float.Lerp(from.Shadow.Y, to.Shadow.Y, share),
            float.Lerp(from.Shadow.Blur, to.Shadow.Blur, share),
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

    /// <summary>The look with a shape's own colour in the places that the theme leaves open for it.</summary>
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

    /// <summary>Mixes two colours. If one is fully transparent, the hue of the other is kept.</summary>
    static Color Fade(Color old, Color next, float share) =>
        Color.Lerp(old.A == 0 ? next with { A = 0 } : old, next.A == 0 ? old with { A = 0 } : next, share);
}

/// <summary>A soft shadow below a form. Its blur is twice the sigma.</summary>
readonly record struct Shadow(float Y, float Blur, Color Color);

/// <summary>A line along an outline.</summary>
sealed record Edge(Brush Brush, float Width);

/// <summary>The lit planes that make an element look like a cut gem.</summary>
/// <param name="IsStretched">Whether only the tips of a long facet are cut.</param>
sealed record Planes(bool IsStretched, Color UpperLeft, Color Top, Color LowerRight);

/// <summary>Another style's element that sits on this one, such as a badge on a button.</summary>
/// <param name="At">Its centre, as shares of the width and height from the upper left corner.</param>
/// <param name="Share">The share of this element's size that is added to its own.</param>
sealed record Ornament(string Style, Vector2 At, Vector2 Offset, Vector2 Size, Vector2 Share, float Alpha = 1);
