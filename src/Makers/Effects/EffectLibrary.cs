using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Nerith.Makers.Effects;

/// <summary>Reads content/Effects: each description gives one effect, or one for each of its variants.</summary>
public sealed partial class EffectLibrary
{
    readonly string folder;
    readonly XElement common;

    public EffectLibrary(string content)
    {
        folder = Path.Combine(content, "Effects");
        CommonFile = Path.Combine(folder, "common.effect");
        common = XElement.Load(CommonFile);
    }

    /// <summary>The file with variants and pieces that all descriptions may use.</summary>
    public string CommonFile { get; }

    public IEnumerable<EffectRecipe> Recipes =>
        Directory.GetDirectories(folder).SelectMany(room => Directory.GetFiles(room, "*.effect")).Order(StringComparer.Ordinal)
            .SelectMany(Read);

    List<EffectRecipe> Read(string source)
    {
        try
        {
            var effect = XElement.Load(source);
            IEnumerable<Dictionary<string, string>> variants = [Values(effect, [])];
            foreach (var kind in Words(effect.Attribute("for")))
                variants =
                    variants.SelectMany(values => Named("Variants", kind, effect).Elements()
                        .Select(variant => Values(variant, values)));
            return [.. variants.Select(values => new EffectRecipe(
                Fill(values["name"], values), Path.GetFileName(Path.GetDirectoryName(source))!, source,
                values.GetValueOrDefault("scale", "1"), [.. Expand(effect, values, effect)])
            {
                HasOwnPictures = values.GetValueOrDefault("pictures") == "own"
            })];
        }
        catch (Exception error) when (error is FormatException or System.Xml.XmlException or KeyNotFoundException)
        {
            throw new FormatException($"{source}: {error.Message}", error);
        }
    }

    IEnumerable<XElement> Expand(XElement holder, Dictionary<string, string> values, XElement effect)
    {
        foreach (var element in holder.Elements().Where(element => element.Name.LocalName is not ("Variants" or "Piece")))
        {
            if (element.Attribute("only") is { } only && !Words(only).Any(values.ContainsValue))
                continue;
            var filled = new XElement(element.Name, element.Attributes().Where(attribute => attribute.Name != "only")
                .Select(attribute => new XAttribute(attribute.Name, Fill(attribute.Value, values))));
            foreach (var layer in element.Name == "Use" ? Use(filled, values, effect) : [filled])
                yield return layer;
        }
    }

    /// <summary>
    /// The layers of a piece. What the use says beyond the piece's parameters goes to each layer that does not say it
    /// itself.
    /// </summary>
    IEnumerable<XElement> Use(XElement use, Dictionary<string, string> values, XElement effect)
    {
        var piece = Named("Piece", (string?)use.Attribute("of"), effect);
        var parameters = Values(use, Values(piece, values, isDefault: true));
        foreach (var layer in Expand(piece, parameters, effect))
        {
            foreach (var attribute in use.Attributes()
                .Where(attribute => attribute.Name != "of" && piece.Attribute(attribute.Name) is null))
                if (layer.Attribute(attribute.Name) is not { } own)
                    layer.Add(new XAttribute(attribute));
                else if (attribute.Name == "start")
                    own.Value = ((decimal)own + (decimal)attribute).ToString(CultureInfo.InvariantCulture);
            yield return layer;
        }
    }

    XElement Named(string kind, string? name, XElement effect) =>
        effect.Elements(kind).Concat(common.Elements(kind)).FirstOrDefault(element => (string?)element.Attribute("name") == name)
        ?? throw new FormatException($"there is no {kind} \"{name}\", here or in common.effect");

    static Dictionary<string, string> Values(XElement element, Dictionary<string, string> known, bool isDefault = false)
    {
        var values = new Dictionary<string, string>(known);
        foreach (var attribute in element.Attributes()
            .Where(attribute => !isDefault || !known.ContainsKey(attribute.Name.LocalName)))
            values[attribute.Name.LocalName] = attribute.Value;
        return values;
    }

    static string[] Words(XAttribute? attribute) => attribute?.Value.Split(' ') ?? [];

    static string Fill(string text, Dictionary<string, string> values) => Parameter().Replace(text, found =>
        values.GetValueOrDefault(found.Groups[1].Value) ?? throw new FormatException($"nothing here is called {found.Value}"));

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Parameter();
}

/// <summary>One effect with all its parameters filled in and all pieces put in place.</summary>
/// <param name="Folder">The folder of content/Effects in which its description lies.</param>
public sealed record EffectRecipe(string Name, string Folder, string Source, string Scale, IReadOnlyList<XElement> Layers)
{
    public bool IsBuiltIn => Folder == "BuiltIn";

    /// <summary>Whether its pictures are packed for it alone, not with those of its folder.</summary>
    public bool HasOwnPictures { get => field || IsBuiltIn; init; }

    /// <summary>The path of the effect's three files, without their endings.</summary>
    public string OutputPath => IsBuiltIn ? $"Fyrex/UI/{Name}" : $"AssetBundle/Graphics/Fyrex/{Address}";

    /// <summary>The effect's template as the master data names it.</summary>
    public string Address => $"{Folder}/{Name}";
}
