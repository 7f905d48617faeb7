using Nerith.ADV;

namespace Nerith.Scenario;

/// <summary>What closes a line: a tap, a tap or the end of its time, or only the end of its time.</summary>
public sealed class TextMode
{
    public enum Mode { Tap, Limit, Auto }

    /// <summary>Whether a line's time depends on its length or is a fixed number of frames.</summary>
    public enum DurationMode { Word, Frame }

    /// <summary>The text mode of the running scenario; null outside a scenario scene.</summary>
    public static TextMode? Reference => ADVCmds.Reference?.TextMode;

    public Mode SettingMode { get; set; }

    public DurationMode SettingDurationMode { get; set; }

    public int DurationFrame { get; set; }

    /// <summary>Whether the player's auto button is on.</summary>
    public bool IsAuto { get; set; }

    public bool IsModeTap => GetMode() == Mode.Tap;

    public bool IsModeLimit => GetMode() == Mode.Limit;

    public bool IsModeAuto => GetMode() == Mode.Auto;

    public Mode GetMode() => SettingMode == Mode.Tap && IsAuto ? Mode.Limit : SettingMode;

    /// <summary>
    /// Seconds for which a text stays. A fixed time from the script does not apply if only the player's auto button
    /// closes lines.
    /// </summary>
    public float GetDurationSec(string text) => SettingDurationMode == DurationMode.Frame && GetMode() == SettingMode
        ? ADV.Utility.ConvertFrameToSec(DurationFrame)
        : EventMacroSettings.Instance.CAPTION_MINMAM +
          EventMacroSettings.Instance.CAPTION_SPEED * ScenarioUtility.stringLengthWithoutTag(text);
}
