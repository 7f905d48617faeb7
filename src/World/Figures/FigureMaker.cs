using Nerith.World.Content;
using Nerith.World.Figures.Motions;
using Nerith.World.Models;

namespace Nerith.World.Figures;

/// <summary>Makes Figures/name.glb from each Figures/name.json.</summary>
public sealed class FigureMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Figures", "Models"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Figures");
        if (!Directory.Exists(folder))
            return [];
        var motions = Directory.GetFiles(Path.Combine(folder, "Motions"));
        var library = new Lazy<Library>(() => Library.Read(Path.Combine(folder, "Motions")));
        return from source in Directory.GetFiles(folder, "*.json")
               let name = Path.GetFileNameWithoutExtension(source)
               let output = Path.Combine(build, "Figures", name + ".glb")
               select new ContentStep([source, .. motions], [output], () => GlbWriter.Write(Figure.Build(name, Heroine.Read(source), library.Value), output));
    }
}
