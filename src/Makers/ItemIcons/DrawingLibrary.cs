using SkiaSharp;

namespace Nerith.Makers.ItemIcons;

/// <summary>The materials and drawings of content/ItemIcons, whose README tells how they are written.</summary>
sealed class DrawingLibrary
{
    readonly Dictionary<string, Material> materials;
    readonly Dictionary<string, List<TextLine>> drawings = [];

    public DrawingLibrary(string materialsFile, IEnumerable<string> drawingFiles)
    {
        materials = Material.ReadAll(materialsFile);
        List<TextLine> drawing = [];
        foreach (var line in drawingFiles.SelectMany(TextLine.Read))
        {
            if (line.Indent > 0)
            {
                drawing.Add(line);
                continue;
            }
            drawing = [];
            if (!drawings.TryAdd(line.Words[0], drawing))
                throw line.Fault($"there is a drawing \"{line.Words[0]}\" already");
        }
    }

    /// <summary>
    /// The pieces of "vial ruby gold + spark @ 70 30 0.4": drawings with their materials, one over the other.
    /// </summary>
    public List<Piece> Compose(string recipe) =>
        [.. recipe.Split(" + ").SelectMany(layer => Use(layer.Words(), []))];

    /// <summary>A drawing, its materials, and after an "@" where its middle goes, its scale and its angle.</summary>
    List<Piece> Use(string[] words, string[] given)
    {
        var lines = drawings.GetValueOrDefault(words[0]) ?? throw new FormatException($"there is no drawing \"{words[0]}\"");
        string[] own = [.. words.Skip(1).TakeWhile(word => word != "@").Select(word => Resolve(word, given))];
        float[] position = [.. words.SkipWhile(word => word != "@").Skip(1).Select(Wording.ToNumber)];
        var pieces = new List<Piece>();
        foreach (var line in lines)
            pieces.AddRange(line.Try(() => line.Words[0] == "use"
                ? Use(line.Words[1..], own) : [ReadPiece(line.Words, own, pieces)]));
        if (position is [var x, var y, var scale, .. var angle])
        {
            var move = SKMatrix.CreateTranslation(-50, -50).PostConcat(SKMatrix.CreateScale(scale, scale))
                .PostConcat(SKMatrix.CreateRotationDegrees(angle.FirstOrDefault())).PostConcat(SKMatrix.CreateTranslation(x, y));
            pieces.ForEach(piece => piece.Shape.Transform(move));
        }
        return pieces;
    }

    Piece ReadPiece(string[] words, string[] given, List<Piece> before)
    {
        var name = Resolve(words[1], given);
        var material = materials.GetValueOrDefault(name) ?? throw new FormatException($"there is no material \"{name}\"");
        return new Piece(Enum.Parse<Form>(words[0], ignoreCase: true), material, ReadShape(words[2..], before));
    }

    /// <summary>"1", "2" and so on stand for the materials that a drawing was given.</summary>
    static string Resolve(string word, string[] given) =>
        int.TryParse(word, out var number)
            ? given.ElementAtOrDefault(number - 1) ?? throw new FormatException($"material {number} is not given") : word;

    static SKPath ReadShape(string[] words, List<Piece> before)
    {
        switch (words)
        {
            case ["in", .. var rest]:
                return ReadShape(rest, before).Op(before.Last(piece => piece.Form < Form.Hollow).Shape, SKPathOp.Intersect);
            case ["mirror", .. var rest]:
                var half = ReadShape(rest, before);
                var other = new SKPath(half);
                other.Transform(SKMatrix.CreateScale(-1, 1, 50, 0));
                return half.Op(other, SKPathOp.Union);
            case ["line", var width, .. var rest]:
                using (var pen = new SKPaint { IsStroke = true, StrokeWidth = width.ToNumber(),
                    StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round })
                    return pen.GetFillPath(Figure(rest), 8f).Simplify();
            default:
                return Figure(words);
        }
    }

    static SKPath Figure(string[] words)
    {
        var at = words[0][0] == 'M' ? [] : words[1..].Select(Wording.ToNumber).ToArray();
        var data = (words[0], at) switch
        {
            ("circle", [var x, var y, var r]) => Oval(x, y, r, r),
            ("oval", [var x, var y, var rx, var ry]) => Oval(x, y, rx, ry),
            ("box", [var x, var y, var w, var h, var r]) => Path(
                $"M{x + r} {y}H{x + w - r}q{r} 0 {r} {r}V{y + h - r}q0 {r} {-r} {r}H{x + r}q{-r} 0 {-r} {-r}V{y + r}q0 {-r} {r} {-r}Z"),
            ("gon", [var x, var y, var r, var corners]) => Ring(x, y, (int)corners, 0.5f, _ => r),
            ("star", [var x, var y, var r, var inner, var points]) => Ring(x, y, (int)points * 2, 0, i => i % 2 == 0 ? r : inner),
            _ => string.Join(' ', words)
        };
        return SKPath.ParseSvgPathData(data) ?? throw new FormatException($"\"{data}\" is not a shape");
    }

    static string Oval(float x, float y, float rx, float ry) =>
        Path($"M{x - rx} {y}a{rx} {ry} 0 0 1 {2 * rx} 0a{rx} {ry} 0 0 1 {-2 * rx} 0Z");

    static string Ring(float x, float y, int corners, float shift, Func<int, float> radius) => "M" + string.Join('L',
        from i in Enumerable.Range(0, corners)
        let angle = (i + shift) * MathF.Tau / corners
        select Path($"{x + radius(i) * MathF.Sin(angle):F3} {y - radius(i) * MathF.Cos(angle):F3}")) + "Z";

    static string Path(FormattableString data) => FormattableString.Invariant(data);
}
