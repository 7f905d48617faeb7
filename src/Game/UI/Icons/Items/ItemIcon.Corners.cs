/*
 * Holds the state of the icon's marks apart from their drawing. Each slot has a field for what it
 * shows and one for its value, and one private setter that writes both and, on request, calls the
 * matching Reflect method. The public setters choose slot, meaning and value. A slot holds one
 * mark at a time, so a later mark replaces an earlier one. SetInitCommon empties the slots and
 * therefore has to run before the marks of a new content are set. Covers and the heroine's name
 * bypass the slots and change at once.
 */
using System.Globalization;

namespace Nerith.UI;

/// <summary>
/// The marks in the icon's corners. A setter only draws if its last argument is true; otherwise the mark appears with
/// the next <see cref="ReflectSubs"/>. The text at the bottom and the two lower corners replace each other.
/// </summary>
public partial class ItemIcon
{
    [Authored] readonly UISwitch? itemMode = null;
    [Authored] readonly Text? centerText = null, heroineName = null;

    ItemIconRightTop rightTop;
    ItemIconRightBottom rightBottom;
    ItemIconLeft left;
    ItemIconLeftBottom leftBottom;
    ItemIconBottom bottom;
    /// <summary>
    /// What a number means depends on the slot's field above: rightBottomValue 5 is a count with
    /// Quantity but a level with Level.
    /// </summary>
    int rightTopValue, rightBottomValue, leftValue, leftBottomValue, rightValue;
    string bottomValue = "";
    bool leftAttribute, rightAttribute;

    /// <summary>The rarity. With 0, there are no frame and no stars.</summary>
    public int Rank { get; set; }

    /// <summary>The maximum that is shown beside the quantity; -1 for none.</summary>
    public int MaxQuantity { get; set; } = Nothing;

    /// <summary>
    /// Reads 1 whenever the corner shows something else, for example a level of 40 or a range from
    /// 3 to 5.
    /// </summary>
    public int Quantity => rightBottom == ItemIconRightBottom.Quantity ? rightBottomValue : 1;

    public bool IsDefaultRightTop() => rightTop == ItemIconRightTop.None;

    public bool IsDefaultRightBottom() => rightBottom == ItemIconRightBottom.None;

    public bool IsDefaultLeftBottom() => leftBottom == ItemIconLeftBottom.None;

    /// <summary>Begins a new content: sets its texts and rank, and clears all corners.</summary>
    public void SetInitCommon(string name, string description, int rank)
    {
        // Nothing is drawn here. MaxQuantity, the cover and the heroine's name are not touched and
        // carry over to the next content.
        Name = name;
        Description = description;
        Rank = rank;
        // The default is the enum's member with value 0, so None has to remain the first member in
        // each of the slot enums.
        rightTop = default;
        rightBottom = default;
        left = default;
        leftBottom = default;
        bottom = default;
        rightTopValue = 0;
        rightBottomValue = 0;
        leftValue = 0;
        leftBottomValue = 0;
        rightValue = 0;
        bottomValue = "";
        leftAttribute = false;
        rightAttribute = false;
    }

    public void SetQuantity(int quantity, bool immediate = false)
    {
        SetBottom(ItemIconBottom.None, "", immediate);
        SetRightBottom(ItemIconRightBottom.Quantity, quantity, immediate);
    }

    public void SetMaxQuantity(int max, bool immediate = false)
    {
        MaxQuantity = max;
        // Both slots are set to what they already hold. This changes nothing but redraws them with
        // the new maximum if immediate is true.
        SetRightBottom(rightBottom, rightBottomValue, immediate);
        SetBottom(bottom, bottomValue, immediate);
    }

    /// <summary>
    /// The lower end is stored as the corner's value and the upper end as MaxQuantity: a range from
    /// 3 to 5 gives 3 and 5.
    /// </summary>
    public void SetRangeQuantity(int min, int max, bool immediate = false)
    {
        MaxQuantity = max;
        SetBottom(ItemIconBottom.None, "", immediate);
        SetRightBottom(ItemIconRightBottom.RangeQuantity, min, immediate);
    }

