using System.Globalization;
using Nerith.ADV;

namespace Nerith.EventMacro;

/// <summary>A camera view: position, angles, field of view, and the visible section of a flat background.</summary>
public sealed class CameraFixedPoint : JsonSerializable
{
    const float LeastOffsetSquared = 1e-10f;

    public string Name { get; set; } = "";

    public Vector3 Translation { get; set; }

    public Vector3 EulerAngles { get; set; }

    /// <summary>Field of view in degrees; 0 leaves it as it is.</summary>
    public int FoV { get; set; }

    /// <summary>Offset of the background. At -1 and 1 an edge of the picture is at the edge of the screen.</summary>
    public Vector2 BackgroundOffset { get; set; }

    public float BackgroundScale { get; set; } = 1;

    bool HasBackgroundOffset => BackgroundOffset.LengthSquared() >= LeastOffsetSquared;

    public bool IsValidTransform() => Translation != Vector3.Zero || EulerAngles != Vector3.Zero;

    public bool IsValidFoV() => FoV is >= 1 and <= 180;

    public bool IsValidBackground() => BackgroundScale != 1 || HasBackgroundOffset;

    /// <summary>
    /// Applies position and angles to a node, in world space, and the field of view to the camera on or below it.
    /// </summary>
    public void Apply(Scenode? target)
    {
        if (target.Alive()?.Transform is not { } alive)
            return;
        if (IsValidTransform())
        {
            alive.Position = Translation;
            alive.WorldAngles = EulerAngles;
        }
        if (IsValidFoV())
            alive.FindComponent<Camera>()?.FieldOfView = FoV;
    }

    public override void Parse(JsonCommandElement element)
    {
        Name = element["name"]?.Str ?? Name;
        Translation = VectorText.Read(element["offset"]?.Str, Translation);
        EulerAngles = VectorText.Read(element["angle"]?.Str, EulerAngles);
        BackgroundOffset = VectorText.Read(element["background-offset"]?.Str, BackgroundOffset);
        BackgroundScale = element.GetValue("background-scale", BackgroundScale);
        FoV = element.GetValue("fov", FoV);
    }

    /// <summary>Writes the values that differ from the defaults.</summary>
    public override JsonCommandElement ToJson(JsonCommandElement element)
    {
        var row = element.JsonDic!;
        if (Name != "")
            row["name"] = Name;
        if (Translation != Vector3.Zero)
            row["offset"] = VectorText.Write(Translation);
        if (EulerAngles != Vector3.Zero)
            row["angle"] = VectorText.Write(EulerAngles);
        if (HasBackgroundOffset)
            row["background-offset"] = VectorText.Write(BackgroundOffset);
        if (BackgroundScale != 1)
            row["background-scale"] = BackgroundScale;
        if (FoV != 0)
            row["fov"] = FoV;
        return element;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"CameraFixedPoint( name:{Name}, translation:{Translation}, eulerAngles:{EulerAngles}, fov:{FoV}, " +
        $"backgroundOffset:{BackgroundOffset} )");
}
