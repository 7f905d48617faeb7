using static Nerith.General.GameDefine;

namespace Nerith.General;

/// <summary>Which mood of a stage belongs to a time of day.</summary>
static class TimezoneMoods
{
    /// <summary>Without a time of day, or in a stage that lacks its mood, nothing changes.</summary>
    public static void Show(this Atmosphere atmosphere, eTimezoneTypes zone) => atmosphere.Mood = zone switch
    {
        eTimezoneTypes.NONE => atmosphere.Mood,
        eTimezoneTypes.MORNING => "morning",
        eTimezoneTypes.EVENING => "evening",
        eTimezoneTypes.NIGHT => "night",
        _ => "noon"
    };

    /// <summary>None for a mood that is not a time of day.</summary>
    public static eTimezoneTypes Timezone(this Atmosphere atmosphere) =>
        Enum.TryParse<eTimezoneTypes>(atmosphere.Mood, ignoreCase: true, out var zone) ? zone : eTimezoneTypes.NONE;
}
