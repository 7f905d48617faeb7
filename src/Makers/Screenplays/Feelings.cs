namespace Nerith.Makers.Screenplays;

/// <summary>Faces, by what the staging makes of them.</summary>
sealed class Feelings(IReadOnlyDictionary<string, string> faces)
{
    /// <summary>Seen from below.</summary>
    public IReadOnlySet<string?> Fierce { get; } = Tags(faces, "angry shout sly scorn");

    /// <summary>Seen from above.</summary>
    public IReadOnlySet<string?> Sorrowful { get; } = Tags(faces, "sad gloomy cry pain");

    /// <summary>Tears, sorrow and whispers, with hands that stay still.</summary>
    public IReadOnlySet<string?> Quiet { get; } = Tags(faces, "cry mourn tearful pain sad gloomy closed hush breathless");

    /// <summary>The camera comes nearer for them.</summary>
    public IReadOnlySet<string?> Strong { get; } = Tags(faces, "cry mourn tearful overjoyed pain afraid shocked");

    /// <summary>No sparks float past them.</summary>
    public IReadOnlySet<string?> Grave { get; } = Tags(faces, "sad gloomy tearful mourn cry pain afraid breathless angry shout");

    static HashSet<string?> Tags(IReadOnlyDictionary<string, string> faces, string words) => [.. words.Words().Select(face => faces[face])];
}
