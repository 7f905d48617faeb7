using System.Globalization;
using Nerith.UI;

namespace Nerith.General;

// The small rules that follow from the fixed numbers.
public static partial class GameDefine
{
    /// <summary>Rarities outside the table count as its nearest end.</summary>
    public static int GetCharacterMaxLevel(int rarity) => CHARA_MAX_LEVELS[Math.Clamp(rarity, 1, MAX_CHARA_RARITY) - 1];

    /// <summary>The fragments that the next star costs.</summary>
    public static int GetRequireFragment(int rarity) => FRAGMENT_QUANTITY.ElementAtOrDefault(rarity - 1);

    /// <summary>The fragments that come in place of a character who is there already.</summary>
    public static int GetFragmentQuantityWhenObtainCharacter(int rarity) => FRAGMENT_GET_QUANTITY.ElementAtOrDefault(rarity - 1);

    public static int GetHeroineExpInHeartScope(int initialRarity) =>
        initialRarity is >= 1 and <= MAX_INITIAL_CHARA_RARITY ? HEARTSCOPE_HEROINE_EXP[initialRarity - 1] : 999;

    /// <summary>The places for sub-characters that an owned character's stars have opened.</summary>
    public static int GetOpenedEquipArea(int characterId) =>
        LocalUser.Instance.GetTUserCharacterInventoryByCharaId(characterId) is { } character
            ? Math.Max(Math.Min(character.Rare, MAX_CHARA_RARITY) - 2, 0)
            : 0;

    /// <summary>The places for support cards that an owned character's stars have opened.</summary>
    public static int GetOpenedSupportEquipArea(int characterId) =>
        LocalUser.Instance.GetTUserCharacterInventoryByCharaId(characterId) is not { } character ? 0 : character.Rare switch
        {
            < 1 => throw new InvalidOperationException("GetOpenedSupportEquipArea Character Rarity Not Found"),
            1 => 0,
            2 or 3 => 1,
            4 => 2,
            _ => 3
        };

    public static int GetCardMaxLevel(int rarity, int limitBreaks) => (rarity, limitBreaks) switch
    {
        (_, < 0 or > MAX_LIMIT_BREAK) => 1,
        (1, _) => 10 + 10 * limitBreaks,
        (2 or 3, _) => 20 + 10 * limitBreaks,
        (4, _) => 30 + 10 * limitBreaks,
        _ => 1
    };

    public static int GetWeaponMaxLevel(int rarity) => WEAPON_MAX_LEVEL[rarity - 1];

    public static bool IsRareMemorabilia(MHeroineMemorabilia memento) => memento.Icon.ToInt() < 81;

    /// <summary>"リーゼ【星詠み】のピース"; empty for a character that does not exist.</summary>
    public static string GetFragmentName(int characterId) =>
        MasterData.GetMCharacter(characterId) is { } character
            ? string.Format(CultureInfo.InvariantCulture, Word.FRAGMENT_GENERAL_NAME, HeroineUtility.GetPersonalName(character.HeroineId),
                character.Name)
            : "";
}
