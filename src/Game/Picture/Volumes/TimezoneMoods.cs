using static Nerith.General.GameDefine;

namespace Nerith.General;

/// <summary>Which mood of a stage belongs to a time of day.</summary>
static class TimezoneMoods
{
    /// <summary>
    /// Lights a stage for a time of day. Nothing changes for <c>NONE</c>, or if the stage has no mood of that name.
    /// </summary>
    public static void Show(this Atmosphere atmosphere, eTimezoneTypes zone) => atmosphere.Mood = zone switch
    {
        eTimezoneTypes.NONE => atmosphere.Mood,
        eTimezoneTypes.MORNING => "morning",
        eTimezoneTypes.EVENING => "evening",
        eTimezoneTypes.NIGHT => "night",
        _ => "noon"
    };

    /// <summary>The time of day for which a stage is lit; <c>NONE</c> if its mood is not a time of day.</summary>
    public static eTimezoneTypes Timezone(this Atmosphere atmosphere) =>
        Enum.TryParse<eTimezoneTypes>(atmosphere.Mood, ignoreCase: true, out var zone) ? zone : eTimezoneTypes.NONE;
}