    public void SetLevel(int level, bool immediate = false) =>
        SetRightBottom(ItemIconRightBottom.Level, level, immediate);

    /// <summary>
    /// Empties the corner whatever it holds, so a level disappears as well. That is why
    /// DisableLevel can simply call this.
    /// </summary>
    public void DisableQuantity() => SetRightBottom(ItemIconRightBottom.None, 0, true);

    public void DisableLevel() => DisableQuantity();

    public void SetLimitBreak(int count, bool immediate = false)
    {
        SetBottom(ItemIconBottom.None, "", immediate);
        SetLeftBottom(ItemIconLeftBottom.LimitBreak, count, immediate);
    }

    public void DisableLimitBreak() => SetLeftBottom(ItemIconLeftBottom.None, 0, true);

    /// <summary>
    /// The four positions are stored as the switch pattern that shows them. They share the corner
    /// with the limit break, so setting one replaces the other.
    /// </summary>
    public void SetEquipMain(bool immediate = false) => SetEquipPosition(SwitchMode.PatternA, immediate);

    public void SetEquipSub(bool immediate = false) => SetEquipPosition(SwitchMode.PatternB, immediate);

    public void SetEquipAbility(bool immediate = false) => SetEquipPosition(SwitchMode.PatternC, immediate);

    public void SetEquipStatus(bool immediate = false) => SetEquipPosition(SwitchMode.PatternD, immediate);

    /// <summary>
    /// With false, the corner still changes to Lock, with value 0, and an attribute shown there is
    /// replaced. DisableLockMark empties the corner instead.
    /// </summary>
    public void SetLockMark(bool locked, bool immediate = false) =>
        SetRightTop(ItemIconRightTop.Lock, locked ? 1 : 0, immediate);

    public void DisableLockMark() => SetRightTop(ItemIconRightTop.None, 0, true);

    public void SetAttribute(eElementType element, bool left, bool right, bool immediate = false)
    {
        // The parameter hides the field of the same name, which is the left slot and is not
        // changed here. The two flags are stored at once, even if drawing waits.
        leftAttribute = left;
        rightAttribute = right;
        SetRightTop(ItemIconRightTop.Attribute, (int)element, immediate);
    }

    public void DisableAttribute() => DisableLockMark();

    public void SetWeaponType(eWeaponType weaponType, bool immediate = false) =>
        SetLeft(ItemIconLeft.WeaponType, (int)weaponType, immediate);

    /// <summary>Marks the item as equipped, by the heroine's face or, with null, by a plain mark.</summary>
    public void SetEquip(int? characterID, bool immediate = false) =>
        SetLeft(characterID is null ? ItemIconLeft.Equipment : ItemIconLeft.EquipmentCharacter, characterID ?? 0, immediate);

    /// <summary>
    /// Equipment marks and the weapon type share the left slot, so this removes either of them.
    /// </summary>
    public void DisableEquip() => SetLeft(ItemIconLeft.None, 0, true);

    public void DisableWeaponType() => DisableEquip();

    public void SetSkillName(string text, bool immediate = false) =>
        SetBottom(ItemIconBottom.SkillName, text, immediate);

    public void SetPrice(string text, bool immediate = false) => SetBottom(ItemIconBottom.Price, text, immediate);

    public void SetSkillType(string text, bool immediate = false) =>
        SetBottom(ItemIconBottom.SkillType, text, immediate);

    public void SetStatusParameter(int value, bool immediate = false) =>
        SetBottom(ItemIconBottom.StatusParameter, Plain(value), immediate);

    public void DisableStatusParameter() => SetBottom(ItemIconBottom.None, "", true);

    public void DisableSkillType() => DisableStatusParameter();

    /// <summary>Sets the bonus in an event, in percent.</summary>
    public void SetSpecialRate(int value, bool immediate = false)
    {
        rightValue = value;
        if (immediate)
            ReflectRight();
    }

