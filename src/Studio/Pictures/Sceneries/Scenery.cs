using System.Text.Json;
using System.Text.Json.Serialization;

namespace Nerith.Studio.Pictures;

/// <summary>
/// A painted scenery from Sceneries.json: a few colours, and the layers to paint.
/// </summary>
sealed record Scenery
{
    internal static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>From the top down to the horizon.</summary>
    public required string[] Sky { get; init; }

    public required string Sun { get; init; }

    /// <summary>In shares of the picture from its upper left corner.</summary>
    public required float[] SunPlace { get; init; }

    /// <summary>The colour of the nearest ground; what lies further away fades into the horizon's.</summary>
    public required string Land { get; init; }

    /// <summary>Leaves, flowers, crystals and motes.</summary>
    public required string Accent { get; init; }

    /// <summary>Colours the lit side of the figure.</summary>
    public string Light { get; init; } = "#FFFFFF";

    /// <summary>From far to near.</summary>
    public required Layer[] Layers { get; init; }

    public Mote Motes { get; init; }

    public static Dictionary<string, Scenery> Read(string path) =>
        JsonSerializer.Deserialize<Dictionary<string, Scenery>>(File.ReadAllText(path), Options)!;
}

enum Layer { Stars, Moon, Clouds, Rays, Sigil, Peaks, Hills, Water, Trees, Boughs, Meadow, Crystals, Castle, Arches,
    Shelves, Lanterns }
