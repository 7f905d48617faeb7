/*
 * Lets code handle the answers ResponseGet, ResponseCharge and ResponseSetMember through one type.
 * Their declarations here are empty, so each class must itself have public members of exactly
 * these names and types, or the build fails.
 */
using Google.Protobuf.Collections;
using Nerith.Api.DataReward;
using Nerith.Api.DataUserInventory;

namespace Nerith.Api.Training;

/// <summary>What every answer about lessons holds.</summary>
public interface ILessonAnswer
{
    Training TrainingData { get; set; }
    /// <summary>
    /// The lists have no setter here, so they are filled in place.
    /// </summary>
    RepeatedField<TUserItemInventory> TUserItemInventoryList { get; }
    RepeatedField<TUserHeroineInventory> TUserHeroineInventoryList { get; }
    RepeatedField<TUserCharacterInventory> TUserCharacterInventoryList { get; }
    RepeatedField<TUserScenarioInventory> TUserScenarioInventoryList { get; }
    RepeatedField<DataUserMission.MissionData> MissionProgressInfo { get; }
    RepeatedField<Reward> HeroineRewardList { get; }
}

public sealed partial class ResponseGet : ILessonAnswer;

public sealed partial class ResponseCharge : ILessonAnswer;

public sealed partial class ResponseSetMember : ILessonAnswer;
