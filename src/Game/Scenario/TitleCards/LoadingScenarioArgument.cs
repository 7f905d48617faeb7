namespace Nerith.General;

/// <summary>What the title card of an episode says and shows.</summary>
public sealed record LoadingScenarioArgument
{
    public LoadingScenarioType Type { get; init; }
    public string Case { get; init; } = "";

    /// <summary>The chapter's title; in the main story it may begin with its number, as in "CASE3.".</summary>
    public string Chapter { get; init; } = "";
    public int ChapterID { get; init; }
    public string Episode { get; init; } = "";
    public int EpisodeNo { get; init; }

    /// <summary>The heroine.</summary>
    public int CharacterID { get; init; }

    /// <summary>The picture behind the card; each kind of card has its own series.</summary>
    public int BGID { get; init; }
    public int ScenarioID { get; init; }
    public int DateID { get; init; }
}

public enum LoadingScenarioType { None, Main, Chara, Dating, Gacha, Tips, Event }
