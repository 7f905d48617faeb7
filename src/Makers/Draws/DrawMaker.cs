using System.Xml.Linq;
using Nerith.Makers.Content;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.MasterData;
using Nerith.Makers.Shows;
using Nerith.Rules;

namespace Nerith.Makers.Draws;

/// <summary>Makes the pieces of the gacha draw from the scripts in content/Draws, and checks them.</summary>
public sealed class DrawMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Draws", "Shows", "Scenes", "Figures", "Monsters", "Models", "/Rules/Gacha", "/Protocol"];

    public BuildPhase Phase => BuildPhase.Scripts;

    public static IEnumerable<string> Scripts(string content) =>
        Directory.GetFiles(Path.Combine(content, "Draws"), "*.txt").Order(StringComparer.Ordinal);

    /// <summary>Every piece by its name.</summary>
    public static Dictionary<string, XElement> Build(ShowLibrary library, MasterTables master, ClipTimings timings)
    {
        var assets = new TimelineAssets(master, timings.Of);
        var pieces = library.Shows.ToDictionary(name => name, name => new DrawPiece(library, assets, master, name).Write());
        new DrawContract(pieces).Check(master);
        return pieces;
    }

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        if (!Directory.Exists(Path.Combine(content, "Draws")))
            return [];
        var masterFolder = Path.Combine(build, "Public", "masterdata");
        var library = new ShowLibrary(Scripts(content));
        string[] sources = [.. Scripts(content), .. ClipTimings.Sources(content), .. Directory.GetFiles(masterFolder).Order()];
        return [new ContentStep(sources, [.. library.Shows.Select(FileOf)], Make)];

        string FileOf(string piece) => Path.Combine(build, DrawNames.Folder, piece + ".xml");

        void Make()
        {
            foreach (var (name, piece) in Build(library, MasterSet.Load(masterFolder), new ClipTimings(content)))
                File.WriteAllText(FileOf(name), piece.ToString());
        }
    }
}
