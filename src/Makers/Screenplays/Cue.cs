namespace Nerith.Makers.Screenplays;

/// <summary>What an author has written between a speaker's name and her words. What is null is the director's to choose.</summary>
sealed record Cue
{
    /// <summary>The name by which the player speaks and is spoken to.</summary>
    public const string Player = "you";

    public string? Face { get; init; }
    public string? Motion { get; init; }
    public string? To { get; init; }
    public ShotSize? Shot { get; init; }

    /// <summary>Whom the camera shows in place of the speaker.</summary>
    public string? On { get; init; }

    public bool HoldsShot { get; init; }
    public string? Manner { get; init; }

    /// <summary>The name shown in place of her own.</summary>
    public string? Alias { get; init; }

    public static Cue Read(IEnumerable<string> text, Stock stock)
    {
        var (cue, words) = (new Cue(), new Queue<string>(text));
        while (words.TryDequeue(out var word))
            cue = word switch
            {
                "to" => cue with { To = After(word) },
                "on" => cue with { On = After(word) },
                "as" => cue with { Alias = After(word) },
                "voice" => cue with { Manner = After(word) },
                "stay" => cue with { HoldsShot = true },
                _ when SizeOf(word) is { } size => cue with { Shot = size },
                _ when stock.Faces.TryGetValue(word, out var face) => cue with { Face = face },
                _ when stock.Motions.ContainsKey(word) => cue with { Motion = word },
                _ => throw new FormatException($"\"{word}\" is not a face, motion or shot; "
                    + $"the faces are {string.Join(", ", stock.Faces.Keys)}, and the motions {string.Join(", ", stock.Motions.Keys)}"),
            };
        return cue;

        string After(string word) =>
            words.TryDequeue(out var next) ? next : throw new FormatException($"a word is missing after \"{word}\"");
    }

    static ShotSize? SizeOf(string word) =>
        Enum.GetValues<ShotSize>().Cast<ShotSize?>().FirstOrDefault(size => $"{size}".ToLowerInvariant() == word);
}
