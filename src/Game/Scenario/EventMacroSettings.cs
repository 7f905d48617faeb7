using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>How fast stories are read and acted. The template "ADV/EventSetting" says what differs from the values here.</summary>
public sealed class EventMacroSettings : Component
{
    static readonly PerGame<EventMacroSettings> instance =
        new(static () => ResourceLoader.Load<Scenode>("ADV/EventSetting")?.Get<EventMacroSettings>() ?? new());

    public static EventMacroSettings Instance => instance.Value;

    /// <summary>Seconds for each character of a line, to appear and to be read.</summary>
    [Authored] public float CAPTION_SPEED { get; set; } = 0.06f;

    /// <summary>Seconds that a line stays beyond those for its characters.</summary>
    [Authored] public float CAPTION_MINMAM { get; set; } = 2;

    /// <summary>Seconds that a mouth moves for each character of a line.</summary>
    [Authored] public float AUTO_MOUTH_SPEED { get; set; } = 0.06f;

    [Authored] public float AUTO_MOUTH_MINMAM { get; set; } = 2;

    /// <summary>Seconds from one shape of the mouth to the next.</summary>
    [Authored] public float AUTO_MOUTH_TALK_SPEED { get; set; } = 0.2f;

    [Authored] public float FAST_SPEED { get; set; } = 3;

    /// <summary>The 3D picture's share of the window's resolution at each level of quality.</summary>
    [Authored] public float RESOLURION_LOW_RATE { get; set; } = 0.75f;
    [Authored] public float RESOLURION_MEDIUM_RATE { get; set; } = 0.75f;
    [Authored] public float RESOLURION_HIGH_RATE { get; set; } = 0.75f;
    [Authored] public float RESOLURION_ULTRA_RATE { get; set; } = 0.75f;

    /// <summary>Seconds before the small sign of loading appears.</summary>
    [Authored] public float FADE_LOADING_DELAY { get; set; } = 1;

    [Authored] public string MY_NAME_DEFAULT { get; set; } = "リーダー";
    [Authored] public string SUMMARY_NOTHING { get; set; } = "再生中のイベントをスキップします。よろしいですか";

    /// <summary>The curves of a detailed walk: its three parts, and the turns before and after it.</summary>
    [Authored] public EasingPattern WALK_DETAIL_START { get; set; } = EasingPattern.SineOut;
    [Authored] public EasingPattern WALK_DETAIL { get; set; } = EasingPattern.Linear;
    [Authored] public EasingPattern WALK_DETAIL_FINISH { get; set; } = EasingPattern.SineIn;
    [Authored] public EasingPattern WALK_DETAIL_ROTATE_START { get; set; } = EasingPattern.SineInOut;
    [Authored] public EasingPattern WALK_DETAIL_ROTATE_FINISH { get; set; } = EasingPattern.SineInOut;
}
