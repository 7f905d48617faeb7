namespace Nerith.Battle;

/// <summary>The positions of a side's members, relative to its locator.</summary>
[AuthoredRecord]
public sealed class CharacterPositionTable
{
    /// <summary>Metres to the right, for each position.</summary>
    [Authored] public float[] X { get; set; } = [];

    /// <summary>Metres ahead, for each size of enemy.</summary>
    [Authored] public float[] Z { get; set; } = [];

    /// <summary>The position for a slot and a size, both from 1 on. Values that are not in the table give the middle.</summary>
    public Vector3 GetPosition(int position, int size) =>
        position < X.Length && size >= 1 && size <= Z.Length ? new(X[position], 0, Z[size - 1]) : Vector3.Zero;

    public Vector3 GetPosition(int position, float offset) => new(X[position], 0, -offset);
}
