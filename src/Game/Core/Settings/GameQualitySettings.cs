using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>
/// The quality of the 3D picture: the level that the player has chosen, and the one that suits the device. Here a level
/// decides the resolution; <see cref="StageResolutionCamera.ChangeQuality"/> switches the effects that it includes.
/// </summary>
public sealed class GameQualitySettings
{
    const float RESOLUTION_LOW = 0.75f, RESOLUTION_MEDIUM = 0.75f, RESOLUTION_HIGH = 0.75f, RESOLUTION_ULTRA = 0.75f;

    static readonly PerGame<Func<QualityLevels, float>?> scaleOfScene = new(static () => null);

    public static GameQualitySettings Instance { get; } = new();

    /// <summary>
    /// Gives each level another resolution than here, from 0 to 1, while a scene needs that; null for the usual ones.
    /// </summary>
    public Func<QualityLevels, float>? ScaleOfScene
    {
        get => scaleOfScene.Value;
        set => scaleOfScene.Value = value;
    }

    public QualityLevels GetQualityLevel() =>
        (QualityLevels)GamePlayerPrefs.Instance.GetInt(ePlayerPrefsType.Quality, (int)QualityLevels.MEDIUM);

    public void SetQuality(QualityLevels level)
    {
        GamePlayerPrefs.Instance.SetInt(ePlayerPrefsType.Quality, (int)level);
        ReflectCurrentQuality();
    }

    public void ReflectCurrentQuality() => SetResolution(GetQualityLevel());

    /// <summary>Applies a level. Only the 3D picture gets coarser; the interface stays sharp.</summary>
    public void SetResolution(QualityLevels level)
    {
        RenderQuality.Level = (int)level;
        RenderQuality.Scale = ScaleOfScene?.Invoke(level) ?? UsualScale(level);
    }

    public int DownloadThreadNum() =>
        GetQualityLevel() switch { QualityLevels.LOW => 1, QualityLevels.MEDIUM => 3, _ => 5 };

    /// <summary>The level that suits this device. Without a graphics card it is at most MEDIUM.</summary>
    public QualityLevels GetRecommendedLevels()
    {
        var level = QualityRule(Device.MemoryMegabytes, Device.ProcessorMegahertz, Device.ProcessorCount);
        var hasGraphicsCard = Display.Current is not { IsSoftware: true };
        return hasGraphicsCard || level < QualityLevels.MEDIUM ? level : QualityLevels.MEDIUM;
    }

    static float UsualScale(QualityLevels level) => level switch
    {
        QualityLevels.LOW => RESOLUTION_LOW,
        QualityLevels.MEDIUM => RESOLUTION_MEDIUM,
        QualityLevels.HIGH => RESOLUTION_HIGH,
        QualityLevels.ULTRA => RESOLUTION_ULTRA,
        _ => 1
    };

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
