using Nerith.Api.DataUserMission;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>The good moments after which the game asks for a rating: once, the next time that the player comes home.</summary>
public static class InAppReviewCondition
{
    const int BeginnerMission = 1, SecondPanel = 2, LowestLevelForLuck = 10;

    public static bool RequestInAppReview
    {
        get => Instance.GetInt(ePlayerPrefsType.RequestInAppReview) == 1;
        private set => Instance.SetInt(ePlayerPrefsType.RequestInAppReview, value ? 1 : 0);
    }

    /// <summary>The last battle of the second, third or fourth chapter has been fought for the first time.</summary>
    public static void ClearQuest(MMainStoryQuest? quest, Api.Mainquest.Quest? progress) => MarkIf(
        quest is not null && progress is not { IsCleared: not 0 } && quest.MainStoryChapterId.ToInt(0) is >= 2 and <= 4
        && quest == MasterData.Tables.Story().Quests
            .LastOrDefault(row => row.MainStoryChapterId == quest.MainStoryChapterId && row.BattleId != 0 && row.IsHard == 0));

    /// <summary>The reward for the beginner's second panel has just been received.</summary>
    public static void MissionClear(IEnumerable<MissionData>? before, IEnumerable<MissionData>? after) => MarkIf(
        before is not null && after is not null && before
            .Where(static mission => mission.IsReceipt == 0 && MasterData.GetMMission(mission.MissionId)
                is { Type: BeginnerMission, PanelNo: SecondPanel, Category: (int)eMissionCategory.PanelComplete })
            .Select(mission => after.FirstOrDefault(now => now.MissionId == mission.MissionId))
            .TakeWhile(static now => now is not null)
            .Any(static now => now!.IsReceipt == 1));

    /// <summary>A draw that cost no money has brought something of the highest rarity.</summary>
    public static void DrawGacha(Gacha.GachaData.ApiGacha gacha, IEnumerable<Api.DataResult.Result> results) => MarkIf(
        LocalUser.Instance.PlayerLv.CurrentValue >= LowestLevelForLuck && !gacha.IsPaid
        && results.SelectMany(static result => result.DisplayList).Any(static drawn => (eRewardTypes?)drawn.ResultData?.RewardType switch
        {
            eRewardTypes.Character => MasterData.GetMCharacter(drawn.ResultData!.RewardId)?.Rare == (int)eCharacterRarity.STAR_3,
            eRewardTypes.Card => MasterData.GetMCard(drawn.ResultData!.RewardId)?.Rare == (int)eCardRarity.UR,
            _ => false
        }));

    /// <summary>Asks if it is due, and gives one signal when home may go on. However it ends, the game never asks again.</summary>
    public static Observable<Unit> ReviewAtHome() => !RequestInAppReview || !InAppReview.NeedReview()
        ? Observable.Return(Unit.Default)
        : InAppReview.OpenOSReview().Catch(Observable.Return(Unit.Default)).Do(onDispose: static () =>
        {
            RequestInAppReview = false;
            InAppReview.SaveReviewSelection(ReviewSelection.DoReview);
        });

    /// <summary>For a dialog that asks the player herself. Only who wants to rate the game now is led to the store.</summary>
    public static Observable<Unit> DialogAfter(ReviewSelection answer)
    {
        InAppReview.SaveReviewSelection(answer);
        return answer == ReviewSelection.DoReview ? InAppReview.OpenOSReview() : Observable.Return(Unit.Default);
    }

    static void MarkIf(bool isDue)
    {
        if (isDue)
            RequestInAppReview = true;
    }
}
