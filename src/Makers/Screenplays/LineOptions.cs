namespace Nerith.Makers.Screenplays;

/// <summary>
/// Options that an author writes between a speaker's name and the colon. Where one is null, the staging chooses.
/// </summary>
sealed record LineOptions
{
    /// <summary>The name by which the player speaks and is spoken to.</summary>
    public const string Player = "you";

    public string? Face { get; init; }
    public string? Motion { get; init; }
    public string? To { get; init; }
    public ShotSize? Shot { get; init; }

    /// <summary>The figure that the camera shows instead of the speaker.</summary>
    public string? On { get; init; }

    public bool HoldsShot { get; init; }
    public string? Manner { get; init; }

    /// <summary>The name that the window shows instead of the speaker's own.</summary>
    public string? Alias { get; init; }

    public static LineOptions Read(IEnumerable<string> text, NameResolver names)
    {
        var options = new LineOptions();
        var words = new Queue<string>(text);
        while (words.TryDequeue(out var word))
            options = word switch
            {
                "to" => options with { To = After(word) },
                "on" => options with { On = After(word) },
                "as" => options with { Alias = After(word) },
                "voice" => options with { Manner = After(word) },
                "stay" => options with { HoldsShot = true },
                _ when SizeOf(word) is { } size => options with { Shot = size },
                // Whoever says "hush" lays a finger on her lips, whatever face she makes.
                _ when names.Faces.TryGetValue(word, out var face) && names.Motions.ContainsKey(word) =>
                    options with { Motion = word, Face = options.Face ?? face },
                _ when names.Faces.TryGetValue(word, out var face) => options with { Face = face },
                _ when names.Motions.ContainsKey(word) => options with { Motion = word },
                _ => throw new FormatException($"\"{word}\" is not a face, motion or shot; "
                    + $"the faces are {string.Join(", ", names.Faces.Keys)}, and the motions {string.Join(", ", names.Motions.Keys)}"),
            };
        return options;

        string After(string word) =>
            words.TryDequeue(out var next) ? next : throw new FormatException($"a word is missing after \"{word}\"");
    }

    static ShotSize? SizeOf(string word) =>
        Enum.GetValues<ShotSize>().Cast<ShotSize?>().FirstOrDefault(size => $"{size}".ToLowerInvariant() == word);
}
