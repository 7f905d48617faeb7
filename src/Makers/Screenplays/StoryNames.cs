using Nerith.Makers.Figures;
using static Nerith.General.SoundDefine;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// The names of places, people, music, sounds and voices in stories, from Scenario/Names.txt and Sounds/voices.txt.
/// </summary>
public sealed class StoryNames
{
    /// <summary>A speaker who is not a heroine and borrows another model.</summary>
    public sealed record Extra(string Key, string Name, float Height, string Model);

    readonly IReadOnlyDictionary<string, string> faces;

    public StoryNames(string content)
    {
        var files = Sources(content);
        faces = Repertoire.Read(content).Faces;
        Manners = TextLine.Read(files[1]).Where(line => line.Words[0] == "manner")
            .ToDictionary(line => line.Words[1], line => line.Words[1]);
        TextLine.ReadEach(files[0], line => Learn(line.Words));
    }

    public Dictionary<string, int> Stages { get; } = [];

    public List<Extra> Extras { get; } = [];

    /// <summary>The extras of whom a crowd is made.</summary>
    public List<Extra> Townsfolk { get; } = [];

    /// <summary>The extra whose looks suit a name under which another one speaks, such as that of a trade.</summary>
    public Dictionary<string, Extra> Roles { get; } = [];

    /// <summary>Those who replace the second person of a kind in a crowd, the third and so on, by the kind's key.</summary>
    public Dictionary<string, Extra[]> Doubles { get; } = [];

    public Dictionary<string, eSoundIDs> Music { get; } = [];

    public Dictionary<string, eSoundIDs> Sounds { get; } = [];

    /// <summary>The manners of speaking, each by its own name.</summary>
    public Dictionary<string, string> Manners { get; }

    /// <summary>The voice with which a heroine takes on each face. Silent faces are missing.</summary>
    public Dictionary<string, string> MannersOfFaces { get; } = [];

    public static string[] Sources(string content) =>
        [Path.Combine(content, "Scenario", "Names.txt"), Path.Combine(content, "Sounds", "voices.txt")];

    /// <summary>A piece by its name here, or by its id.</summary>
    public eSoundIDs MusicOf(string word) => char.IsDigit(word[0]) ? Checked(word) : Music.Named(word, "music");

    /// <summary>A sound by its name here, or by its id.</summary>
    public eSoundIDs SoundOf(string word) => char.IsDigit(word[0]) ? Checked(word) : Sounds.Named(word, "sound");

    Extra ExtraOf(string key) =>
        Extras.Find(extra => extra.Key == key) ?? throw new FormatException($"{key} is no extra of the lines above");

    static eSoundIDs Checked(string id) =>
        Enum.TryParse<eSoundIDs>(id, out var sound) && Enum.IsDefined(sound)
            ? sound : throw new FormatException($"there is no sound {id}");

    void Learn(string[] words)
    {
        switch (words)
        {
            case ["stage", var name, var id]:
                Stages.Add(name, int.Parse(id));
                break;
            case ["extra", var key, var name, var height, var model]:
                Extras.Add(new(key, name, height.ToNumber(), model));
                break;
            case ["crowd", .. var keys]:
                Townsfolk.AddRange(keys.Select(ExtraOf));
                break;
            case ["role", var key, .. var called]:
                foreach (var name in called)
                    Roles.Add(name, ExtraOf(key));
                break;
            case ["double", var key, .. var others]:
                Doubles.Add(ExtraOf(key).Key, Array.ConvertAll(others, ExtraOf));
                break;
            case ["music", var name, var id]:
                Music.Add(name, Checked(id));
                break;
            case ["sound", var name, var id]:
                Sounds.Add(name, Checked(id));
                break;
            case ["voice", var manner, .. var shown]:
                foreach (var face in shown)
                {
                    faces.Named(face, "face");
                    MannersOfFaces.Add(face, Manners.Named(manner, "manner"));
                }
                break;
            default:
                throw new FormatException("the head of this file tells which lines there are");
        }
    }
}
