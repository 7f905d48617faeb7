namespace Nerith.UI;

/// <summary>The present season of the season pass.</summary>
public static class SeasonUtility
{
    /// <summary>The season that is running, by the server's last answer; null between two seasons.</summary>
    public static MEvent? Season => MasterData.GetMEvent(QuestUtility.GetOpenEventIdFromEventType(eEventTypes.Season));

    /// <summary>The season's title, such as "SEASON 3"; between two seasons its number is 0.</summary>
    public static string Title => string.Format(Word.TIRE_SEASON, Season?.Value ?? 0);

    /// <summary>What is left until a season's end, such as "あと3日"; empty between two seasons.</summary>
    public static string TimeUntil(string? end) => GameCalendar.Parse(end) is { } date
        ? TimeUtility.GetStringRemainingDays(TimeEx.TimeUntil(date).TotalSeconds)
        : "";

    /// <summary>
    /// Whether the season still runs. If it has ended, the player is told so and led home, which loads the tiers of the
    /// new season.
    /// </summary>
    public static bool IsCurrentElseGoHome()
    {
        if (Season is not { } season || QuestUtility.IsValidEvent(season.Id, TimeEx.NowDateTime))
            return true;
        QuestUtility.FailToHome(Word.TIRE, "シーズンが終了しました。");
        return false;
    }
}
