using Nerith.Makers.Content;
using Nerith.Makers.Figures;

namespace Nerith.Makers.Stages;

/// <summary>The heroine who stands in the title comes with the program, as nothing is downloaded by then.</summary>
public sealed class TitleFigureMaker : IContentMaker
{
    const int Shown = 1;

    public IReadOnlyList<string> Code => ["Stages", "Figures", "Models"];

    public BuildPhase Phase => BuildPhase.Scripts;

    public IEnumerable<ContentStep> Plan(string content, string build) =>
        from character in Directory.Exists(Path.Combine(content, "Figures")) ? Character.ReadAll(content) : []
        where character.Id == Shown
        let source = Path.Combine(build, character.Model)
        let output = Path.Combine(build, "Stages", "heroine.glb")
        select new ContentStep([source], [output], () => File.Copy(source, output, overwrite: true));
}
