namespace Nerith.UI;

public static class SeasonUtility
{
    /// <summary>The season that the server has last named as running.</summary>
    public static MEvent? Season => MasterData.GetMEvent(QuestUtility.GetOpenEventIdFromEventType(eEventTypes.Season));

    /// <summary>After a season's end the mirror has tiers that are no longer hers; the arrival at home brings the new ones.</summary>
    public static bool IsCurrentElseGoHome()
    {
        if (Season is not { } season || QuestUtility.IsValidEvent(season.Id, TimeEx.NowDateTime))
            return true;
        QuestUtility.FailToHome(Word.TIRE, "シーズンが終了しました。");
        return false;
    }
}
