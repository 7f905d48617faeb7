using System.Text.RegularExpressions;

namespace Nerith.Makers.Sounds;

/// <summary>
/// The short sounds that content/Sounds describes as layers, and the rules that make every cue from them.
/// </summary>
sealed partial class SoundLibrary
{
    /// <summary>
    /// Changes for a size in a cue's name: semitones, a factor for the length, and decibels.
    /// </summary>
    static readonly (string Word, float Semitones, float Stretch, float Louder)[] sizes =
        [("_sml", 2, 0.75f, -2), ("_big", -3, 1.4f, 1.5f)];

    readonly Dictionary<string, List<Layer>> sounds = [];
    readonly List<Rule> rules;

    /// <param name="Choices">The cues that it fits take turns at these; each is a list of sounds.</param>
    sealed record Rule(Regex Cues, float Loudness, float Hall, string[] Choices);

    public SoundLibrary(string soundFile, string ruleFile)
    {
        List<Layer> layers = [];
        TextLine.ReadEach(soundFile, line =>
        {
            if (line.Indent == 0)
            {
                layers = [];
                sounds.Add(line.Words[0], layers);
            }
            else
                layers.Add(Layer.Read(line.Words));
        });
        rules = TextLine.ReadAll(ruleFile, words =>
            new Rule(new Regex(words[0]), words[1].ToNumber(), words[2].ToNumber(), string.Join(' ', words[3..]).Split('|')));
    }

    [GeneratedRegex(@"^(\w+)(?:@([\d.]+))?(?:\^(-?\d+))?$")]
    private static partial Regex Mention { get; }

    /// <summary>The sounds from which cues are made, by name.</summary>
    public IReadOnlyDictionary<string, List<Layer>> Sounds => sounds;

    /// <summary>The sound of a cue such as "se_0004_btl_hit_fire_big", by the first rule that fits its name.</summary>
    public byte[] Make(string cue, Foley foley)
    {
        var rule = RuleOf(cue);
        return foley.Make(Layers(cue), rule.Loudness + SizeOf(cue).Louder, rule.Hall, seed: Number(cue),
            loops: Name(cue).EndsWith("_loop") || Name(cue) == "ev094");
    }

    IEnumerable<Layer> Layers(string cue)
    {
        var rule = RuleOf(cue);
        var (_, semitones, stretch, _) = SizeOf(cue);
        return rule.Cues.Match(Name(cue)).Result(rule.Choices[Number(cue) % rule.Choices.Length]).Words()
            .SelectMany(Mentioned)
            .Select(layer => layer.Changed(0, semitones, stretch));
    }

    static int Number(string cue) => int.Parse(cue[3..7]);

    static string Name(string cue) => cue[8..].ToLowerInvariant();

    static (string Word, float Semitones, float Stretch, float Louder) SizeOf(string cue) =>
        sizes.FirstOrDefault(size => Name(cue).EndsWith(size.Word), ("", 0, 1, 0));

    Rule RuleOf(string cue) =>
        rules.Find(rule => rule.Cues.IsMatch(Name(cue))) ?? throw new FormatException($"no rule fits the cue {cue}");

    /// <summary>Reads "impact@0.2^-5": a sound, seconds later and semitones higher.</summary>
    IEnumerable<Layer> Mentioned(string mention)
    {
        var parts = Mention.Match(mention).Groups;
        var layers = sounds.GetValueOrDefault(parts[1].Value) ?? throw new FormatException($"there is no sound \"{mention}\"");
        return layers.Select(layer => layer.Changed(Value(parts[2]), Value(parts[3]), 1));

        static float Value(Group part) => part.Success ? part.Value.ToNumber() : 0;
    }
}
