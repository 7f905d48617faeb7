using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>What the screens of enhancement share beside their rules, which are <see cref="GrowthTarget"/>'s.</summary>
public static class StrengthenUtility
{
    /// <summary>The colour of a price that the player can pay, and of one that is too high.</summary>
    public static readonly Color EtherDefaultColor = Color.White, HighlightColor = GameDefine.DISABLED_COLOR;

    public static void PlayLevelUpVoice(int heroineId) =>
        SoundUtility.RandomVoicePlay(MasterData.GetMHomeVoiceAll(), eSoundTags.GROW_LEVELUP, heroineId);

    public static void PlayLimitBreakVoice(int heroineId) =>
        SoundUtility.RandomVoicePlay(MasterData.GetMHomeVoiceAll(), eSoundTags.GROW_LIMITBREAK, heroineId);

    // The details without their button, which would lead to where the player is.

    public static UIView? ShowCharaDetail(CharacterData character, bool isStrengthenList = false) =>
        MainCanvas.AddCharacterDetailView(new(character, IsShowButton: false, HeaderAfterDetail(isStrengthenList)));

    public static UIView? ShowCardDetail(CardData card, bool isStrengthenList = false) => MainCanvas.AddSupportDetailView(
        new(card, IsShowGrowLinkButton: false, BackViewHeaderMode: HeaderAfterDetail(isStrengthenList)));

    public static UIView? ShowWeaponDetail(WeaponData weapon) =>
        MainCanvas.AddWeaponDetailView(new(weapon, IsShowGrowLinkButton: false));

    public static UIView? ShowDetail(InventoryData? unit, bool isStrengthenList = false) => unit switch
    {
        CharacterData character => ShowCharaDetail(character, isStrengthenList),
        CardData card => ShowCardDetail(card, isStrengthenList),
        WeaponData weapon => ShowWeaponDetail(weapon),
        _ => null
    };

    static HeaderMode HeaderAfterDetail(bool isStrengthenList) => isStrengthenList ? HeaderMode.StrengthenList : HeaderMode.UI;
}
