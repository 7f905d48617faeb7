using System.Xml.Linq;
using Nerith.Makers.Content;

namespace Nerith.Makers.Effects;

/// <summary>Makes the template, the data file and the pack of pictures for every effect in content/Effects.</summary>
public sealed class EffectMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Effects"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var library = new EffectLibrary(content);
        return from recipe in library.Recipes
               let place = Path.Combine(build, recipe.Place)
               let outputs = new[] { place + ".xml", place + ".vfxb", place + ".vfxt" }
               let signs = Pictures(recipe).Any(name => name.StartsWith(Signs.Prefix, StringComparison.Ordinal))
               select new ContentStep([recipe.Source, library.CommonFile, .. signs ? [Signs.FileIn(content)] : Array.Empty<string>()],
                   outputs, () => Make(recipe, content, outputs[0], outputs[1], outputs[2]));
    }

    static void Make(EffectRecipe recipe, string content, string template, string data, string pictures)
    {
        var path = recipe.IsBuiltIn ? $"{recipe.Place}.vfxb" : $"Assets/{recipe.Place}.vfxb.bytes";
        var root = new XElement("ParticleEffect", new XAttribute("path", path), new XAttribute("scale", recipe.Scale));
        File.WriteAllText(template, root.ToString());
        File.WriteAllText(data, new XElement("EffectData", recipe.Layers).ToString());
        PicturePacker.Pack(Pictures(recipe).Distinct(), content).Write(File.Create(pictures));
    }

    static IEnumerable<string> Pictures(EffectRecipe recipe) =>
        recipe.Layers.Select(layer => (string?)layer.Attribute("picture") ?? throw new FormatException($"{layer} needs a picture"));
}
