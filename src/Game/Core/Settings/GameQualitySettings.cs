using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>How much the game asks of the machine: the level that the player has chosen, and the one that suits the device.</summary>
public sealed class GameQualitySettings
{
    const float RESOLUTION_LOW = 0.75f, RESOLUTION_MEDIUM = 0.75f, RESOLUTION_HIGH = 0.75f, RESOLUTION_ULTRA = 0.75f;

    public static GameQualitySettings Instance { get; } = new();

    public QualityLevels GetQualityLevel() =>
        (QualityLevels)GamePlayerPrefs.Instance.GetInt(ePlayerPrefsType.Quality, (int)QualityLevels.MEDIUM);

    public void SetQuality(QualityLevels level)
    {
        GamePlayerPrefs.Instance.SetInt(ePlayerPrefsType.Quality, (int)level);
        ReflectCurrentQuality();
    }

    public void ReflectCurrentQuality() => SetResolution(GetQualityLevel());

    /// <summary>Only the 3D picture gets coarser; the window is the player's, and the interface stays sharp.</summary>
    public void SetResolution(QualityLevels level)
    {
        RenderQuality.Level = (int)level;
        RenderQuality.Scale = level switch
        {
            QualityLevels.LOW => RESOLUTION_LOW,
            QualityLevels.MEDIUM => RESOLUTION_MEDIUM,
            QualityLevels.HIGH => RESOLUTION_HIGH,
            QualityLevels.ULTRA => RESOLUTION_ULTRA,
            _ => 1
        };
    }

    public int DownloadThreadNum() => GetQualityLevel() switch { QualityLevels.LOW => 1, QualityLevels.MEDIUM => 3, _ => 5 };

    /// <summary>Without a graphics card, no processor is fast enough for the higher levels.</summary>
    public QualityLevels GetRecommendedLevels() =>
        QualityRule(Device.MemoryMegabytes, Device.ProcessorMegahertz, Device.ProcessorCount) is var level
        && level > QualityLevels.MEDIUM && Display.Current is { IsSoftware: true } ? QualityLevels.MEDIUM : level;

    /// <param name="megahertz">0 where the system does not tell.</param>
    internal static QualityLevels QualityRule(int megabytes, int megahertz, int cores) =>
        (megabytes, megahertz, cores) switch
        {
            ( < 3800, _, _) or (_, > 0 and < 2350, _) => QualityLevels.LOW,
            ( >= 5500, 0 or >= 2750, >= 8) => QualityLevels.HIGH,
            _ => QualityLevels.MEDIUM
        };
}

public enum QualityLevels { LOW, MEDIUM, HIGH, ULTRA }