    public void SetRank(int rank, bool immediate = false)
    {
        Rank = rank;
        if (immediate)
            ReflectRank();
    }

    /// <summary>
    /// Writes the same Rank as SetRank; the two differ only in which part is redrawn at once.
    /// </summary>
    public void SetBackGround(int rank, bool immediate = false)
    {
        Rank = rank;
        if (immediate)
            ReflectBackGround();
    }

    public void SetHeroineName(string name) => heroineName?.Value = name;

    /// <summary>
    /// The cover has a single mode, so selecting an icon replaces its disabled look, and passing
    /// false removes any cover, not just the selection.
    /// </summary>
    public void SetSelected(bool on) => SetCover(on ? SwitchMode.PatternA : SwitchMode.Default);

    public void SetDisable(bool on, string? reason = null)
    {
        SetCover(on ? SwitchMode.PatternB : SwitchMode.Default);
        // The text is visible only with a reason. Null and an empty string both hide it, whatever
        // the first argument is.
        centerText?.Node.ActiveSelf = !string.IsNullOrEmpty(reason);
        centerText?.Value = reason ?? "";
    }

    public void SetParameter(bool on, int number)
    {
        SetCover(on ? SwitchMode.PatternC : SwitchMode.Default);
        centerText?.Value = Plain(number);
    }

    public void SetCover(SwitchMode mode) => itemMode?.SetMode(mode);

    /// <summary>
    /// Without a switch, the mode is null and the result is false.
    /// </summary>
    public bool IsSelected() => itemMode?.Mode == SwitchMode.PatternA;

    public bool IsDisable() => itemMode?.Mode == SwitchMode.PatternB;

    /// <summary>
    /// The invariant culture keeps the digits the same in every language setting, without group
    /// separators: 12000 becomes "12000".
    /// </summary>
    protected static string Plain(int number) => number.ToString(CultureInfo.InvariantCulture);

    void SetEquipPosition(SwitchMode look, bool immediate) =>
        SetLeftBottom(ItemIconLeftBottom.EquipPotision, (int)look, immediate);

    void SetRightTop(ItemIconRightTop what, int value, bool immediate)
    {
        // The fields are written before drawing, because the Reflect method takes no arguments and
        // depends on this state.
        rightTop = what;
        rightTopValue = value;
        if (immediate)
            ReflectRightTop();
    }

    void SetRightBottom(ItemIconRightBottom what, int value, bool immediate)
    {
        rightBottom = what;
        rightBottomValue = value;
        if (immediate)
            ReflectRightBottom();
    }

    void SetLeft(ItemIconLeft what, int value, bool immediate)
    {
        left = what;
        leftValue = value;
        if (immediate)
            ReflectLeft();
    }

    void SetLeftBottom(ItemIconLeftBottom what, int value, bool immediate)
    {
        leftBottom = what;
        leftBottomValue = value;
        if (immediate)
            ReflectLeftBottom();
    }

    void SetBottom(ItemIconBottom what, string text, bool immediate)
    {
        bottom = what;
        bottomValue = text;
        if (immediate)
            ReflectBottom();
    }
}

/// <summary>
/// The value is 1 or 0 for Lock and the number of an eElementType for Attribute.
/// </summary>
public enum ItemIconRightTop { None, Lock, Attribute }

/// <summary>
/// The value is the count, the level or the lower end of the range.
/// </summary>
public enum ItemIconRightBottom { None, Quantity, Level, RangeQuantity }

/// <summary>
/// The value is 0 for Equipment, the character's id for EquipmentCharacter and the number of an
/// eWeaponType for WeaponType.
/// </summary>
public enum ItemIconLeft { None, Equipment, EquipmentCharacter, WeaponType }

/// <summary>
/// The value is the number of limit breaks or, for a position, the number of a SwitchMode.
/// </summary>
public enum ItemIconLeftBottom { None, LimitBreak, EquipPotision }

public enum ItemIconBottom { None, SkillName, Price, StatusParameter, SkillType }
