/*
 * Resolves the words of a scene script into asset addresses, master ids and display names, from
 * the content folder and the master tables. The dictionaries are built on first use and then kept,
 * so an instance does not notice files that change later. SceneBuilder takes the models, faces and
 * props of its figures from them. The methods below check a stage, card or voice against its
 * source and throw a FormatException for one that the tables lack.
 */
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Monsters;
using Nerith.Makers.Screenplays;
using Nerith.Makers.Shows;
using Nerith.Makers.Stages;
using Nerith.Rules;

namespace Nerith.Makers.Scenes;

/// <summary>
/// Looks up everything that a scene's script can name: people, monsters, faces, voices, stages, props and pictures.
/// </summary>
public sealed class SceneAssets(string content, MasterTables master) : TimelineAssets(master, new ClipTimings(content).Of)
{
    readonly MasterTables tables = master;

    /// <summary>Heroines and other people in all their costumes, by the names of their files.</summary>
    internal Dictionary<string, Character[]> People => field ??= Character.ReadAll(content).Concat(Character.People(content))
        .GroupBy(character => Path.GetFileNameWithoutExtension(character.Source))
        .ToDictionary(costumes => costumes.Key, costumes => costumes.ToArray());

    /// <summary>The addresses of all monsters, also of those looks that are written by hand as templates.</summary>
    internal Dictionary<string, string> Monsters => field ??= Files(content, "Monsters", "*.txt")
        .Concat(Directory.GetFiles(Path.Combine(content, MonsterMaker.Templates), "*.xml", SearchOption.AllDirectories))
        .Select(Path.GetFileNameWithoutExtension).ToDictionary(name => name!, name => MonsterMaker.AddressOf(name!));

    /// <summary>The tag and the master row of each expression.</summary>
    internal Dictionary<string, (string Tag, int Id)> Faces => field ??= (
        from line in TextLine.Read(Repertoire(content))
        where line.Words is ["face", [not (>= 'A' and <= 'Z'), ..], _, _]
        join row in tables.Rows<MScenarioFacialStatus>() on line.Words[3] equals row.ClipName
        select KeyValuePair.Create(line.Words[1] == "-" ? "calm" : line.Words[1], (line.Words[2], row.Id)))
        .DistinctBy(face => face.Key).ToDictionary();

    /// <summary>The names that screenplays use for the same things.</summary>
    internal StoryNames Names => field ??= new(content);

    /// <summary>
    /// Key and value are the same word, so a lookup only checks that some .props file has such a
    /// part. A part named twice, even in two files, makes ToDictionary throw.
    /// </summary>
    internal Dictionary<string, string> Props => field ??= Files(content, "Stages", "*.props").SelectMany(TextLine.Read)
        .Where(line => line.Words is ["part", _]).ToDictionary(line => line.Words[1], line => line.Words[1]);

    /// <summary>
    /// The list is filled at once, not while it is read, so a missing Stages folder already throws
    /// here.
    /// </summary>
    public static IEnumerable<string> Sources(string content) =>
    [
        Repertoire(content), .. StoryNames.Sources(content),
        .. Files(content, "Stages", "*.stage"), .. Files(content, "Stages", "*.props"),
    ];

    /// <summary>A heroine's name in timelines and on name plates.</summary>
    internal string NameOf(Character character) =>
        tables.Rows<MScenarioCharacter>().FirstOrDefault(row => row.Prefix == PrefixOf(character))?.Name
        ?? throw new FormatException($"m_scenario_character has no row for {PrefixOf(character)}");

    /// <summary>
    /// Heroine 7 gives PC_07, anybody else the plain name. NameOf finds the master row by it and
    /// Cast begins the model's node name with it, so both depend on this form.
    /// </summary>
    internal static string PrefixOf(Character character) =>
        character.IsHeroine ? $"PC_{character.Heroine.Id:D2}" : character.Name;

    /// <summary>
    /// The manner is looked up among the story names. A null speaker fails the pattern just as a
    /// person who is no heroine does, and throws.
    /// </summary>
    internal string VoiceOf(Character? speaker, string manner) => speaker is { IsHeroine: true }
        ? $"Voice_{speaker.Heroine.Id:D2}/{Names.Manners.Named(manner, "manner of speaking")}"
        : throw new FormatException("only a heroine has a voice");

    /// <summary>
    /// Reads the stage together with its kit anew at each call, then turns its scenes round to find
    /// the key by the mood. Where several scenes share a mood the first one counts; without
    /// DistinctBy the dictionary would throw.
    /// </summary>
    internal string SceneOf(string stage, string mood) =>
        new StagePlan(ByName(Files(content, "Stages", "*.stage")).Named(stage, "stage"),
            Files(content, "Stages/Kit", "*.txt")).Scenes
            .DistinctBy(scene => scene.Value).ToDictionary(scene => scene.Value, scene => scene.Key).Named(mood, "time of day");

    /// <summary>
    /// Card 12 gives AssetBundle/UI/Cards/12/12_F, but only if the master has that card.
    /// </summary>
    internal string StillOf(int card) => tables.Find<MCard>(card) is null
        ? throw new FormatException($"there is no card {card}")
        : $"AssetBundle/UI/Cards/{card}/{card}_F";

    /// <summary>
    /// Gives back the id it was given; the lookup is there to stop a script that names an unknown
    /// voice.
    /// </summary>
    internal int DrawVoice(int id) =>
        tables.Find(tables.File2.MGachaVoice, id)?.Id ?? throw new FormatException($"the draws have no voice {id}");

    static string Repertoire(string content) => Path.Combine(content, "Figures", "Repertoire.txt");

    /// <summary>
    /// GetFiles promises no order, so the names are sorted, by ordinal to be independent of the
    /// machine's language. Subfolders are left out: "Stages" does not bring the files of
    /// "Stages/Kit".
    /// </summary>
    static IEnumerable<string> Files(string content, string folder, string pattern) =>
        Directory.GetFiles(Path.Combine(content, folder), pattern).Order(StringComparer.Ordinal);

    static Dictionary<string, string> ByName(IEnumerable<string> files) =>
        files.ToDictionary(file => Path.GetFileNameWithoutExtension(file));
}
