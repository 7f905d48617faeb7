using System.Text.Json;
using Nerith.Makers.Stages;

namespace Nerith.Studio.Pictures;

/// <summary>
/// The stage on which the story of a picture happens, and what is there besides the figure. Places are the stage's: metres to the
/// right, up and ahead.
/// </summary>
sealed record Setting
{
    /// <summary>The name of a file in content/Stages, and one of its moods.</summary>
    public required string Stage { get; init; }

    public required string Mood { get; init; }

    /// <summary>Where the figure stands, and how it is turned: at 180 it looks back along z.</summary>
    public float[] At { get; init; } = [0, 0, 0];

    public float Turn { get; init; } = 180;

    /// <summary>Another clip of the figure, from whose first pose the arms are taken.</summary>
    public string? Arms { get; init; }

    public SettingPart[] Parts { get; init; } = [];

    /// <summary>The folder with the built content.</summary>
    string Build { get; init; } = "";

    public string StageFile => Path.Combine(Build, StageMaker.Scenes, Stage + ".glb");

    /// <summary>All models that the picture shows besides the figure.</summary>
    public IEnumerable<string> Files => [StageFile, .. Parts.Select(FileOf).Distinct()];

    public string FileOf(SettingPart part) => Path.Combine(Build, "AssetBundle", "Graphics", part.Model + ".glb");

    /// <summary>Reads the settings by the numbers of their pictures.</summary>
    public static Dictionary<string, Setting> Read(string path, string build) =>
        JsonSerializer.Deserialize<Dictionary<string, Setting>>(File.ReadAllText(path), Scenery.Options)!
            .ToDictionary(static entry => entry.Key, entry => entry.Value with { Build = build });
}

/// <summary>A thing, a beast or another figure in a setting.</summary>
sealed record SettingPart
{
    /// <summary>The model's address below AssetBundle/Graphics.</summary>
    public required string Model { get; init; }

    public float[] At { get; init; } = [0, 0, 0];

    /// <summary>Rotation in degrees: pitch, yaw, roll.</summary>
    public float[] Turn { get; init; } = [0, 0, 0];

    public float Size { get; init; } = 1;

    /// <summary>The pose of a figure or beast, and the seconds into that clip.</summary>
    public string? Clip { get; init; }

    public float Time { get; init; }

    public string Face { get; init; } = "calm";

    /// <summary>Whether it stands between the figure and the camera, where the lens blurs it.</summary>
    public bool IsNear { get; init; }

    /// <summary>The bone of the figure that carries it. Its place and turn then begin there.</summary>
    public string? Bone { get; init; }
}
