using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>The looks and words that several parts of the HUD agree on.</summary>
static class HudLooks
{
    static readonly string[] numerals = ["Ⅰ", "Ⅱ", "Ⅲ", "Ⅳ", "Ⅴ"];

    /// <summary>What ends a lesson that only shows something.</summary>
    public static bool IsAnythingPressed => Input.Primary.WentDown || Input.WentDown(Key.Enter) || Input.WentDown(Key.Space);

    /// <summary>What tells enemies of one kind apart, on their plates and in the order of turns.</summary>
    public static string Numeral(int slot) => numerals[Math.Clamp(slot, 0, numerals.Length - 1)];

    public static void SetElement(this UISwitch look, eElementType element) =>
        look.SetMode(CharaMenuUtility.GetSwitchModeFromElemnt(element));

    public static void Show(this ItemIcon icon, ItemIconType kind, int id)
    {
        icon.SetItemType(kind);
        icon.ReflectUI(id);
    }

    /// <summary>
    /// The id of a unit's face. A kind of monster has one for each element, in their order; the wolves of the first battle
    /// are of other elements than their ids say.
    /// </summary>
    public static int FaceOf(ICharacterData unit, bool isMonster) =>
        isMonster && unit.Element != eElementType.Normal && MasterData.GetMBattleEnemy(unit.CharacterID) is { } row
            ? row.Id - row.Attribute + (int)unit.Element
            : unit.CharacterID;

    /// <summary>Lifts a copy of a part of the HUD above the tutorial's guard, and points at it.</summary>
    public static T Emphasize<T>(this TutorialEmphasis source) where T : Component
    {
        var copy = source.CreateTutorialClone() ?? throw new InvalidOperationException($"{source} needs sourceObject=\".\".");
        Header.Instance.EmphasisButton(copy);
        copy.Get<TutorialEmphasis>()!.SetHighLight(true);
        return copy.Get<T>()!;
    }

    public static void EndEmphasis() => Header.Instance.EmphasisButton(null);
}
