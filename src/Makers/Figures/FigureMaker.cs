using Nerith.Makers.Content;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>Makes a model for every costume of every heroine in content/Figures.</summary>
public sealed class FigureMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Figures", "Models"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        if (!Directory.Exists(Path.Combine(content, "Figures")))
            return [];
        var workshop = new Lazy<Workshop>(() => new(content));
        return from character in Character.ReadAll(content).Append(Character.Guide(content))
               let output = Path.Combine(build, character.Model)
               select new ContentStep([character.Source, .. Workshop.Sources(content)], [output],
                   () => GlbWriter.Write(Figure.Build(character, workshop.Value), output));
    }
}
