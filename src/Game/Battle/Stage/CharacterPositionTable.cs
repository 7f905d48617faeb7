namespace Nerith.Battle;

/// <summary>Where the members of a side may stand, seen from its locator.</summary>
[AuthoredRecord]
public sealed class CharacterPositionTable
{
    /// <summary>Metres to the right, for each position.</summary>
    [Authored] public float[] X { get; set; } = [];

    /// <summary>Metres ahead, for each size of foe.</summary>
    [Authored] public float[] Z { get; set; } = [];

    /// <summary>Sizes count from 1. What the table lacks stands in the middle.</summary>
    public Vector3 GetPosition(int position, int size) =>
        position < X.Length && size >= 1 && size <= Z.Length ? new(X[position], 0, Z[size - 1]) : Vector3.Zero;

    public Vector3 GetPosition(int position, float offset) => new(X[position], 0, -offset);
}
