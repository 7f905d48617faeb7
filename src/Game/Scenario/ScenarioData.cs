namespace Nerith;

/// <summary>Which story the scenario scene is to play, and what follows it.</summary>
public sealed class ScenarioData
{
    /// <summary>Its name among a scene's arguments.</summary>
    public const string key = "ScenarioData";

    public int id { get; set; } = -1;

    /// <summary>Runs once at the story's end, before the scene changes.</summary>
    public Action<ADV.ADVCmds>? Callback { get; set; }

    public LevelManager.SceneType sceneType { get; set; } = LevelManager.SceneType.Main;

    /// <summary>The story's first variables, each name between two dollar signs.</summary>
    public Dictionary<string, string>? flashParameters { get; set; }

    /// <summary>The arguments of the scene that follows.</summary>
    public Dictionary<string, object?>? returnParameters { get; set; }

    /// <summary>The rows to play, as JSON, in place of the file of its number.</summary>
    public string? Script { get; init; }

    public override string ToString() => $"scenario {id}, then {sceneType}; variables: {Pairs(flashParameters)}; " +
        $"arguments: {Pairs(returnParameters)}";

    static string Pairs<T>(Dictionary<string, T>? map) => map is null ? "null" : string.Join(", ", map);
}
