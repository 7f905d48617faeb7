using System.Globalization;
using Nerith.Makers.Content;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Places;
using Nerith.Rules;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// Resolves the names that screenplays use to the values of rows. An unknown name is a fault that lists the known ones.
/// </summary>
sealed record NameResolver
{
    static readonly string[] colours = "white black red green blue yellow cyan magenta clear".Words();
    static readonly string[] monsterMotions = "entrance idle attack1 attack2 hit break death rest sniff reach".Words();
    static readonly string[] curves = "Sine Quadratic Cubic Quartic Quintic Exponential Circular Back Elastic Bounce".Words();

    readonly Dictionary<string, CastMember> actors = [];
    readonly IReadOnlyDictionary<string, string> manners, defaultManners;
    readonly Dictionary<string, Dictionary<string, string>> names = [];
    readonly ILookup<string, Places.Spot> spots;
    readonly HashSet<string> addresses;
    readonly Dictionary<string, StoryNames.Extra[]> looksOfKinds;

    public NameResolver(string content, MasterTables master, Downloads downloads,
        IReadOnlyDictionary<string, CommandShape> commands, IEnumerable<int> scenarios)
    {
        Commands = commands;
        var heroines = Character.ReadAll(content).DistinctBy(character => character.Heroine.Id).ToList();
        foreach (var (heroine, _, source) in heroines)
            Add(new CastMember(Path.GetFileNameWithoutExtension(source), $"{heroine.Id}", heroine.Name, heroine.Height)
            {
                Bank = $"Voice_{heroine.Id:D2}",
                Weapon = heroine.Weapon
            });
        Things = new(content);
        (Faces, Motions) = Repertoire.Read(content);
        Postures = new(content, Faces, Motions);
        Feelings = new(Faces);
        spots = Places.Spot.ReadAll(content).ToLookup(spot => spot.Stage);
        var aliases = downloads.ReadAliases();
        addresses = [.. downloads.Assets.SelectMany(asset => aliases[asset.Path].Append(asset.Path))
            .Select(Aliases.WithoutEnding)];

        var story = new StoryNames(content);
        manners = story.Manners;
        defaultManners = story.MannersOfFaces.ToDictionary(pair => Faces[pair.Key], pair => pair.Value);
        foreach (var (key, name, height, model) in story.Extras)
            Add(new CastMember(key, key, name, height) { Model = model });
        Townsfolk = [.. story.Townsfolk.Select(extra => actors[extra.Key])];
        Roles = story.Roles;
        looksOfKinds = story.Townsfolk.ToDictionary(kind => kind.Key, kind => (StoryNames.Extra[])[kind, .. story.Doubles.GetValueOrDefault(kind.Key, [])]);
        names["stage"] = story.Stages.ToDictionary(stage => stage.Key, stage => $"{master.Get<MStage>(stage.Value).Id}");
        names["bgm"] = story.Music.ToDictionary(piece => piece.Key, piece => $"{(int)piece.Value}");
        names["se"] = story.Sounds.ToDictionary(sound => sound.Key, sound => $"{(int)sound.Value}");
        OutingStages = master.Rows<MDating>().DistinctBy(static row => row.EndingScenarioId)
            .ToDictionary(static row => row.EndingScenarioId, row => $"{master.Get<MDatingSpot>(row.SpotId).StageId}");
        OutingSpots = master.Rows<MDatingSpot>().ToDictionary(static row => $"{row.StageId}", static row => $"{row.Id}");
        names["time"] = "Morning Noon Evening Night NoonSummer".Words()
            .ToDictionary(time => char.ToLowerInvariant(time[0]) + time[1..]);
        names["scenario"] = scenarios.ToDictionary(id => $"{id}", id => $"{id}");
        ChapterNumbers = master.Rows<MMainStoryQuest>().Where(row => row.ScenarioId > 0)
            .ToDictionary(row => row.ScenarioId, row => int.Parse(row.MainStoryChapterId) - 1);
        names["effect"] = master.Rows<MEffect>().DistinctBy(row => row.Name).ToDictionary(row => row.Name, row => row.Name);
        names["easing"] = (from curve in curves from direction in "In Out InOut".Words() select curve + direction)
            .Prepend("Linear").ToDictionary(name => name);
        names["place"] = PositionMaker.Names(content).Append("Default").ToDictionary(name => name);
    }

