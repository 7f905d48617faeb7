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

    static readonly Grip onPalm = new(Left: 0.095f, Up: 0.758f, Ahead: 0.15f, Turn: 60, Pitch: 45, Size: 0.28f);

    /// <summary>By the poses of Motions/things.txt. What isn't here lies on the palm.</summary>
    static readonly Dictionary<string, Grip> grips = new()
    {
        ["holdUpright"] = onPalm with { Up = 0.76f, Size = 0.22f },
        ["holdSheet"] = new(Left: 0.06f, Up: 0.785f, Ahead: 0.145f, Turn: 55, Pitch: 38, Size: 0.27f),
        // The pages look at their reader.
        ["holdOpen"] = new(Left: 0.01f, Up: 0.73f, Ahead: 0.16f, Turn: 115, Pitch: 62, Size: 0.3f),
        ["holdHanging"] = onPalm with { Left = 0.11f, Up = 0.62f, Size = 0.38f },
    };

    readonly Dictionary<string, string[]> motions = Sources(content).ToDictionary(
        file => Path.GetFileNameWithoutExtension(file),
        file => XElement.Load(file).Attribute("motions")?.Value.Split(',', StringSplitOptions.TrimEntries) ?? []);

    readonly Dictionary<string, string?> poses = Sources(content).ToDictionary(
        file => Path.GetFileNameWithoutExtension(file), file => XElement.Load(file).Attribute("pose")?.Value);

    public static IEnumerable<string> Sources(string content) =>
        Directory.EnumerateFiles(Path.Combine(content, Folder), "*.xml").Order(StringComparer.Ordinal);

    public static string AddressOf(string thing) => $"Assets/{Folder}/{thing}.prefab";

    public Grip GripOf(string? held) =>
        held is not null && poses.GetValueOrDefault(held) is { } pose ? grips.GetValueOrDefault(pose, onPalm) : onPalm;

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

/// <summary>Where a left hand has something, in shares of the figure's height, and how the camera sees it best.</summary>
/// <param name="Turn">Degrees by which the camera stands to the figure's right, so that she is not behind the thing.</param>
/// <param name="Pitch">Degrees by which it looks down.</param>
/// <param name="Size">How many metres the picture spans from top to bottom.</param>
sealed record Grip(float Left, float Up, float Ahead, float Turn, float Pitch, float Size);
