using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>
/// Settings for the pace and the quality of stories. The template "ADV/EventSetting" can override the defaults here.
/// </summary>
public sealed class EventMacroSettings : Component
{
    static readonly PerGame<EventMacroSettings> instance =
        new(static () => ResourceLoader.Load<Scenode>("ADV/EventSetting")?.Get<EventMacroSettings>() ?? new());

    public static EventMacroSettings Instance => instance.Value;

    /// <summary>Seconds per character of a line, both for its appearance and for reading it in auto mode.</summary>
    [Authored] public float CAPTION_SPEED { get; set; } = 0.06f;

    /// <summary>Seconds that a line stays in auto mode in addition to those for its characters.</summary>
    [Authored] public float CAPTION_MINMAM { get; set; } = 2;

    /// <summary>Seconds per character of a line for which the speaker's mouth moves.</summary>
    [Authored] public float AUTO_MOUTH_SPEED { get; set; } = 0.06f;

    [Authored] public float AUTO_MOUTH_MINMAM { get; set; } = 2;

    /// <summary>Seconds between two shapes of the mouth.</summary>
    [Authored] public float AUTO_MOUTH_TALK_SPEED { get; set; } = 0.2f;

    [Authored] public float FAST_SPEED { get; set; } = 3;

    /// <summary>Resolution of the 3D picture relative to the window, for each level of quality.</summary>
    [Authored] public float RESOLURION_LOW_RATE { get; set; } = 0.75f;
    [Authored] public float RESOLURION_MEDIUM_RATE { get; set; } = 0.75f;
    [Authored] public float RESOLURION_HIGH_RATE { get; set; } = 0.75f;
    [Authored] public float RESOLURION_ULTRA_RATE { get; set; } = 0.75f;

    /// <summary>Seconds until the small loading sign appears.</summary>
    [Authored] public float FADE_LOADING_DELAY { get; set; } = 1;

    [Authored] public string MY_NAME_DEFAULT { get; set; } = GameDefine.DefaultUserName;
    [Authored] public string SUMMARY_NOTHING { get; set; } = "再生中のイベントをスキップします。よろしいですか";

    /// <summary>
    /// Easings of CHARA_WALK_DETAIL: speeding up, walking and slowing down, and the turns before and after them.
    /// </summary>
    [Authored] public EasingPattern WALK_DETAIL_START { get; set; } = EasingPattern.SineOut;
    [Authored] public EasingPattern WALK_DETAIL { get; set; } = EasingPattern.Linear;
    [Authored] public EasingPattern WALK_DETAIL_FINISH { get; set; } = EasingPattern.SineIn;
    [Authored] public EasingPattern WALK_DETAIL_ROTATE_START { get; set; } = EasingPattern.SineInOut;
    [Authored] public EasingPattern WALK_DETAIL_ROTATE_FINISH { get; set; } = EasingPattern.SineInOut;
}
