/*
 * Wraps one drop table row as a JSON model with read-only properties. All and Get both go through
 * Load, which throws, so neither returns a row, and reading BlindRewardObject.DroptableDetail ends
 * in the same exception.
 */
using Nerith.ADV;
using Nerith.Util;

namespace Nerith.Velmor.Masterdata.Battle;

/// <summary>A row of a drop table. Loading it is not implemented, because the server decides about drops.</summary>
public sealed class DroptableDetail(DroptableDetailJson json) : JsonModel<DroptableDetailJson>(json)
{
    public TaggedInt32<DroptableDetailTag> Id => TaggedInt32<DroptableDetailTag>.Make(ToJson().Id);
    public int GroupNumber => ToJson().GroupNumber;
    public int? RewardId => ToJson().RewardId;
    public int? RewardValue => ToJson().RewardValue;
    public int Weight => ToJson().Weight;

    public static IReadOnlyList<DroptableDetail> All() => Load();

    public static DroptableDetail Get(int id) => Load().First(row => row.Id.Get() == id);

    public DroptableDetail Clone() => new(Copy());

    static DroptableDetail[] Load() => throw ADVException.NotImplement("");
}

/// <summary>
/// Droptable and RewardType have no property on the model, but ToString still writes them and Clone
/// keeps them.
/// </summary>
public sealed record DroptableDetailJson(
    int Id, int Droptable, int GroupNumber, int? RewardType, int? RewardId, int? RewardValue, int Weight);

public abstract class DroptableDetailTag;
