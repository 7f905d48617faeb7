namespace Nerith.UI;

public enum TargetFrameRateType { FPS30, FPS60, MAX }

/// <summary>Fixed values of the interface.</summary>
public static partial class Parameter
{
    /// <summary>An empty place in a list of owned things.</summary>
    public const int REMOVAL_INVENTORY_ID = 0;

    public static TargetFrameRateType TargetFrameRateType
    {
        set => Time.TargetRate = value switch { TargetFrameRateType.FPS30 => 30, TargetFrameRateType.FPS60 => 60, _ => 0 };
    }
}
