using static Nerith.General.GamePlayerPrefs;

namespace Nerith.ADV;

/// <summary>
/// The player's auto and fast switches, which are stored on the device. Auto stays on for later stories, fast ends with
/// the story.
/// </summary>
public static class ScenarioDeviceSettings
{
    public const int TRUE_VALUE = 1, FALSE_VALUE = 0;

    public static bool IsAutoMode
    {
        get => Read(ePlayerPrefsType.AutoMode);
        set => Write(ePlayerPrefsType.AutoMode, value);
    }

    public static bool IsFastMode
    {
        get => Read(ePlayerPrefsType.FastMode);
        set => Write(ePlayerPrefsType.FastMode, value);
    }

    /// <summary>The pace that results from both switches. If both are stored as on, fast wins.</summary>
    public static ReadingPace Pace
    {
        get
        {
            if (IsFastMode)
                return ReadingPace.Fast;
            return IsAutoMode ? ReadingPace.Auto : ReadingPace.Tap;
        }
        set
        {
            IsAutoMode = value == ReadingPace.Auto;
            IsFastMode = value == ReadingPace.Fast;
        }
    }

    static bool Read(ePlayerPrefsType flag) => GamePlayerPrefs.Instance.GetInt(flag) == TRUE_VALUE;

    static void Write(ePlayerPrefsType flag, bool value)
    {
        if (Read(flag) == value)
            return;
        GamePlayerPrefs.Instance.SetInt(flag, value ? TRUE_VALUE : FALSE_VALUE);
        GamePlayerPrefs.Instance.Save();
    }
}

public enum ReadingPace { Tap, Auto, Fast }
