using System.Xml.Linq;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// What figures of stories can hold: the templates in AssetBundle/Scenario/EventMacro/Prefab/Held, by the names of their
/// files, each with the motions in which it is used.
/// </summary>
sealed class HeldThings(string content)
{
    /// <summary>A heroine's own weapon, whatever it is.</summary>
    public const string Weapon = "weapon";

    const string Folder = "AssetBundle/Scenario/EventMacro/Prefab/Held";

    readonly Dictionary<string, string[]> motions = Sources(content).ToDictionary(
        file => Path.GetFileNameWithoutExtension(file),
        file => XElement.Load(file).Attribute("motions")?.Value.Split(',', StringSplitOptions.TrimEntries) ?? []);

    public static IEnumerable<string> Sources(string content) =>
        Directory.EnumerateFiles(Path.Combine(content, Folder), "*.xml").Order(StringComparer.Ordinal);

    public static string AddressOf(string thing) => $"Assets/{Folder}/{thing}.prefab";

    /// <summary>The thing of this name. A weapon is also known by what it is, as in "holds sword".</summary>
    public string Named(string word, CastMember holder)
    {
        if (holder.Weapon is { } own && (word == own || $"great{word}" == own))
            return Weapon;
        motions.Named(word, "thing to hold");
        return word != Weapon || holder.Weapon is not null ? word : throw new FormatException($"{holder.Key} has no weapon");
    }

    /// <summary>
    /// What a figure must hold for a motion. That may be what it holds already; null if the motion needs nothing.
    /// </summary>
    public string? NeededFor(string motion, string? held) => held is not null && motions[held].Contains(motion)
        ? held
        : motions.FirstOrDefault(thing => thing.Value.Contains(motion)).Key;
}
