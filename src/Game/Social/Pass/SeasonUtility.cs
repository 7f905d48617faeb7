namespace Nerith.UI;

/// <summary>The season of the pass.</summary>
public static class SeasonUtility
{
    /// <summary>The season that the server has last named as running; null between two.</summary>
    public static MEvent? Season => MasterData.GetMEvent(QuestUtility.GetOpenEventIdFromEventType(eEventTypes.Season));

    /// <summary>Such as "SEASON 3"; 0 stands for none.</summary>
    public static string Title => string.Format(Word.TIRE_SEASON, Season?.Value ?? 0);

    /// <summary>After a season has ended, the local tiers are outdated. The way home loads those of the new one.</summary>
    public static bool IsCurrentElseGoHome()
    {
        if (Season is not { } season || QuestUtility.IsValidEvent(season.Id, TimeEx.NowDateTime))
            return true;
        QuestUtility.FailToHome(Word.TIRE, "シーズンが終了しました。");
        return false;
    }
}
