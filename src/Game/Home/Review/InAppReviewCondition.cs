using Nerith.Api.DataUserMission;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>Notes good moments, after which the game asks for a rating once, at the next arrival at home.</summary>
public static class InAppReviewCondition
{
    const int BeginnerMission = 1, SecondPanel = 2, LowestLevelForLuck = 10;

    public static bool RequestInAppReview
    {
        get => Instance.GetInt(ePlayerPrefsType.RequestInAppReview) == 1;
        private set => Instance.SetInt(ePlayerPrefsType.RequestInAppReview, value ? 1 : 0);
    }

    /// <summary>The last battle of the second, third or fourth chapter has been fought for the first time.</summary>
    public static void ClearQuest(MMainStoryQuest? quest, Api.Mainquest.Quest? progress)
    {
        var wasCleared = progress is { IsCleared: not 0 };
        if (quest is null || wasCleared || quest.MainStoryChapterId.ToInt(0) is not (>= 2 and <= 4))
            return;
        var lastBattle = MasterData.Tables.Story().Quests
            .LastOrDefault(row => row.MainStoryChapterId == quest.MainStoryChapterId && row.BattleId != 0 && row.IsHard == 0);
        if (quest == lastBattle)
            RequestInAppReview = true;
    }

    /// <summary>
    /// Lets the home ask for a rating if the player has just received the reward of the beginner's second panel.
    /// </summary>
    public static void MissionClear(IEnumerable<MissionData>? before, IEnumerable<MissionData>? after)
    {
        if (before is null || after is null)
            return;
        var hasReceived = before.Where(static mission => mission.IsReceipt == 0 && IsSecondPanel(mission))
            .Select(mission => after.FirstOrDefault(now => now.MissionId == mission.MissionId))
            .TakeWhile(static now => now is not null)
            .Any(static now => now!.IsReceipt == 1);
        if (hasReceived)
            RequestInAppReview = true;
    }

    /// <summary>
    /// Lets the home ask for a rating if a draw that cost no money has brought something of the highest rarity.
    /// </summary>
    public static void DrawGacha(Gacha.GachaData.ApiGacha gacha, IEnumerable<Api.DataResult.Result> results)
    {
        if (gacha.IsPaid || LocalUser.Instance.PlayerLv.CurrentValue < LowestLevelForLuck)
            return;
        if (results.SelectMany(static result => result.DisplayList).Any(static drawn => IsOfHighestRarity(drawn.ResultData)))
            RequestInAppReview = true;
    }

    /// <summary>Asks for a rating if it is due, and emits once when the home may go on. The game never asks again.</summary>
    public static Observable<Unit> ReviewAtHome() => !RequestInAppReview || !InAppReview.NeedReview()
        ? Observable.Return(Unit.Default)
        : InAppReview.OpenOSReview().Catch(Observable.Return(Unit.Default)).Do(onDispose: static () =>
        {
            RequestInAppReview = false;
            InAppReview.SaveReviewSelection(ReviewSelection.DoReview);
        });

    /// <summary>
    /// Handles the answer of a dialog that asks for a rating. Only a player who wants to rate the game now is led to
    /// the store. Nothing calls it.
    /// </summary>
    public static Observable<Unit> DialogAfter(ReviewSelection answer)
    {
        InAppReview.SaveReviewSelection(answer);
        return answer == ReviewSelection.DoReview ? InAppReview.OpenOSReview() : Observable.Return(Unit.Default);
    }

    static bool IsSecondPanel(MissionData mission) => MasterData.GetMMission(mission.MissionId)
        is { Type: BeginnerMission, PanelNo: SecondPanel, Category: (int)eMissionCategory.PanelComplete };

    static bool IsOfHighestRarity(Api.DataReward.Reward? drawn) => (eRewardTypes?)drawn?.RewardType switch
    {
        eRewardTypes.Character => MasterData.GetMCharacter(drawn!.RewardId)?.Rare == (int)eCharacterRarity.STAR_3,
        eRewardTypes.Card => MasterData.GetMCard(drawn!.RewardId)?.Rare == (int)eCardRarity.UR,
        _ => false
    };
}
