using Nerith.Api.Heroine;

namespace Nerith.Server;

/// <summary>The heroines' costumes. Each of a heroine's characters is a costume of hers.</summary>
static class Costumes
{
    /// <summary>Changes a heroine's costume. A character of whom the player has only pieces cannot be worn.</summary>
    [Operation("api/heroine/costume")]
    static ResponseCostume Wear(Player player, RequestCostume request)
    {
        var heroineId = player.Realm.Master.Find<MCharacter>(request.CharacterId)?.HeroineId;
        if (player.Joined(request.CharacterId) is null
            || player.Heroines.FirstOrDefault(owned => owned.HeroineId == heroineId) is not { } heroine)
            throw new GameError(ErrorCode.InvalidInventoryOperation, "所持していない衣装には着替えられません");
        heroine.DispUserCharacterId = request.CharacterId;
        return new() { TUserHeroineInventoryList = { heroine } };
    }
}
