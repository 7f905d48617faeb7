using System.Numerics;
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

    static readonly Grip onPalm = new(Left: 0.042f, Up: 0.742f, Ahead: 0.16f, Turn: 6, Pitch: 30, Size: 0.27f);

    /// <summary>By the poses of Motions/things.txt. What isn't here lies on the palm.</summary>
    static readonly Dictionary<string, Grip> grips = new()
    {
        ["holdUpright"] = onPalm with { Left = 0.075f, Up = 0.76f, Ahead = 0.137f, Turn = 30, Size = 0.22f },
        ["holdSheet"] = new(Left: 0, Up: 0.75f, Ahead: 0.17f, Turn: 12, Pitch: 4, Size: 0.28f),
        ["holdOpen"] = new(Left: 0, Up: 0.75f, Ahead: 0.18f, Turn: 40, Pitch: 24, Size: 0.36f),
        ["holdBoard"] = new(Left: 0, Up: 0.745f, Ahead: 0.15f, Turn: 12, Pitch: 8, Size: 0.34f),
        ["holdHanging"] = onPalm with { Left = 0.11f, Up = 0.62f, Ahead = 0.146f, Size = 0.38f },
    };

    /// <summary>The poses of what has pages or writing, and the motions for which any of it will do.</summary>
    static readonly string[] pages = ["holdSheet", "holdOpen", "holdBoard"], reading = ["read", "readPause", "readStanding"];

    readonly Dictionary<string, string[]> motions = Sources(content).ToDictionary(
        file => Path.GetFileNameWithoutExtension(file),
        file => XElement.Load(file).Attribute("motions")?.Value.Split(',', StringSplitOptions.TrimEntries) ?? []);

    readonly Dictionary<string, string?> poses = Sources(content).ToDictionary(
        file => Path.GetFileNameWithoutExtension(file), file => XElement.Load(file).Attribute("pose")?.Value);

    /// <summary>Those between thumb and forefinger, outside of the fist.</summary>
    readonly HashSet<string> pinched = [.. Sources(content).Where(static file => XElement.Load(file).Attribute("bend") is not null)
        .Select(static file => Path.GetFileNameWithoutExtension(file))];

    public static IEnumerable<string> Sources(string content) =>
        Directory.EnumerateFiles(Path.Combine(content, Folder), "*.xml").Order(StringComparer.Ordinal);

    public static string AddressOf(string thing) => $"Assets/{Folder}/{thing}.prefab";

    /// <summary>The pose of the arm that holds a thing.</summary>
    public string? PoseOf(string? held) => held is null ? null : poses.GetValueOrDefault(held);

    /// <summary>Where a thing that lies on a palm or stands in a fist is between another palm and the fingers that bring it.</summary>
    public (Vector3 Position, Vector3 Angles) Given(string thing) => PoseOf(thing) switch
    {
        "holdOnPalm" => (new(0, 0.018f, 0.02f), new(0, -90, 90)),
        "holdUpright" when pinched.Contains(thing) => (new(0.014f, 0.061f, 0.066f), new(62, -148, 129)),
        "holdUpright" => (new(0, -0.012f, 0.012f), new(-90, 0, 0)),
        _ => throw new FormatException($"a hand is too small for \"{thing}\"; with the motion \"handOver\" she holds out a letter or a book"),
    };

    /// <summary>How a left hand is turned that takes a thing: under what lies on a palm or is read, and round what stands in a fist.</summary>
    public string TurnToTake(string thing) => PoseOf(thing) is "holdUpright" or "holdHanging" ? "0,-20,90" : "0,-40,180";

    public Grip GripOf(string? held) => PoseOf(held) is { } pose ? grips.GetValueOrDefault(pose, onPalm) : onPalm;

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
    public string? NeededFor(string motion, string? held) => held is not null
        && (motions[held].Contains(motion) || reading.Contains(motion) && pages.Contains(PoseOf(held)))
        ? held
        : motions.FirstOrDefault(thing => thing.Value.Contains(motion)).Key;
}

/// <summary>Where a left hand has something, in shares of the figure's height, and how the camera sees it best.</summary>
/// <param name="Turn">Degrees by which the camera stands to the figure's right, so that she is not behind the thing.</param>
/// <param name="Pitch">Degrees by which it looks down.</param>
/// <param name="Size">How many metres the picture spans from top to bottom.</param>
sealed record Grip(float Left, float Up, float Ahead, float Turn, float Pitch, float Size);
