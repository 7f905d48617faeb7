namespace Nerith;

/// <summary>Argument of the scenario scene: the story that it plays, and what follows.</summary>
public sealed class ScenarioData
{
    /// <summary>Key among the arguments of the scene.</summary>
    public const string key = "ScenarioData";

    public int id { get; set; } = -1;

    /// <summary>Called once at the end of the story, before the scene changes.</summary>
    public Action<ADV.ADVCmds>? Callback { get; set; }

    public LevelManager.SceneType sceneType { get; set; } = LevelManager.SceneType.Main;

    /// <summary>Initial values of the story's variables, whose names are between two dollar signs.</summary>
    public Dictionary<string, string>? flashParameters { get; set; }

    /// <summary>Arguments of the next scene.</summary>
    public Dictionary<string, object?>? returnParameters { get; set; }

    /// <summary>The rows to play, as JSON. If null, the file with the story's number is loaded.</summary>
    public string? Script { get; init; }

    public ScenarioResumption Resumption { get; set; }

    /// <summary>
    /// Whether the bookmark stays when the story has ended, because somebody else removes it: whoever reports the story to
    /// the server, or ends what it belongs to. If the game ends before that, only the last line has to be read again.
    /// </summary>
    public bool KeepsBookmark { get; set; }

    public override string ToString() => $"scenario {id}, then {sceneType}; variables: {Pairs(flashParameters)}; " +
        $"arguments: {Pairs(returnParameters)}";

    static string Pairs<T>(Dictionary<string, T>? map) => map is null ? "null" : string.Join(", ", map);
}

/// <summary>Where a story begins that was left in its middle: where the player chooses, there, or at its first line.</summary>
public enum ScenarioResumption { Ask, Resume, Restart }
