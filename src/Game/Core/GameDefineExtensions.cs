using System.Globalization;
using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// Members of <see cref="GameDefine"/> that need the engine or the player's record, which the rules cannot reach.
/// </summary>
public static class GameDefineExtensions
{
    static readonly Color text = Color.Parse("#314252");
    static readonly Color warning = Color.Parse("#FD6802");
    static readonly Color up = Color.Parse("#2595E2");
    static readonly Color down = Color.Parse("#F8376D");

    extension(GameDefine)
    {
        public static Color DEFAULT_COLOR => text;
        public static Color DISABLED_COLOR => warning;
        public static Color UP_COLOR => up;
        public static Color DOWN_COLOR => down;

        /// <summary>How many places for sub-characters the stars of an owned character have opened.</summary>
        public static int GetOpenedEquipArea(int characterId) =>
            DeckSlot.OpenSubs(LocalUser.Instance.Units.RarityOf(characterId));

        /// <summary>How many places for support cards the stars of an owned character have opened.</summary>
        public static int GetOpenedSupportEquipArea(int characterId) =>
            LocalUser.Instance.GetTUserCharacterInventoryByCharaId(characterId) switch
            {
                null => 0,
                { Rare: < 1 } =>
                    throw new InvalidOperationException("GetOpenedSupportEquipArea Character Rarity Not Found"),
                var character => DeckSlot.OpenStatusCards(character.Rare)
            };

        public static bool IsRareMemorabilia(MHeroineMemorabilia memento) => memento.Icon.ToInt() < 81;

        /// <summary>"リーゼ【星詠み】のピース"; empty for a character that does not exist.</summary>
        public static string GetFragmentName(int characterId) =>
            MasterData.GetMCharacter(characterId) is { } character
                ? string.Format(CultureInfo.InvariantCulture, Word.FRAGMENT_GENERAL_NAME,
                    HeroineUtility.GetPersonalName(character.HeroineId), character.Name)
                : "";
    }
}
