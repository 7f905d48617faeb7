using Nerith.Makers.Content;
using Nerith.Makers.ItemIcons;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Weapons;

/// <summary>
/// Makes a model and its template of every list in content/Figures/Weapons that is named like "WEP_SW01".
/// </summary>
public sealed class WeaponMaker : IContentMaker
{
    const string Prefix = "WEP_";

    public IReadOnlyList<string> Code => ["Figures", "Models", "ItemIcons"];

    /// <summary>Where a weapon's model lies in the built content.</summary>
    public static string ModelOf(string weapon) => ModelTemplate.ModelOf(AddressOf(weapon));

    /// <summary>The weapons that have a form for a style of fighting, from the plainest to the rarest.</summary>
    public static List<string> For(string content, string style) =>
    [
        .. from weapon in Read(content)
           where weapon.Value.OfType<Form>().Any(form => form.Style == style)
           orderby weapon.Key
           select weapon.Key
    ];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        if (!Directory.Exists(Path.Combine(content, "Figures")))
            yield break;
        var materials = Path.Combine(content, "ItemIcons", "materials.txt");
        string[] sources = [.. Files(content), materials];
        foreach (var (name, lines) in Read(content))
        {
            var output = Path.Combine(build, ModelOf(name));
            yield return new(sources, [output],
                () => GlbWriter.Write(WeaponModel.Build(name, lines, Material.ReadAll(materials)), output));
            yield return ModelTemplate.Step(sources[0], build, AddressOf(name), "WeaponModel");
        }
    }

    static string AddressOf(string weapon) =>
        $"AssetBundle/Graphics/Prefabs/WEPs/{weapon.Substring(Prefix.Length, 2)}/{weapon}/{weapon}_R";

    static IEnumerable<string> Files(string content) => FigureLibrary.Files(content, "Weapons");

    static IEnumerable<KeyValuePair<string, List<IWeaponLine>>> Read(string content) =>
        Notation.Read<IWeaponLine>(Files(content)).Where(list => list.Key.StartsWith(Prefix, StringComparison.Ordinal));
}
