/*
 * Holds a heroine's description, read from JSON, and turns the dyes of her outfit into colours.
 * Read checks the form of the file; whether a colour can be parsed, or is there at all, shows only
 * when ColourOf is asked for it.
 */
using System.Text.Json;
using Nerith.World.Figures.Outfits;
using SkiaSharp;

namespace Nerith.World.Figures;

/// <summary>What the ten lines of a file in content/Figures say of a heroine.</summary>
sealed record Heroine
{
    /// <summary>
    /// Strict about names, so that a misspelt key fails instead of silently leaving a default in
    /// place; lenient about comments and trailing commas, since the files are written by hand.
    /// </summary>
    static readonly JsonSerializerOptions options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
    };

    public required string Name { get; init; }
    public required string Title { get; init; }

    /// <summary>Metres.</summary>
    public float Height { get; init; } = 1.62f;

    public required string Hair { get; init; }

    /// <summary>Light and dark.</summary>
    public required string[] HairColours { get; init; }

    public required string Eyes { get; init; }
    public string Skin { get; init; } = "#FFEBDD";
    public FaceTraits Face { get; init; } = new();
    public required string Outfit { get; init; }
    public required Dictionary<Dye, string> Colours { get; init; }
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

    /// <summary>
    /// Skin and Steel are answered before Colours is consulted, so entries for them there have no
    /// effect.
    /// </summary>
    public SKColor ColourOf(Dye dye) => dye == Dye.Skin ? SKColor.Parse(Skin) : dye == Dye.Steel ? new(0xC9, 0xD4, 0xE6)
        : Colours.TryGetValue(dye, out var colour) ? SKColor.Parse(colour)
        : throw new InvalidDataException($"{Name}: the outfit \"{Outfit}\" needs the colour \"{dye}\".");
}
