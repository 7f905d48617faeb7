namespace Nerith.Studio.Pictures;

/// <summary>How a figure poses for a picture, and from where it is seen.</summary>
/// <param name="Time">Seconds into the clip.</param>
/// <param name="Face">An expression, or those of eyes and mouth as "smile/joy", or with the brows between them.</param>
/// <param name="Camera">The camera's angles in degrees: around the figure (to its left), above the eyes, and around its
/// own line of sight.</param>
/// <param name="Span">The height of the picture in metres, at the distance of the head.</param>
/// <param name="Position">The position of the head's middle, as fractions of the picture from its upper left corner.</param>
sealed record Shot(string Clip, float Time, string Face, Vector3 Camera, float Span, Vector2 Position)
{
    public bool IsArmed { get; init; }

    /// <summary>The weapon of an armed figure, and the shape for its fighting style.</summary>
    public (Model Model, string Style)? Weapon { get; init; }

    /// <summary>A picture that takes the place of the model's own.</summary>
    public Texture? Texture { get; init; }

    /// <summary>Another clip, from whose first pose the arms are taken.</summary>
    public string? Arms { get; init; }

    public Vowel Says { get; init; }

    public string Scenery { get; init; } = "";

    /// <summary>The stage on which the picture is taken. Without one, the scenery is painted behind the figure.</summary>
    public Setting? Setting { get; init; }

    /// <summary>Pushes hair and cloth to the picture's right, in metres a second squared.</summary>
    public float Wind { get; init; }

    /// <summary>Reads the shots of characters and cards with their settings.</summary>
    /// <param name="folder">content/Figures/Pictures</param>
    public static Dictionary<string, Shot> ReadAll(string folder, string build)
    {
        var shots = Read(Path.Combine(folder, "Shots.txt"));
        foreach (var (name, setting) in Setting.Read(Path.Combine(folder, "Settings.json"), build))
            shots[name] = shots[name] with { Setting = setting, Arms = setting.Arms };
        return shots;
    }

    /// <summary>The shot of a character's or a card's large picture: on its stage if there is one, else the portrait.</summary>
    public static Shot Of(IReadOnlyDictionary<string, Shot> shots, int id) =>
        shots.TryGetValue($"stage{id}", out var staged) ? staged
        : shots.GetValueOrDefault($"{id}") ?? throw new InvalidDataException($"Shots.txt has no line for \"{id}\".");
    /// <summary>Reads a table of shots, by the name in the first column; Shots.txt explains the others.</summary>
    public static Dictionary<string, Shot> Read(string path)
    {
        var shots = new Dictionary<string, Shot>();
        TextLine.ReadEach(path, line =>
        {
            if (line.Words is not [var name, var clip, var time, var weapon, var face, .. var numbers, var scenery]
                || Array.ConvertAll(numbers, Wording.ToNumber) is not [var around, var above, var roll, var span, var x,
                    var y, var wind])
                throw new FormatException($"a shot has 13 columns, not {line.Words.Length}");
            shots.Add(name, new(clip, time.ToNumber(), face, new(around, above, roll), span, new(x, y))
            {
                IsArmed = weapon == "armed",
                Wind = wind,
                Scenery = scenery,
            });
        });
        return shots;
    }
}
