using Google.Protobuf.Collections;
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserInventory;
using Reward = Nerith.Api.DataReward.Reward;

namespace Nerith.Api
{
    /// <summary>What the ends and the skips of quests all tell.</summary>
    public interface IVictoryAnswer
    {
        BattleResult BattleResult { get; set; }
        RepeatedField<Reward> FirstResultList { get; }
        RepeatedField<TierReward> TierRewardList { get; }
        RepeatedField<Reward> HeroineRewardList { get; }
        RepeatedField<int> EventList { get; }
        RepeatedField<TUserCharacterInventory> TUserCharacterInventory { get; }
    }
}

namespace Nerith.Api.Story
{
    public sealed partial class ResponseEnd : IVictoryAnswer;

    public sealed partial class ResponseSkip : IVictoryAnswer;
}

namespace Nerith.Api.Dungeon
{
    public sealed partial class ResponseEnd : IVictoryAnswer;

    public sealed partial class ResponseSkip : IVictoryAnswer;
}
