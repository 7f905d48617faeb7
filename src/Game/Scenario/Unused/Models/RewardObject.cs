using Nerith.ADV;
using Nerith.Velmor.Masterdata.Battle;

namespace Nerith.Velmor.Api.Models.Reward;

/// <summary>A reward that a scenario would hand out by itself. The game does not offer that: rewards are the server's.</summary>
public sealed class RewardObject
{
    public int Rarity => throw ADVException.NotImplement("");

    public static RewardObject Make(RewardType type, int? id = null, int? value = null) => throw ADVException.NotImplement("");
}

public enum RewardType
{
    PlayerExp = 1, Clan, Item, Money, PlayerFlagSet, PlayerFlagAdd, CharacterFlagSet, CharacterFlagAdd, VacancePointAdd, GachaTicket,
    Equipment, Jewel, Costume, Candy, EventPoint, Scenario, ClanPoint, BattleInfo, LoverScenario
}

/// <summary>A reward that is known by its row among the drops alone.</summary>
public sealed class BlindRewardObject(BlindRewardJson json) : JsonModel<BlindRewardJson>(json)
{
    public BlindRewardObject(DroptableDetail row) : this(new BlindRewardJson { DroptableDetail = row.Id.Get() }) { }

    public DroptableDetail DroptableDetail
    {
        get => DroptableDetail.Get(ToJson().DroptableDetail);
        set => ToJson().DroptableDetail = value.Id.Get();
    }

    public static BlindRewardObject FromJson(BlindRewardJson json) => new(json);

    public BlindRewardObject Clone() => new(Copy());
}

public sealed class BlindRewardJson
{
    public int DroptableDetail { get; set; }
}
