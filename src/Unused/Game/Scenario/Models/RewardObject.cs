using Nerith.ADV;
using Nerith.Velmor.Masterdata.Battle;

namespace Nerith.Velmor.Api.Models.Reward;

/// <summary>A reward from a scenario. It is not implemented, because the server gives all rewards.</summary>
public sealed class RewardObject
{
    public int Rarity => throw ADVException.NotImplement("");

    public static RewardObject Make(RewardType type, int? id = null, int? value = null) =>
        throw ADVException.NotImplement("");
}

public enum RewardType
{
    PlayerExp = 1, Clan, Item, Money, PlayerFlagSet, PlayerFlagAdd, CharacterFlagSet, CharacterFlagAdd, VacancePointAdd, GachaTicket,
    Equipment, Jewel, Costume, Candy, EventPoint, Scenario, ClanPoint, BattleInfo, LoverScenario
}

/// <summary>A reward that is defined by a row of the drop table.</summary>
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
