using Google.Protobuf;
using Google.Protobuf.Collections;
using Nerith.Api.DataResult;
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserFriend;
using Nerith.Api.DataUserInventory;
using Nerith.Api.DataUserMission;
using Reward = Nerith.Api.DataReward.Reward;

namespace Nerith.Api
{
    /// <summary>The answers to the end and to the skip of any quest share these fields.</summary>
    public interface IVictoryAnswer : IMessage
    {
        User.UserData UserData { get; }
        BattleResult BattleResult { get; set; }
        Result EventResultList { get; }
        RepeatedField<Reward> FirstResultList { get; }
        RepeatedField<TierReward> TierRewardList { get; }
        RepeatedField<Reward> HeroineRewardList { get; }
        RepeatedField<int> EventList { get; }
        RepeatedField<MissionData> MissionList { get; }
        RepeatedField<TUserCharacterInventory> TUserCharacterInventory { get; }
        RepeatedField<TUserHeroineInventory> TUserHeroineInventory { get; }

        /// <summary>The reward for the player who lent the helper. Null for dungeons, whose answers lack the field.</summary>
        FriendResult? FriendReward => null;
    }

    /// <summary>The answers to the start of any quest share these fields, from which the game builds the battle.</summary>
    public interface IStartAnswer : IMessage
    {
        User.UserData UserData { get; set; }
        RepeatedField<Wave> WaveList { get; }

        /// <summary>Null for a quest that only tells its story.</summary>
        BattleDeck? BattleDeck { get; set; }

        /// <summary>Who helps; null for nobody.</summary>
        BattleCharacter? FriendData { get; set; }

        int BattleSeed { get; set; }
    }
}

namespace Nerith.Api.Story
{
    public sealed partial class ResponseStart : IStartAnswer;

    public sealed partial class ResponseEnd : IVictoryAnswer;

    public sealed partial class ResponseSkip : IVictoryAnswer;
}

namespace Nerith.Api.Dungeon
{
    public sealed partial class ResponseStart : IStartAnswer;

    public sealed partial class ResponseEnd : IVictoryAnswer;

    public sealed partial class ResponseSkip : IVictoryAnswer;
}

namespace Nerith.Api.Tower
{
    public sealed partial class ResponseStart : IStartAnswer;
}
