using Nerith.Api.DataDungeon;
using Nerith.Quests;
using Nerith.UI;

namespace Nerith.General;

// Data of one quest that the screens between a map and the battle share.
public static partial class QuestUtility
{
    /// <summary>The tries and recoveries that are left today in the current dungeon.</summary>
    public sealed class DungeonParam(int remainChallengeNum, int remainRecoveryTimes)
    {
        public int RemainChallengeNum { get; private set; } = remainChallengeNum;

        public int RemainRecoveryTimes { get; private set; } = remainRecoveryTimes;

        /// <summary>Called after every update, with the tries that are left.</summary>
        public Action<int>? UpdateSelectViewNum { get; set; }

        public void UpdateParam(IEnumerable<Dungeon>? dungeons)
        {
            if (dungeons is null)
                return;
            if (dungeons.FirstOrDefault(static one => one.Type == (int)QuestKind.Dungeons.DungeonType) is { } dungeon)
            {
                RemainChallengeNum = Parameter.MAX_DUNGEON_CHELLENGE_TIMES - dungeon.ChallengeCount;
                RemainRecoveryTimes = dungeon.RemainRecoveryTimes;
            }
            UpdateSelectViewNum?.Invoke(RemainChallengeNum);
        }

        /// <summary>Opens the dialog that recovers a try, and shows an animation after a recovery.</summary>
        public Observable<StaminaItemSelectDialogResponse> Recover() => Dialog.Instance
            .AddRecoverStaminaDialog(Parameter.ItemType.RecoverDungeonChallenge, RemainRecoveryTimes, UpdateParam)
            .Do(static response =>
            {
                if (response.IsRecovered)
                    MainCanvas.AddChallengeAnimView();
            });
    }

    /// <summary>
    /// Called after a skip, so that the screens below update themselves. They subscribe with += and leave with -=.
    /// </summary>
    public sealed class QuestContextActions
    {
        public Action<List<Dungeon>>? UpdateDungeonParam { get; set; }
        public Action? UpdateEventPoint { get; set; }
        public Action? UpdateQuestInfoPower { get; set; }
        public Action? UpdatePartyInfo { get; set; }
    }
}
