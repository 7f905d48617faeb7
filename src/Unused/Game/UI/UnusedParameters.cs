/*
 * Adds static read-only properties to Parameter through an extension block, so callers write
 * Parameter.DECK_LENGTH as if it were declared there. Most return a literal, while two pass on
 * values owned by StatusRateUtil and GameDefine. Being properties, they cannot stand where the
 * language demands a constant, such as a case label or an attribute argument.
 */
namespace Nerith.UI;

/// <summary>Constants that no screen asks for.</summary>
public static class UnusedParameters
{
    extension(Parameter)
    {
        public static float LONG_TAP_TIME => 0.25f;
        public static float WEAPON_EXP_LEVEL_MIN_FACTOR => 1f;
        public static float WEAPON_EXP_LEVEL_MAX_FACTOR => 3f;
        public static int MAX_SET_EFFECT => 2;
        public static int MATERIAL_MAX_COUNT => 20;
        // Equal to MATERIAL_MAX_COUNT but not linked to it, so changing one leaves the other at
        // 20.
        public static int GROW_SELECT_MATERIAL_MAX_COUNT => 20;
        public static int MAX_RARITY => 4;
        public static int MAX_LIMIT_BREAK => 4;
        public static int EVOLVED_MAX_LEVEL_EXTENSION => 10;
        public static int MAX_SKILL_RANK => 6;
        // Follows StatusRateUtil.CardShare, so a change there changes this limit too.
        public static int SUB_CARD_MAX_NUM => StatusRateUtil.CardShare;
        public static int LEVEL_UPED_WARNING_VALUE => 2;
        public static int RANK_WARNING_VALUE => 4;
        public static int DECRIMENT_CRYSTAL => 5;
        public static int SUB_CHARACTER_MAX_NUM => 3;
        public static int SUPPORT_CARD_MAX_NUM => 5;
        public static float SUB_CHARACTER_PARAMETER_RATE => 5f;
        public static int ADD_CANDY_SPOT_NUM => 6;
        public static int USED_ITEM_NUM => 1;
        public static int CANDY_SPOT_MAX_LEVEL => 5;
        public static int CANDY_LINE_MAX_LEVEL => 5;
        public static int BATTLE_MISSION_NUM => 3;
        public static int DECK_LENGTH => 5;
        public static int MAX_DATE_SATISFACTION => 75;

        /// <summary>The time of a raid, rounded for display. The rules use <see cref="RaidRules.Seconds"/>.</summary>
        public static int TARSK_CHALLENGE_TIME => GameDefine.SECOND_OF_HOUR;
    }
}
