using Nerith.Makers.Content;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// Makes a model and its template for every costume of every heroine in content/Figures, and for its other people.
/// </summary>
public sealed class FigureMaker : IContentMaker
{
    /// <summary>
    /// The animator controller that all heroines share. Naming it in each template makes its bundle a dependency.
    /// </summary>
    const string SharedController = "AssetBundle/Graphics/Motions/SimpleAnimatorController";

    /// <summary>The eyes' height as a fraction of the body height.</summary>
    const float EyeLevel = 0.92f;

    public IReadOnlyList<string> Code => ["Figures", "Models"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        if (!Directory.Exists(Path.Combine(content, "Figures")))
            return [];
        var library = new Lazy<FigureLibrary>(() => new(content));
        List<Character> cast = [.. Character.ReadAll(content), .. Character.People(content)];
        var shadow = Path.Combine(build, CircleShadow.Model);
        return [.. cast.Select(ModelOf), .. cast.Select(TemplateOf),
            new([], [shadow], () => GlbWriter.Write(CircleShadow.Build(), shadow))];

        ContentStep ModelOf(Character character)
        {
            var output = Path.Combine(build, character.Model);
            return new([character.Source, .. FigureLibrary.Sources(content)], [output],
                () => GlbWriter.Write(Figure.Build(character, library.Value), output));
        }

        ContentStep TemplateOf(Character character) =>
            ModelTemplate.Step(character.Source, build, character.Address, "HeroineModel",
            ("controller", SharedController), ("heroineId", character.IsHeroine ? character.Heroine.Id : -1),
            ("style", character.Heroine.Weapon), ("height", character.Heroine.Height),
                ("eyeLevel", character.Heroine.Height * EyeLevel));
    }
}
