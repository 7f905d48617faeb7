using static System.MathF;
using static Nerith.Makers.Effects.PicturePoint;

namespace Nerith.Makers.Effects;

/// <summary>Pictures with hexagonal forms: gems, magic circles, the barrier, and signs.</summary>
static class Facets
{
    /// <summary>How much light the six planes of a gem catch, against the clock from the upper right.</summary>
    static readonly float[] planes = [0.25f, 0.5f, 0.8f, 0.35f, 0.1f, 0];

    public static Texel Gem(PicturePoint at) =>
        new(at.Inside(at.Facet - 0.94f), Max(planes[(int)(at.Bearing * 6) % 6], at.Inside(0.85f - at.Facet) * 0.7f),
            1 - at.Facet * 0.9f);

    /// <summary>The bare outline, which burns back into its corners.</summary>
    public static Texel Outline(PicturePoint at)
    {
        var off = at.Facet - 0.88f;
        return new(Max(at.Line(off, 0.06f), Halo(off, off < 0 ? 0.3f : 0.11f) * 0.5f), at.Line(off, 0.024f),
            1 - Abs(at.Around(6).Y) * 2.1f);
    }

    /// <summary>Rings with a band of script around a facet that has a gem on each corner. Burning unwinds it.</summary>
    public static Texel Circle(PicturePoint at)
    {
        var radius = at.Radius;
        var corner = at.Around(6).From(0.62f, 0);
        var rings = Max(at.Line(radius - 0.95f, 0.022f), Max(at.Line(radius - 0.905f, 0.008f), at.Line(radius - 0.76f, 0.014f)));
        var frame = Max(at.Line(at.Facet - 0.62f, 0.016f), at.Line(at.Turned(1 / 12f).Facet - 0.537f, 0.009f));
        var ticks = at.Line(at.Around(72).Y, 0.007f) * at.Line(radius - 0.735f, 0.04f);
        var gems = Max(at.Line(corner.Facet - 0.1f, 0.013f), at.Inside(corner.Facet - 0.052f));
        var lines = Max(Max(rings, Script(at)), Max(Max(frame, ticks) * at.Inside(0.1f - corner.Facet), gems));
        var halo = Max(Halo(radius - 0.95f, 0.05f), Max(Halo(at.Facet - 0.62f, 0.08f), Halo(corner.Facet, 0.25f)));
        var ground = at.Inside(radius - 0.95f) * (0.14f + 0.3f * at.Line(radius - 0.83f, 0.15f));
        return new(Max(lines, Max(halo * 0.8f, ground)), lines * 0.8f, at.Bearing);
    }

    /// <summary>The heart of a magic circle: a facet cut into its planes, with a star of points.</summary>
    public static Texel Sigil(PicturePoint at)
    {
        var sector = at.Around(6);
        var point = Abs(sector.Y) - Min(sector.X * 0.3f, (0.9f - sector.X) * 0.22f);
        var lines = Max(Max(at.Line(at.Facet - 0.9f, 0.03f), at.Line(at.Facet - 0.56f, 0.018f) * at.Inside(-point)),
            at.Line(point, 0.02f));
        return new(Max(lines, Max(at.Inside(point) * 0.55f, Halo(at.Facet - 0.9f, 0.1f) * 0.7f)), lines * 0.8f,
            1 - at.Facet * 0.9f);
    }

    /// <summary>A ball of cells, clear in the middle and bright at the rim, which burns cell by cell.</summary>
    public static Texel Shell(PicturePoint at)
    {
        const float ball = 0.94f, cell = 0.2f;
        var radius = Min(at.Radius / ball, 1);
        var unrolled = Asin(radius) / Max(at.Radius, 1e-4f) / cell;
        var x = at.X * unrolled / 1.5f;
        var y = at.Y * unrolled / Sqrt(3);
        var nearest = float.MaxValue;
        var luck = 0f;
        for (var column = (int)Floor(x); column <= Floor(x) + 1; column++)
        {
            var row = Round(y - (column & 1) / 2f) + (column & 1) / 2f;
            var facet = (at with { X = (x - column) * 1.5f, Y = (y - row) * Sqrt(3) }).Facet;
            if (facet < nearest)
            {
                nearest = facet;
                luck = Luck(column, (int)(row * 2));
            }
        }
        var seam = Rise(nearest, 0.91f, 0.97f);
        var rim = Pow(radius, 4);
        var edge = at.Line(at.Radius - ball, 0.014f);
        var glass = 0.04f + rim * 0.4f + Pow(luck, 4) * 0.26f + Pow(nearest, 4) * 0.12f;
        var cells = glass + seam * (0.12f + 0.5f * radius * radius + 0.35f * rim);
        var cover = at.Radius < ball ? cells : Halo(at.Radius - ball, 0.06f) * 0.7f;
        return new(Max(cover, edge), Max(seam * 0.65f, edge), 0.1f + 0.9f * luck);
    }

