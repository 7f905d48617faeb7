using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Nerith.Engine;

/// <summary>
/// A font in one weight, from the system or from the game's content. Skia draws it and HarfBuzz shapes it.
/// </summary>
sealed class Typeface
{
    // Chinese and Japanese share code points but not shapes, so only fonts with Japanese shapes are asked for by name.
    static readonly Dictionary<string, string[]> families = new()
    {
        ["sans"] = ["Hiragino Sans", "Yu Gothic UI", "Meiryo", "Noto Sans CJK JP", "Noto Sans JP"],
        ["serif"] = ["Noto Serif CJK JP", "Noto Serif JP", "Hiragino Mincho ProN", "Yu Mincho"],
        // No system has a hand that others have too.
        ["hand"] = []
    };

    static readonly Dictionary<(string Family, int Weight), Typeface> known = [];
    static readonly Dictionary<(int Character, int Weight), Typeface?> substitutes = [];
    static readonly Language japanese = new("ja");
    static readonly Buffer buffer = new();

    readonly SKStreamAsset file;
    readonly Font font;
    readonly int weight;

    Typeface(SKTypeface skia, int weight)
    {
        Skia = skia;
        this.weight = weight;
        // A Japanese font has some 20 MB. Where Skia has mapped its file, only the pages that are read take memory.
        file = skia.OpenStream(out var index);
        var mapped = file.GetMemoryBase();
        var blob = mapped != 0 ? new Blob(mapped, file.Length, MemoryMode.ReadOnly) : Copy(file);
        var face = new Face(blob, index) { UnitsPerEm = skia.UnitsPerEm };
        font = new Font(face);
        font.SetFunctionsOpenType();
        font.SetScale(skia.UnitsPerEm, skia.UnitsPerEm);
    }

    /// <summary>
    /// Whether the game's own fonts go before those of the system, so that what is drawn is the same on every machine.
    /// </summary>
    public static bool PrefersShipped { get; set; }

    public SKTypeface Skia { get; }

    /// <summary>The Japanese "sans" or "serif" font of this system, or the game's own "hand".</summary>
    public static Typeface Find(string family, int weight)
    {
        if (known.TryGetValue((family, weight), out var face))
            return face;
        var style = new SKFontStyle(weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        var fonts = SKFontManager.Default;
        var found = PrefersShipped ? Shipped(family, weight) : null;
        found ??= families[family]
            .Select(name => (Name: name, Face: fonts.MatchFamily(name, style)))
            .FirstOrDefault(match => match.Face?.FamilyName.StartsWith(match.Name, StringComparison.OrdinalIgnoreCase) == true).Face;
        found ??= Shipped(family, weight);
        if (found is null)
            Log.Warn($"This system has no Japanese {family} font that is known; fonts-noto-cjk holds one.");
        return known[(family, weight)] =
            new Typeface(found ?? fonts.MatchCharacter(null, style, ["ja"], 'あ') ?? SKTypeface.Default, weight);
    }

    /// <summary>This typeface, or another one of the system that has the character.</summary>
    public Typeface For(int character)
    {
        if (font.TryGetNominalGlyph((uint)character, out _))
            return this;
        if (!substitutes.TryGetValue((character, weight), out var face))
        {
            var style = new SKFontStyle(weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
            var match = SKFontManager.Default.MatchCharacter(null, style, ["ja"], character);
            if (match is not null && !known.TryGetValue((match.FamilyName, weight), out face))
            {
                face = new Typeface(match, weight);
                known[(match.FamilyName, weight)] = face;
            }
            substitutes[(character, weight)] = face;
        }
        return face ?? this;
    }

    public SKFont Font(float size, float skew) => new(Skia, size, 1, -skew)
    {
        Subpixel = true,
        Hinting = SKFontHinting.None,
        Edging = SKFontEdging.Antialias,
        Embolden = weight >= 600 && Skia.FontWeight < 600
    };

    /// <summary>
    /// Adds the glyphs of a piece of text in the order of its characters, measured in shares of the font size.
    /// </summary>
    public void Shape(string text, int start, int length, List<Glyph> glyphs)
    {
        buffer.ClearContents();
        buffer.AddUtf16(text, start, length);
        buffer.GuessSegmentProperties();
        buffer.Direction = Direction.LeftToRight;
        buffer.Language = japanese;
        font.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        var em = 1f / Skia.UnitsPerEm;
        for (var i = 0; i < infos.Length; i++)
            glyphs.Add(new Glyph(this, (ushort)infos[i].Codepoint, (int)infos[i].Cluster,
                positions[i].XAdvance * em, new Vector2(positions[i].XOffset, -positions[i].YOffset) * em));
    }

    /// <summary>The game's own font, for systems without a Japanese one. It has only two weights.</summary>
    static SKTypeface? Shipped(string family, int weight)
    {
        const int regular = 400, bold = 700, boldFrom = 600;
        int[] wanted = weight < boldFrom ? [regular, bold] : [bold, regular];
        var file = wanted.Select(own => ContentFolder.FileAt($"Fonts/{family}-{own}.otf"))
            .FirstOrDefault(file => file is not null);
        return file is null ? null : SKTypeface.FromFile(file);
    }

    static Blob Copy(SKStreamAsset file)
    {
        using var data = SKData.Create(file);
        return new Blob(data.Data, (int)data.Size, MemoryMode.Duplicate);
    }
}

/// <summary>A glyph, measured in shares of the font size.</summary>
/// <param name="Character">The index of the first character of the text that the glyph stands for.</param>
/// <param name="Offset">Its place relative to the pen, y down.</param>
record struct Glyph(Typeface Face, ushort Id, int Character, float Advance, Vector2 Offset);
