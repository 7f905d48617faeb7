namespace Nerith.Master;

/// <summary>A row that names two rewards in numbered columns. An empty place has the type 0.</summary>
public interface ITwoRewards
{
    int RewardType1 { get; }
    int RewardId1 { get; }
    int RewardQuantity1 { get; }

    int RewardType2 { get; }
    int RewardId2 { get; }
    int RewardQuantity2 { get; }
}

/// <summary>A row with places for three rewards.</summary>
public interface IThreeRewards : ITwoRewards
{
    int RewardType3 { get; }
    int RewardId3 { get; }
    int RewardQuantity3 { get; }
}

/// <summary>A row with places for six rewards.</summary>
public interface ISixRewards : IThreeRewards
{
    int RewardType4 { get; }
    int RewardId4 { get; }
    int RewardQuantity4 { get; }

    int RewardType5 { get; }
    int RewardId5 { get; }
    int RewardQuantity5 { get; }

    int RewardType6 { get; }
    int RewardId6 { get; }
    int RewardQuantity6 { get; }
}

public sealed partial class MasterData2
{
    public static partial class Types
    {
        public sealed partial class MDatingItem : ITwoRewards;

        public sealed partial class MDatingReturnReward : ITwoRewards;

        public sealed partial class MDatingSpot : IThreeRewards;

        public sealed partial class MGachaBonus : IThreeRewards;

        public sealed partial class MQuestReward : IThreeRewards;

        public sealed partial class MRaidBattleReward : IThreeRewards;

        public sealed partial class MShop : ISixRewards;
    }
}