    /// <summary>One plane of a crystal, with bright edges.</summary>
    public static Texel Pane(PicturePoint at) =>
        new(1, Max(Rise(Abs(at.X), 0.8f, 0.95f) * 0.6f, Pow(at.V, 3) * 0.55f),
            1 - at.V * 0.6f - Noise(at.X * 1.5f, at.V * 7) * 0.35f);

    /// <summary>A splinter with a lit and a shaded side.</summary>
    public static Texel Shard(PicturePoint at)
    {
        var edge = Max(Max(at.X * 0.9f + at.Y * 0.42f - 0.42f, at.Y * 0.3f - at.X * 0.95f - 0.27f),
            at.X * 0.5f - at.Y * 0.86f - 0.55f);
        return new(at.Inside(edge), at.Inside(at.X + at.Y * 0.08f - 0.08f) * 0.6f);
    }

    /// <summary>An arrowhead that points up.</summary>
    public static Texel Chevron(PicturePoint at) =>
        Sign(at, Max(Abs(at.Y + Abs(at.X) * 0.85f - 0.34f) * 0.76f - 0.24f, Abs(at.X) - 0.7f));

    public static Texel Plus(PicturePoint at) => Sign(at, Max(Min(Abs(at.X), Abs(at.Y)) - 0.24f, Max(Abs(at.X), Abs(at.Y)) - 0.7f));

    /// <summary>The letter Z.</summary>
    public static Texel Doze(PicturePoint at) =>
        Sign(at, Max(Min(Abs(Abs(at.Y) - 0.52f), Abs(at.X - at.Y * 0.75f) * 0.8f) - 0.2f,
            Max(Abs(at.X) - 0.62f, Abs(at.Y) - 0.72f)));

    public static Texel Paper(PicturePoint at) => new(at.Inside(Max(Abs(at.X), Abs(at.Y)) - 0.85f), at.V * 0.25f);

    /// <summary>A leaf of a book: the paper is hot, and its lines are not.</summary>
    public static Texel Page(PicturePoint at)
    {
        var line = (int)Floor(at.V * 9);
        var words = at.Inside(Max(-0.46f - at.X, at.X - 0.2f - 0.3f * Luck(line)));
        var ink = line is > 0 and < 8 ? at.Line(at.V * 9 - line - 0.5f, 0.36f) * words : 0;
        return new(at.Inside(Max(Abs(at.X) - 0.68f, Abs(at.Y) - 0.92f)),
            at.Inside(Max(Abs(at.X) - 0.63f, Abs(at.Y) - 0.87f)) * (1 - ink * 0.8f));
    }

    static Texel Sign(PicturePoint at, float distance) =>
        new(Max(at.Inside(distance), Halo(distance, 0.25f) * 0.5f), Rise(distance, -0.05f, -0.16f));

    /// <summary>Draws invented letters: a stem with some of four strokes.</summary>
    static float Script(PicturePoint at)
    {
        const int letters = 36;
        var letter = at.Around(letters).From(0.832f, 0);
        var number = (int)Round(at.Bearing * letters) % letters;
        ReadOnlySpan<float> strokes =
            [letter.X - letter.Y - 0.015f, letter.X + letter.Y + 0.015f, letter.X - 0.036f, letter.Facet - 0.028f];
        var ink = at.Line(letter.Y + (number % 3 - 1) * 0.02f, 0.011f);
        for (var i = 0; i < strokes.Length; i++)
            if (Luck(number, i) > 0.5f)
                ink = Max(ink, at.Line(strokes[i], 0.012f));
        return ink * at.Inside(Max(Abs(letter.X) - 0.043f, Abs(letter.Y) - 0.033f));
    }
}
