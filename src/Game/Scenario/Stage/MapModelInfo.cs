namespace Nerith.ADV;

/// <summary>A stage that a story has loaded.</summary>
public sealed class MapModelInfo : ModelInfoBase
{
    public Atmosphere? Atmosphere { get; init; }

    public KeepWalking? KeepWalking { get; init; }

    /// <summary>The dome that is shown.</summary>
    public Scenode? Skydome { get => field.Alive(); set; }

    public Scenode? DefaultSkydome { get => field.Alive(); set; }

    /// <summary>The time of day in which its scene shows it.</summary>
    public GameDefine.eTimezoneTypes OwnTimezone { get; init; }

    /// <summary>Where its origin was last put in the script's space.</summary>
    public Vector3 StagePosition { get; set; }

    public Quaternion StageRotation { get; set; } = Quaternion.Identity;
}
