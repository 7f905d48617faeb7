using System.Globalization;

namespace Nerith.Studio.Pictures;

/// <summary>How a figure poses for a picture, and from where it is seen.</summary>
/// <param name="Time">Seconds into the clip.</param>
/// <param name="Face">An expression, or those of eyes and mouth as "smile/joy", or with the brows between them.</param>
/// <param name="Camera">Degrees around her (to her left), above her eyes, and around its own line of sight.</param>
/// <param name="Span">The height of the picture in metres, where her head is.</param>
/// <param name="Place">Where the middle of her head lies, in shares of the picture from its upper left corner.</param>
sealed record Shot(string Clip, float Time, string Face, Vector3 Camera, float Span, Vector2 Place)
{
    public bool IsArmed { get; init; }

    /// <summary>A picture that takes the place of the model's own.</summary>
    public Texture? Hide { get; init; }

    /// <summary>Another clip, whose first pose only her arms take.</summary>
    public string? Arms { get; init; }

    public Vowel Says { get; init; }

    public string Scenery { get; init; } = "";

    /// <summary>Pushes hair and cloth to the picture's right, in metres a second squared.</summary>
    public float Wind { get; init; }

    /// <summary>Reads the table of shots, by the name in the first column; Shots.txt explains the others.</summary>
    public static Dictionary<string, Shot> Read(string path)
    {
        var shots = new Dictionary<string, Shot>();
        foreach (var (index, line) in File.ReadLines(path).Index())
        {
            var words = line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            if (words.Length != 13)
                throw new InvalidDataException($"{Path.GetFileName(path)}:{index + 1}: a shot has 13 columns, not {words.Length}.");
            float At(int column) => float.Parse(words[column], CultureInfo.InvariantCulture);
            shots.Add(words[0], new(words[1], At(2), words[4], new(At(5), At(6), At(7)), At(8), new(At(9), At(10)))
            {
                IsArmed = words[3] == "armed",
                Wind = At(11),
                Scenery = words[12],
            });
        }
        return shots;
    }
}
