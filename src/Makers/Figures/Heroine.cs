using System.Text.Json;

namespace Nerith.Makers.Figures;

/// <summary>The description of a heroine, as a file in content/Figures has it.</summary>
public sealed record Heroine
{
    static readonly JsonSerializerOptions options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
    };

    public required int Id { get; init; }
    public required string Name { get; init; }
    public required string Title { get; init; }

    /// <summary>The heroine's colour, used behind portraits and for names.</summary>
    public required string Theme { get; init; }

    /// <summary>Height in metres.</summary>
    public float Height { get; init; } = 1.62f;

    /// <summary>Years. After the middle of life they show in face and bearing; hair and clothes are described as they are.</summary>
    public int Age { get; init; } = 20;

    public bool IsMan { get; init; }

    /// <summary>The share of old age that shows: 0 up to thirty years, 1 from seventy-five.</summary>
    internal float Aged => Easing.Step(30, 75, Age);

    /// <summary>The share of what shows only after the middle of life: 0 up to forty years, 1 from seventy-eight.</summary>
    internal float Old => MathF.Pow(Math.Clamp((Age - 40) / 38f, 0, 1), 0.75f);

    /// <summary>From 0 for a youthful figure to 1 for one in the middle of life.</summary>
    internal float Grown => Easing.Step(22, 46, Age);

    public required string Hair { get; init; }

    /// <summary>Light and dark.</summary>
    public required string[] HairColours { get; init; }

    public required string Eyes { get; init; }
    public string Skin { get; init; } = "#FFEADF";
    public FaceTraits Face { get; init; } = new();

    /// <summary>The face as it is at the heroine's age.</summary>
    internal FaceTraits FaceNow => Face.GrownUp(Grown, IsMan).Aged(Aged, IsMan).GrownOld(Old, IsMan);

    /// <summary>The heroine's costumes, one for each character, from the most common to the rarest.</summary>
    public required Costume[] Costumes { get; init; }

    /// <summary>The fighting style, such as "sword". It selects the movements and the form of every weapon.</summary>
    public required string Weapon { get; init; }

    public required string Bearing { get; init; }

    public static Heroine Read(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<Heroine>(File.ReadAllText(path), options)!;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{Path.GetFileName(path)}: {error.Message}", error);
        }
    }
}
