using Nerith.Api.DataRaid;
using Nerith.Api.Raid;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>Hands over the reward of a defeated boss, after a look at who has done how much damage.</summary>
static class RaidSpoils
{
    /// <param name="received">Called with the highest difficulty that is open now, when the reward is shown.</param>
    public static IEnumerator<Wait> Receive(RaidData raid, Action<int> received)
    {
        ResponseGetDetail? detail = null;
        yield return Wait.For(API.RaidGetDetail(raid.UserRaidBattleId).Answered(answer => detail = answer));
        if (detail is null)
            yield break;
        yield return ShowParticipants(raid, detail, isResult: true).ToYieldInstruction();
        Header.Instance.SetActiveTouchGuard(true);
        ResponseReceiveReward? reward = null;
        yield return Wait.For(API.RaidReceiveReward(raid.UserRaidBattleId).Answered(answer => reward = answer)
            .Do(onDispose: ReleaseHeader));
        if (reward is null)
            yield break;
        LocalUser.Instance.Merge(reward);
        MainCanvas.AddTarskResultView(new(reward)).WhenOpen(() => received(reward.MaxDifficulty));
    }

    public static UIView? ShowParticipants(RaidData raid, ResponseGetDetail detail, bool isResult) =>
        MainCanvas.AddTarskParticipantsView(
            new([.. detail.UserRaidParticipantDataList], detail.FriendData ?? new(), isResult, raid.FollowCode));

    /// <summary>Unblocks the header, unless an error has led to the title, where there is none.</summary>
    static void ReleaseHeader()
    {
        if (Header.IsInstance)
            Header.Instance.SetActiveTouchGuard(false);
    }
}
