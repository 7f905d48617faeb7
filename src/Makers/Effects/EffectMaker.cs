using System.Xml.Linq;
using Nerith.Makers.Content;

namespace Nerith.Makers.Effects;

/// <summary>
/// Makes the template and the data file of every effect in content/Effects, and packs their pictures.
/// </summary>
public sealed class EffectMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Effects", "Models"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var library = new EffectLibrary(content);
        foreach (var folder in library.Recipes.GroupBy(static recipe => recipe.Folder))
        {
            foreach (var recipe in folder)
            {
                var path = Path.Combine(build, recipe.OutputPath);
                yield return new ContentStep([recipe.Source, library.CommonFile], [path + ".xml", path + ".vfxb"],
                    () => Make(recipe, path));
                if (recipe.HasOwnPictures)
                    yield return Pack([recipe], path + ".vfxt");
            }
            var sharing = folder.Where(static recipe => !recipe.HasOwnPictures).ToList();
            if (sharing is not [var first, ..])
                continue;
            // Effects that are downloaded together share their pictures: nearly all have a glow, a ring and a facet.
            var shared = first.OutputPath[..^first.Name.Length] + "Pictures.vfxt";
            yield return Pack(sharing, Path.Combine(build, shared));
            var line = $"{shared["AssetBundle/".Length..]} = {string.Join(' ', sharing.Select(static recipe => recipe.Name))}";
            var table = Path.Combine(build, Aliases.Folder, $"{folder.Key}.txt");
            yield return new ContentStep([], [table], () => File.WriteAllText(table, line)) { Facts = [line] };
        }

        ContentStep Pack(IEnumerable<EffectRecipe> recipes, string file)
        {
            string[] names = [.. recipes.SelectMany(Pictures).Distinct().Order(StringComparer.Ordinal)];
            return new ContentStep([Signs.FileIn(content)], [file],
                () => PicturePacker.Pack(names, content).Write(File.Create(file)))
            {
                Facts = names
            };
        }
    }

    static void Make(EffectRecipe recipe, string file)
    {
        var path = recipe.IsBuiltIn ? $"{recipe.OutputPath}.vfxb" : $"Assets/{recipe.OutputPath}.vfxb.bytes";
        var root = new XElement("ParticleEffect", new XAttribute("path", path), new XAttribute("scale", recipe.Scale));
        File.WriteAllText(file + ".xml", root.ToString());
        File.WriteAllText(file + ".vfxb", new XElement("EffectData", recipe.Layers).ToString());
    }

    static IEnumerable<string> Pictures(EffectRecipe recipe) =>
        recipe.Layers.Select(layer => (string?)layer.Attribute("picture")
            ?? throw new FormatException($"{layer} needs a picture"));
}
