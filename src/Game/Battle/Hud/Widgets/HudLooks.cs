using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>Looks and helpers that several parts of the HUD share.</summary>
static class HudLooks
{
    static readonly string[] numerals = ["Ⅰ", "Ⅱ", "Ⅲ", "Ⅳ", "Ⅴ"];

    /// <summary>Whether the player has just tapped or pressed a key to continue a tutorial.</summary>
    public static bool IsAnythingPressed => Input.Primary.WentDown || Input.WentDown(Key.Enter) || Input.WentDown(Key.Space);

    /// <summary>The numeral that tells enemies of one kind apart, on their plates and in the order of turns.</summary>
    public static string Numeral(int slot) => numerals[Math.Clamp(slot, 0, numerals.Length - 1)];

    public static void SetElement(this UISwitch look, eElementType element) =>
        look.SetMode(CharaMenuUtility.GetSwitchModeFromElemnt(element));

    public static void Show(this ItemIcon icon, ItemIconType kind, int id)
    {
        icon.SetItemType(kind);
        icon.ReflectUI(id);
    }

    /// <summary>
    /// The id of a unit's face. Each kind of monster has one face for each element, with successive ids. The element is
    /// taken from the unit, because the wolves of the first battle have ids of other elements.
    /// </summary>
    public static int FaceOf(ICharacterData unit, bool isMonster) =>
        isMonster && unit.Element != eElementType.Normal && MasterData.GetMBattleEnemy(unit.CharacterID) is { } row
            ? row.Id - row.Attribute + (int)unit.Element
            : unit.CharacterID;

    /// <summary>Puts a copy of a part of the HUD above the tutorial's guard, and points at it.</summary>
    public static T Emphasize<T>(this TutorialEmphasis source) where T : Component
    {
        var copy = source.CreateTutorialClone() ?? throw new InvalidOperationException($"{source} needs sourceObject=\".\".");
        Header.Instance.EmphasisButton(copy);
        copy.Get<TutorialEmphasis>()!.SetHighLight(true);
        return copy.Get<T>()!;
    }

    public static void EndEmphasis() => Header.Instance.EmphasisButton(null);
}
