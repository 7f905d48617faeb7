using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>Somebody on the stage, as the rows so far have left her.</summary>
/// <param name="Key">What screenplays call her.</param>
/// <param name="Id">What rows call her: a heroine's number, or an extra's key.</param>
/// <param name="Name">What the window calls her.</param>
/// <param name="Height">Metres.</param>
sealed record Actor(string Key, string Id, string Name, float Height)
{
    public const string Idle = "idle";

    /// <summary>Her eyes' share of her height, standing and seated.</summary>
    const float Standing = 0.9f, Seated = 0.7f;

    /// <summary>Where an extra's model lies; null for a heroine.</summary>
    public string? Model { get; init; }

    /// <summary>The bank that holds her voice, if she has one.</summary>
    public string? Bank { get; init; }

    public Vector3 Mark { get; init; }

    /// <summary>The tag of her face; null where that depends on the branch that was taken.</summary>
    public string? Face { get; init; } = "Default";

    /// <summary>The pose that she returns to.</summary>
    public string Rest { get; init; } = Idle;

    /// <summary>She is in a pose that lasts until another is asked for.</summary>
    public bool HoldsPose { get; init; }

    /// <summary>
    /// How far her head is turned from her body; null where that depends on the branch that was taken.
    /// </summary>
    public float? Gaze { get; init; } = 0;

    public float Facing => CastLayout.Facing(Mark);

    public Vector3 Eyes => Mark + Vector3.UnitY * Height * (Rest.StartsWith("sit") || Rest is "doze" ? Seated : Standing);
}
