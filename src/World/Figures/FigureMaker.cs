/*
 * Plans one build step per character, which writes a GLB file and depends on the character's
 * source and all motion files; without a Figures folder there are no steps.
 */
using Nerith.World.Content;
using Nerith.World.Figures.Motions;
using Nerith.World.Models;

namespace Nerith.World.Figures;

/// <summary>Makes a model for every costume of every heroine in content/Figures.</summary>
public sealed class FigureMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Figures", "Models"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Figures");
        if (!Directory.Exists(folder))
            return [];
        var motions = Directory.GetFiles(Path.Combine(folder, "Motions"));
        // Lazy reads the motions when the first step runs and shares them with the rest, so
        // planning alone never parses them.
        var library = new Lazy<Library>(() => Library.Read(Path.Combine(folder, "Motions")));
        return from character in Character.ReadAll(content)
               let output = Path.Combine(build, character.Model)
               select new ContentStep([character.Source, .. motions.Order()], [output],
                   () => GlbWriter.Write(Figure.Build(character, library.Value), output));
    }
}
