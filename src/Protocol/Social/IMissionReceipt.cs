using Google.Protobuf.Collections;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserMission;

namespace Nerith.Api.Mission;

/// <summary>The answers to one and to all received missions share these fields.</summary>
public interface IMissionReceipt
{
    RepeatedField<MissionData> MissionList { get; }
    RepeatedField<TierReward> TierRewardList { get; }
    bool IsAddPresentBox { get; set; }
}

public sealed partial class ResponseReceive : IMissionReceipt;

public sealed partial class ResponseAllReceive : IMissionReceipt;
