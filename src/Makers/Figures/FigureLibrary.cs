using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Figures.Outfits;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>The haircuts, outfits and movements of content/Figures, by name.</summary>
sealed class FigureLibrary(string content)
{
    readonly Dictionary<string, List<IHairLine>> cuts = Notation.Read<IHairLine>(Files(content, "Hair"));
    readonly Dictionary<string, List<Piece>> wardrobe = Notation.Read<Piece>(Files(content, "Wardrobe"));

    public MotionLibrary Motions { get; } = new(Files(content, "Motions"));

    public static IEnumerable<string> Sources(string content) =>
        [.. Files(content, "Hair"), .. Files(content, "Wardrobe"), .. Files(content, "Motions")];

    public List<IHairLine> Cut(string name) => cuts.Named(name, "cut of hair");

    public List<Piece> Outfit(string names) => [.. names.Split(' ').SelectMany(name => wardrobe.Named(name, "outfit"))];

    public static IEnumerable<string> Files(string content, string folder) =>
        Directory.GetFiles(Path.Combine(content, "Figures", folder), "*.txt").Order(StringComparer.Ordinal);
}
