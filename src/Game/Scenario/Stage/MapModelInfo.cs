namespace Nerith.ADV;

/// <summary>The state of one stage in a story.</summary>
public sealed class MapModelInfo : ModelInfoBase
{
    public Atmosphere? Atmosphere { get; init; }

    public KeepWalking? KeepWalking { get; init; }

    /// <summary>The visible skydome.</summary>
    public Scenode? Skydome { get => field.Alive(); set; }

    public Scenode? DefaultSkydome { get => field.Alive(); set; }

    /// <summary>The time of day in the stage's own scene.</summary>
    public GameDefine.eTimezoneTypes OwnTimezone { get; init; }

    /// <summary>Position of the stage's origin in the script's coordinates.</summary>
    public Vector3 StagePosition { get; set; }

    public Quaternion StageRotation { get; set; } = Quaternion.Identity;

    /// <summary>How far the stage has been turned from there, about the script's origin.</summary>
    public Quaternion Turn { get; set; } = Quaternion.Identity;
}
