using System.Collections.Immutable;
using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// How things stand at a point of a script. It never changes, so every branch can start from the same one.
/// </summary>
sealed record StageState
{
    /// <summary>The id of the stage; null before the first place.</summary>
    public string? Stage { get; init; }

    /// <summary>For everybody who will appear in this place.</summary>
    public ImmutableDictionary<string, Vector3> Marks { get; init; } = [];

    public ImmutableList<Actor> Cast { get; init; } = [];
    public bool HasPlayer { get; init; }

    /// <summary>The screen is black, and the next thing to be seen lifts it.</summary>
    public bool IsDark { get; init; } = true;

    /// <summary>Null when nobody knows where the camera is.</summary>
    public Shot? Shot { get; init; }

    /// <summary>Who spoke last of those on the stage, and to whom.</summary>
    public (string Who, string? To)? Last { get; init; }

    public Actor? Find(string? key) => Cast.Find(actor => actor.Key == key);

    public Actor this[string key] => Find(key) ?? throw new FormatException($"{key} is not here; name her in the cast or let her enter");

    public StageState With(Actor actor) => this with { Cast = Cast.Replace(this[actor.Key], actor) };

    /// <summary>What is sure after either of two ways.</summary>
    public StageState Join(StageState other) =>
        Stage == other.Stage && IsDark == other.IsDark && Stances.SetEquals(other.Stances)
            ? Unsure
            : throw new FormatException("the branches must end in the same place, with the same people, and all lit or all dark");

    /// <summary>The same people in the same places, and nothing else known.</summary>
    public StageState Unsure =>
        this with { Cast = Cast.ConvertAll(actor => actor with { Face = null, Gaze = null, HoldsPose = true }), Shot = null, Last = null };

    HashSet<(string, string)> Stances => [.. Cast.Select(actor => (actor.Key, actor.Rest))];
}

/// <summary>What the camera shows.</summary>
/// <param name="Lines">How many lines have been spoken in it.</param>
sealed record Shot(ShotSize Size, ImmutableArray<string> Subjects, Vector3 Camera, int Lines = 0);
