namespace Nerith.General;

// The small rules that follow from the fixed numbers.
public static partial class GameDefine
{
    /// <summary>Rarities outside the table count as its nearest end.</summary>
    public static int GetCharacterMaxLevel(int rarity) => CHARA_MAX_LEVELS[Math.Clamp(rarity, 1, MAX_CHARA_RARITY) - 1];

    /// <summary>The fragments that the next star costs.</summary>
    public static int GetRequireFragment(int rarity) => FRAGMENT_QUANTITY.ElementAtOrDefault(rarity - 1);

    /// <summary>The fragments that come in place of a character who is there already.</summary>
    public static int GetFragmentQuantityWhenObtainCharacter(int rarity) =>
        FRAGMENT_GET_QUANTITY.ElementAtOrDefault(rarity - 1);

    public static int GetHeroineExpInHeartScope(int initialRarity) =>
        initialRarity is >= 1 and <= MAX_INITIAL_CHARA_RARITY ? HEARTSCOPE_HEROINE_EXP[initialRarity - 1] : 999;

    public static int GetCardMaxLevel(int rarity, int limitBreaks) => (rarity, limitBreaks) switch
    {
        (_, < 0 or > MAX_LIMIT_BREAK) => 1,
        (1, _) => 10 + 10 * limitBreaks,
        (2 or 3, _) => 20 + 10 * limitBreaks,
        (4, _) => 30 + 10 * limitBreaks,
        _ => 1
    };

    /// <summary>
    /// Login bonuses in currency go to the present box, because the answer has no field for the new balance.
    /// </summary>
    public static bool IsLoginBonusMailed(eRewardTypes kind) => kind is eRewardTypes.Money or eRewardTypes.Crystal;

    public static int GetWeaponMaxLevel(int rarity) => WEAPON_MAX_LEVEL[rarity - 1];
}