    public IReadOnlyDictionary<string, CommandShape> Commands { get; }

    /// <summary>The chapter numbers of the main story's scenarios.</summary>
    public IReadOnlyDictionary<int, int> ChapterNumbers { get; }

    /// <summary>
    /// The last scripts of outings, by their numbers, and the stage on which each outing has been until then.
    /// </summary>
    public IReadOnlyDictionary<int, string> OutingStages { get; }

    /// <summary>The numbers of the spots for outings, by their stages.</summary>
    public IReadOnlyDictionary<string, string> OutingSpots { get; }

    /// <summary>The tags, by their plain names and by themselves.</summary>
    public IReadOnlyDictionary<string, string> Faces { get; }

    public IReadOnlyDictionary<string, Gesture> Motions { get; }

    /// <summary>Those whose models make up a crowd.</summary>
    public IReadOnlyList<CastMember> Townsfolk { get; }

    /// <summary>The extra whose looks suit a name under which another one speaks.</summary>
    public IReadOnlyDictionary<string, StoryNames.Extra> Roles { get; }

    public HeldThings Things { get; }

    public Postures Postures { get; }

    public Feelings Feelings { get; }

    /// <summary>Figures that the present script loads by itself.</summary>
    public IReadOnlyList<string> Guests { get; init; } = [];

    /// <summary>Extras who look like others in the present script, by their keys.</summary>
    public IReadOnlyDictionary<string, StoryNames.Extra> Parts { get; init; } = new Dictionary<string, StoryNames.Extra>();

    /// <summary>The models of extras who have a part of their own somewhere in the present script.</summary>
    public IReadOnlySet<string> Seen { get; init; } = new HashSet<string>();

    /// <summary>The authored files that it reads.</summary>
    public static IEnumerable<string> Sources(string content) =>
    [
        .. StoryNames.Sources(content),
        Path.Combine(content, "Figures", "Repertoire.txt"),
        Postures.TableIn(content),
        PositionMaker.TableIn(content),
        Places.Spot.TableIn(content),
        .. ClipTimings.Sources(content),
        .. HeldThings.Sources(content),
    ];

    /// <summary>The names with what they mean in one script.</summary>
    public NameResolver For(IReadOnlyList<TextLine> script)
    {
        string[][] lines = [.. script.Select(static line => line.Words)];
        var guests = from words in lines where words is ["LOAD_NPC", _, ..] select words[1].Split('=')[^1];
        var names = this with { Guests = [.. guests], Parts = PartsIn(lines) };
        return names with { Seen = lines.SelectMany(names.ModelsIn).ToHashSet() };
    }

    /// <summary>
    /// The looks of extras who speak under names that ask for others. The first such name counts: the game keeps a model for the whole
    /// scenario.
    /// </summary>
    Dictionary<string, StoryNames.Extra> PartsIn(IEnumerable<string[]> lines)
    {
        var parts = new Dictionary<string, StoryNames.Extra>();
        foreach (var words in lines)
            if (words is [var key, ..] && IsExtra(key)
                && words.SkipWhile(word => word != "as").ElementAtOrDefault(1)?.Split(':')[0] is { } name
                && Roles.TryGetValue(name, out var look))
                parts.TryAdd(key, look);
        return parts;
    }

    /// <summary>The models of those extras whom a script's author brings onto the stage herself.</summary>
    IEnumerable<string> ModelsIn(string[] line) => line switch
    {
        ["cast", .. var keys] => keys.Where(IsExtra).Select(key => CastMember(key).Model!),
        [var key, "enters", ..] when IsExtra(key) => [CastMember(key).Model!],
        ["LOAD_NPC", .. var arguments] => arguments.Select(word => word.Split('=')[^1])
            .Where(word => word.StartsWith("NPCs/", StringComparison.Ordinal)),
        _ => [],
    };

    public bool IsExtra(string key) => actors.TryGetValue(key, out var actor) && actor.Model is not null;

    public bool IsCastMember(string key) => actors.ContainsKey(key);

    public CastMember CastMember(string key)
    {
        var actor = actors.Named(key, "speaker");
        return Parts.TryGetValue(key, out var part) ? actor with { Model = part.Model, Height = part.Height } : actor;
    }

