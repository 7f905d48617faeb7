using Nerith.ADV;

namespace Nerith.Scenario;

/// <summary>How lines go on: at a tap, at a tap or after their time, or only after their time.</summary>
public sealed class TextMode
{
    public enum Mode { Tap, Limit, Auto }

    /// <summary>A line's time comes from its length, or is a fixed number of frames.</summary>
    public enum DurationMode { Word, Frame }

    /// <summary>That of the running scenario.</summary>
    public static TextMode? Reference => ADVCmds.Reference?.TextMode;

    public Mode SettingMode { get; set; }

    public DurationMode SettingDurationMode { get; set; }

    public int DurationFrame { get; set; }

    /// <summary>The player's auto button.</summary>
    public bool IsAuto { get; set; }

    public bool IsModeTap => GetMode() == Mode.Tap;

    public bool IsModeLimit => GetMode() == Mode.Limit;

    public bool IsModeAuto => GetMode() == Mode.Auto;

    public Mode GetMode() => SettingMode == Mode.Tap && IsAuto ? Mode.Limit : SettingMode;

    /// <summary>How long a text stays. A fixed time is the script's, and does not hold for the player's auto button.</summary>
    public float GetDurationSec(string text) => SettingDurationMode == DurationMode.Frame && GetMode() == SettingMode
        ? ADV.Utility.ConvertFrameToSec(DurationFrame)
        : EventMacroSettings.Instance.CAPTION_MINMAM +
          EventMacroSettings.Instance.CAPTION_SPEED * ScenarioUtility.stringLengthWithoutTag(text);
}
