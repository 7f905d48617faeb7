using System.Globalization;
using Nerith.ADV;

namespace Nerith.EventMacro;

/// <summary>Where a camera stands and looks, its lens, and which part of a flat background it shows.</summary>
public sealed class CameraFixedPoint : JsonSerializable
{
    const float LeastOffsetSquared = 1e-10f;

    public string Name { get; set; } = "";

    public Vector3 Translation { get; set; }

    public Vector3 EulerAngles { get; set; }

    /// <summary>Degrees; 0 leaves the lens as it is.</summary>
    public int FoV { get; set; }

    /// <summary>At -1 and 1 an edge of the picture meets the edge of the screen.</summary>
    public Vector2 BackgroundOffset { get; set; }

    public float BackgroundScale { get; set; } = 1;

    bool HasBackgroundOffset => BackgroundOffset.LengthSquared() >= LeastOffsetSquared;

    public bool IsValidTransform() => Translation != Vector3.Zero || EulerAngles != Vector3.Zero;

    public bool IsValidFoV() => FoV is >= 1 and <= 180;

    public bool IsValidBackground() => BackgroundScale != 1 || HasBackgroundOffset;

    /// <summary>Places an object in the world, and sets the lens of the camera on or below it.</summary>
    public void Apply(Scenode? target)
    {
        if (target.Alive()?.Transform is not { } place)
            return;
        if (IsValidTransform())
        {
            place.Position = Translation;
            place.WorldAngles = EulerAngles;
        }
        if (IsValidFoV())
            place.FindComponent<Camera>()?.FieldOfView = FoV;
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

    /// <summary>Only what differs from a new point is written.</summary>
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
