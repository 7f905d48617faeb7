using Nerith.ADV;

namespace Nerith.Photo;

/// <summary>
/// Reads and writes positions and rotations in the rows of layout texts: a number for each axis, named like "px", "py",
/// "pz".
/// </summary>
static class PhotoRow
{
    const string Axes = "xyzw";

    public static JsonCommandElement Of(string kind, int index) =>
        new(new Dictionary<string, object?> { [PhotoData.class_id_key] = kind, [PhotoData.class_index_key] = index });

    // Adding zero makes 0 of −0, which would be read back as another number.

    public static void Set(this JsonCommandElement row, string name, Vector3 value)
    {
        for (var axis = 0; axis < 3; axis++)
            row.JsonDic![name + Axes[axis]] = value[axis] + 0f;
    }

    public static void Set(this JsonCommandElement row, string name, Quaternion value)
    {
        for (var axis = 0; axis < 4; axis++)
            row.JsonDic![name + Axes[axis]] = value[axis] + 0f;
    }

    /// <summary>Reads a number. NaN and infinity count as missing: a model there would never be seen again.</summary>
    public static float GetNumber(this JsonCommandElement row, string name, float otherwise)
    {
        var number = row.GetValue(name, otherwise);
        return float.IsFinite(number) ? number : otherwise;
    }

    public static Vector3 GetVector(this JsonCommandElement row, string name, Vector3 otherwise) => new(
        row.GetNumber(name + "x", otherwise.X), row.GetNumber(name + "y", otherwise.Y), row.GetNumber(name + "z", otherwise.Z));

    public static Quaternion GetRotation(this JsonCommandElement row, string name, Quaternion otherwise)
    {
        var axis = row.GetVector(name, new(otherwise.X, otherwise.Y, otherwise.Z));
        var turn = new Quaternion(axis, row.GetNumber(name + "w", otherwise.W));
        var length = turn.Length();
        // Normalizing a rotation that was saved by the game would change its last digits.
        if (MathF.Abs(length - 1) < 1e-4f)
            return turn;
        return length > 1e-4f && float.IsFinite(length) ? Quaternion.Normalize(turn) : otherwise;
    }
}
