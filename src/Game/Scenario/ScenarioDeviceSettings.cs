using static Nerith.General.GamePlayerPrefs;

namespace Nerith.ADV;

/// <summary>The player's auto and fast switches. Auto stays as it is from one story to the next, fast ends with its story.</summary>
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

    /// <summary>Both switches as one. Should both be stored as on, fast wins.</summary>
    public static ReadingPace Pace
    {
        get => IsFastMode ? ReadingPace.Fast : IsAutoMode ? ReadingPace.Auto : ReadingPace.Tap;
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