    /// <summary>Whether a name is that of somebody in a crowd. There people are numbered, as in "farmer1".</summary>
    public bool IsOfCrowd(string word) => !Guests.Contains(word) && word.Length > 0 && char.IsDigit(word[^1])
        && Townsfolk.Any(kind => kind.Key == word.TrimEnd([.. "0123456789"]));

    /// <summary>How people of a kind look in a crowd: the first one, the second one, and so on.</summary>
    public IReadOnlyList<StoryNames.Extra> LooksOf(string kind) => looksOfKinds[kind];

    public Places.Spot Spot(string place, string? spot) =>
        spots[place].ToDictionary(static one => one.Name).Named(spot ?? "main", $"spot of {place}");

    /// <summary>
    /// The voice of a line: the one that the author names, or else one for a face that has just changed.
    /// </summary>
    public string VoiceOf(CastMember speaker, LineOptions options, bool feelsAnew = true) => options.Manner switch
    {
        "none" => "",
        { } manner => $"{speaker.Bank ?? throw new FormatException($"{speaker.Key} has no voice")}/{manners.Named(manner, "manner")}",
        null => feelsAnew && speaker.Bank is { } bank && defaultManners.TryGetValue(options.Face ?? "", out var manner)
            ? $"{bank}/{manner}" : "",
    };

    /// <param name="kind">As commands declare it. One that is not known here is not checked.</param>
    public string Resolve(string kind, string word) => kind switch
    {
        _ when word == "" => word,
        _ when kind.Contains('|') => kind.Split('|').ToDictionary(one => one).Named(word, "choice"),
        "who" => Guests.Contains(word) || IsOfCrowd(word) || actors.Values.Any(actor => actor.Id == word) ? word : CastMember(word).Id,
        "face" => Faces.Named(word, kind),
        "motion" => Guests.Count > 0 && monsterMotions.Contains(word) || int.TryParse(word, out _)
            ? word : Checked(word, Motions, kind),
        "spot" => AreNumbers(word, 3)
            ? word : spots.SelectMany(static spot => spot)
                .DistinctBy(static spot => spot.Name).ToDictionary(static spot => spot.Name).Named(word, kind).Name,
        "place" or "camera" when AreNumbers(word, 3) || word is ['F'] or ['F', '+' or '-', ..] => word,
        "camera" => Resolve("place", word),
        "bgm" or "se" when word[0] == '$' || int.TryParse(word, out var id) && Enum.IsDefined((SoundDefine.eSoundIDs)id) => word,
        "voice" => word.Split('/') is [var who, var manner]
            ? VoiceOf(CastMember(who), new() { Manner = manner })
            : throw Not(word, "a voice, like riese/laugh"),
        "still" or "object" =>
            Exists(word.Replace("Assets/", "")) ? word : throw Not(word, "the address of a file that there is"),
        "movie" => Exists($"AssetBundle/Graphics/Movie/{word}") ? word : throw Not(word, "a movie"),
        "scene" => Exists(SceneAddress(word)) ? SceneAddress(word) : throw Not(word, "a scene in Scenario/Scenes"),
        "int" => int.TryParse(word, out _) ? word : throw Not(word, "a whole number"),
        "number" => AreNumbers(word, 1) ? word : throw Not(word, "a number"),
        "vector" => AreNumbers(word, 2) || AreNumbers(word, 3) ? word : throw Not(word, "a vector, like 0,1.5,2"),
        "color" => colours.Contains(word) || AreNumbers(word, 4)
            ? word : throw Not(word, "a colour, like white or 255,128,0,255"),
        _ => names.TryGetValue(kind, out var known) && !known.ContainsValue(word) ? known.Named(word, kind) : word,
    };

    void Add(CastMember actor) => actors.Add(actor.Key, actor);

    bool Exists(string address) => addresses.Contains(Aliases.WithoutEnding(address));

    static string Checked<T>(string word, IReadOnlyDictionary<string, T> all, string kind) =>
        all.Keys.ToDictionary(key => key).Named(word, kind);

    static FormatException Not(string word, string what) => new($"\"{word}\" is not {what}");

    static string SceneAddress(string name) => $"{Scenes.SceneMaker.Folder}/{name}";

    static bool AreNumbers(string word, int count)
    {
        var parts = word.Split(',');
        return parts.Length == count && parts.All(part => float.TryParse(part, CultureInfo.InvariantCulture, out _));
    }
}
