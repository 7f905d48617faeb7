using Nerith.Makers.Content;
using Nerith.Makers.Figures.Motions;

namespace Nerith.Makers.Figures;

/// <summary>The faces and motions that scripts can use with every heroine.</summary>
/// <param name="Faces">The tags of faces, by tag and by the plain name of their expression.</param>
/// <param name="Motions">By the names that rows use as they are.</param>
public sealed record Repertoire(IReadOnlyDictionary<string, string> Faces, IReadOnlyDictionary<string, Gesture> Motions)
{
    /// <summary>The word for "no expression" and "no movement" in Repertoire.txt.</summary>
    internal const string None = "-";

    const string Calm = "calm";

    /// <summary>The files that it is read from.</summary>
    public static IEnumerable<string> Sources(string content) => [TableOf(content), .. FigureLibrary.Files(content, "Motions")];

    public static Repertoire Read(string content)
    {
        var faces = new Dictionary<string, string>();
        foreach (var line in TextLine.Read(TableOf(content)))
            if (line.Words is ["face", var expression, var tag, _])
            {
                faces[tag] = tag;
                faces.TryAdd(expression == None ? Calm : expression, tag);
            }
        var heroines = ClipsOf(Character.ReadAll(content).DistinctBy(character => character.Heroine.Id), content);
        return new(faces, heroines[0].Values.Where(motion => heroines.TrueForAll(clips => clips.ContainsKey(motion.Name)))
            .ToDictionary(motion => motion.Name, motion => new Gesture(motion.Length, motion.IsLoop)));
    }

    internal static string TableOf(string content) => Path.Combine(content, "Figures", "Repertoire.txt");

    static List<Dictionary<string, Motion>> ClipsOf(IEnumerable<Character> heroines, string content)
    {
        var library = new MotionLibrary(FigureLibrary.Files(content, "Motions"));
        return [.. heroines.Select(one => library.For(one.Heroine.Weapon,
            one.Heroine.Bearing).ToDictionary(motion => motion.Name))];
    }
}

/// <param name="Loops">Whether the motion lasts until another is set. Others return to the idle motion.</param>
public sealed record Gesture(float Seconds, bool Loops);
