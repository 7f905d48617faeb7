using Nerith.UI;

namespace Nerith.Battle;

/// <summary>The experience that one member of the party has gained, or an empty slot.</summary>
public sealed class CharacterNode : Component
{
    [Authored] readonly ExperienceLine line = null!;
    [Authored] readonly ItemIcon charaIconImage = null!;
    [Authored] readonly Text haroineName = null!;
    [Authored] readonly Scenode vacant = null!;

    /// <summary>The line with the level and its bar. Null for an empty slot.</summary>
    public ExperienceLine? Line => vacant.ActiveSelf ? null : line;

    public void SetCharacterData(ExperienceView.CharaData? data)
    {
        var row = MasterData.GetMCharacter(data?.CharacterId ?? 0);
        vacant.ActiveSelf = row is null;
        line.Node.ActiveSelf = row is not null;
        if (data is null || row is null)
            return;
        var owned = LocalUser.Instance.GetTUserCharacterInventoryByCharaId(row.Id);
        var rarity = owned?.Rare ?? row.Rare;
        charaIconImage.SetItem(row);
        charaIconImage.SetRank(rarity, immediate: true);
        charaIconImage.DisableLevel();
        haroineName.Value = MasterData.GetMHeroine(row.HeroineId)?.Name ?? "";

        // A character whom the player doesn't own stays at her level.
        var maxLevel = owned is null && !data.IsLent ? data.BeforeCharacterLevel : GameDefine.GetCharacterMaxLevel(rarity);
        line.Set(new(eExpType.Character, maxLevel, data.BeforeCharacterLevel, data.AfterCharacterLevel,
            data.BeforeExpGaugeValue, data.AfterExpGaugeValue, data.GotExp));
    }
}
