using Nerith.Api.DataReward;
using Nerith.Api.Pvp;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>What the screens of ranked matches share.</summary>
public static class PvPUtility
{
    const int MostPlaces = 9999;

    public static int GetMaxRank() => MasterData.GetMMatchRankAll().Count;

    /// <summary>Each defence brings as many medals as her rank.</summary>
    public static int GetDefenseSuccessMedal(int defences) => defences * LocalUser.Instance.Rank.CurrentValue;

    /// <summary>A place in the event; there is none below 1, and beyond four digits nobody counts.</summary>
    public static string GetRankText(int place) => place is > 0 and <= MostPlaces ? $"{place}" : "--";

    /// <summary>The player's points and place in the running event of ranked matches, if she takes part.</summary>
    public static Api.DataEventStatus.EventStatus? EventStatus => LocalUser.Instance.EventStatusList
        .FirstOrDefault(static status => status.EventId == LocalUser.Instance.LimitedRankEventId.CurrentValue);

    /// <summary>Takes over what an answer tells of the player; the screens also open with an empty one.</summary>
    public static void Merge(ResponseTop top)
    {
        if (top.UserData is null)
            return;
        LocalUser.Instance.UpdateUser(top.UserData);
        LocalUser.Instance.UpdatePvPData(top);
    }

    /// <summary>Tells what has come in while the player was away: first the cheers, then the defences.</summary>
    /// <param name="yell">The text that tells the medals of the cheers.</param>
    /// <param name="defence">The text that tells how many defences held, and their medals.</param>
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
        .Answered(history => MainCanvas.AddPvPHistoryView(new PvPHistoryPresenter.Context([.. history.RankHistoryList], cheers)));
}
