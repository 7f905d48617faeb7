using Nerith.Makers.Monsters;

namespace Nerith.Makers.Figures.Motions;

/// <summary>Lengths and impact times of the clips of heroines and monsters.</summary>
public sealed class ClipTimings(string content)
{
    readonly MotionLibrary library = new(Files(content, "Figures/Motions", "*.txt"));

    /// <summary>The authored files that the answers depend on.</summary>
    public static IEnumerable<string> Sources(string content) =>
    [
        .. Files(content, "Figures/Motions", "*.txt"),
        .. Figures(content),
        .. Files(content, "Monsters", "*.txt"),
        .. Files(content, "Monsters/Motions", "*.txt"),
    ];

    /// <param name="figure">The name of a heroine's or a monster's file: "riese", "em001".</param>
    public ClipTiming Of(string figure, string clip)
    {
        var monster = Path.Combine(content, "Monsters", figure + ".txt");
        var motions = File.Exists(monster) ? new Anatomy(monster).ReadMotions() : OfHeroine(figure);
        var motion = motions.ToDictionary(motion => motion.Name).Named(clip, $"clip of {figure}");
        return new(motion.Length, [.. motion.Impacts.Order()], [.. motion.Trails.Order()], motion.IsLoop);
    }

    IEnumerable<Motion> OfHeroine(string name)
    {
        var heroine = Heroine.Read(Figures(content).First(file => Path.GetFileNameWithoutExtension(file) == name));
        return library.For(heroine.Weapon, heroine.Bearing);
    }

    static IEnumerable<string> Figures(string content) =>
        Files(content, "Figures", "*.json").Concat(Files(content, "Figures/People", "*.json"));

    static IEnumerable<string> Files(string content, string folder, string pattern) =>
        Directory.GetFiles(Path.Combine(content, folder), pattern).Order(StringComparer.Ordinal);
}

/// <summary>Seconds from the start of a clip.</summary>
/// <param name="Impacts">When a blow lands, a shot leaves or a spell is let go. The last one is the heaviest.</param>
/// <param name="Trails">While the weapon draws a trail.</param>
public sealed record ClipTiming(
    float Length, IReadOnlyList<float> Impacts, IReadOnlyList<(float From, float To)> Trails, bool Loops = false);
