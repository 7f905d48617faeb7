namespace Nerith.General;

/// <summary>The contents of an episode's title card.</summary>
public sealed record LoadingScenarioArgument
{
    public LoadingScenarioType Type { get; init; }
    public string Case { get; init; } = "";

    /// <summary>Title of the chapter. In the main story it may start with the chapter's number, as in "CASE3.".</summary>
    public string Chapter { get; init; } = "";
    public int ChapterID { get; init; }
    public string Episode { get; init; } = "";
    public int EpisodeNo { get; init; }

    /// <summary>Id of the heroine.</summary>
    public int CharacterID { get; init; }

    /// <summary>Id of the background. Each type of card has its own series of pictures.</summary>
    public int BGID { get; init; }
    public int ScenarioID { get; init; }
    public int DateID { get; init; }
}

public enum LoadingScenarioType { None, Main, Chara, Dating, Gacha, Tips, Event }
