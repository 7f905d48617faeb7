using Nerith.Api.DataReward;
using Nerith.Api.Pvp;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>Functions that several screens of ranked matches use.</summary>
public static class PvPUtility
{
    const int LastShownRank = 9999;

    public static int GetMaxRank() => MasterData.GetMMatchRankAll().Count;

    /// <summary>The medals for a number of held defences. Each brings as many as the player's rank.</summary>
    public static int GetDefenseSuccessMedal(int defences) => defences * LocalUser.Instance.Rank.CurrentValue;

    /// <summary>
    /// A place in the event as a text. Places below 1 or with more than four digits are shown as "--".
    /// </summary>
    public static string GetRankText(int rank) => rank is > 0 and <= LastShownRank ? $"{rank}" : "--";

    /// <summary>
    /// The player's points and place in the running ranked event; null if the player does not take part.
    /// </summary>
    public static Api.DataEventStatus.EventStatus? EventStatus => LocalUser.Instance.EventStatusList
        .FirstOrDefault(static status => status.EventId == LocalUser.Instance.LimitedRankEventId.CurrentValue);

    /// <summary>Merges an answer into <see cref="LocalUser"/>. An empty one is ignored.</summary>
    public static void Merge(ResponseTop top)
    {
        if (top.UserData is null)
            return;
        LocalUser.Instance.UpdateUser(top.UserData);
        LocalUser.Instance.UpdatePvPData(top);
    }

    /// <summary>
    /// Shows the medals that the player has got since the last visit: first for cheers, then for held defences.
    /// </summary>
    /// <param name="yell">The text for the cheers, with a place for the medals.</param>
    /// <param name="defence">The text for the defences, with places for their number and the medals.</param>
    public static void TellBonuses(ResponseTop top, string yell, string defence, int defenceMedals)
    {
        if (top.YellBonus != 0)
            Tell(Word.PVP_YELL_GET_TITLE, string.Format(yell, top.YellBonus), top.YellBonus);
        if (top.ProtectBonus != 0)
            Tell(Word.PVP_DEFENSE_TITLE, string.Format(defence, top.ProtectBonus, defenceMedals), defenceMedals);

        static void Tell(string title, string text, int medals) => Dialog.Instance.AddItemLineDialog(title, text,
            new Reward { RewardType = (int)eRewardTypes.RankMedal, Quantity = medals }).Subscribe();
    }

    public static Observable<Unit> OpenHistory(IReadOnlyList<YellData> cheers) => API.PvPHistory(isLimited: false)
        .Failed(static header => QuestUtility.FailToHome(Word.ERROR_TITLE_API, header.ErrorMsg))
        .Answered(history => MainCanvas.AddPvPHistoryView(new PvPHistoryPresenter.Context([.. history.RankHistoryList],
            cheers)));
}
