/*
 * Shows one unit and keeps it in InventoryData for later calls. SetItemInfo and SetFriendCharaInfo
 * store the unit and then call Show, whose SetExp(0) draws the present level and records where the
 * gauge stands. A later SetExp with more experience previews growth from that point, and
 * UpdateGrowExpInfo hands the resulting level to a status panel. Without a fitting unit,
 * SetInfoNullData drops the stored one and writes placeholders.
 */
using Nerith.Api.DataUserFriend;
using static System.FormattableString;

namespace Nerith.UI;

/// <summary>
/// Icon, names, element, level and experience of a unit. It also previews the level that more experience would bring.
/// Its template names the kind of unit that it shows; it stays empty for any other.
/// </summary>
public sealed class FormationCommonItemInfo : Component
{
    public enum ItemType { None = -1, Chara, SupportCard, Weapon }

    const float GrowSeconds = 1;

    [Authored] readonly ItemType type = ItemType.None;
    [Authored] readonly Text? mainName = null, subName = null, nextExpText = null;
    [Authored] readonly Text? currentLevelText = null, updateLevelText = null, maxLevelText = null;
    [Authored] readonly Scenode? updateLevelDirect = null, newIcon = null;
    [Authored] readonly AnimationSliderEx? expSlider = null;

    /// <summary>Its parent node is hidden for units without an element.</summary>
    [Authored] readonly UISwitch? elementSwitch = null;

    /// <summary>Whether the gauge moves to a new value instead of jumping there.</summary>
    [Authored] readonly bool isAnimation = false;

    [Authored] readonly Color defaultColor = GameDefine.DEFAULT_COLOR, highlightColor = PanelColors.Highlight;

    Action? pushAction;
    // The gauge for the experience that the unit has. Each animation starts here, since it runs through all levels gained.
    float ownExpGauge;
    /// <summary>
    /// The picture's place before any offset, taken on the first SetCardOffset, so that offsets of
    /// successive cards do not add up.
    /// </summary>
    Vector2? stillIconPosition;

    [Authored] public ItemIcon? Icon { get; }

    /// <summary>The unit that is shown; null while the panel is empty.</summary>
    public InventoryData? InventoryData { get; private set; }

    public void SetItemInfo(InventoryData? unit)
    {
        if (type == ItemType.None)
            return;
        // Set before Show runs, because SetExp(0) reads this property. A unit that IsNull reports
        // as empty is stored as null.
        InventoryData = (unit as IInventoryData).IsNull() ? null : unit;
        // The template's type and the unit's class must agree. A weapon given to a Chara panel
        // ends in the default case, as null does, and that also resets InventoryData.
        switch (type, InventoryData)
        {
            case (ItemType.Chara, CharacterData character):
                Icon?.SetItem(character);
                Show(character.Name, character.Heroine_ID, character.Attribute, character.GetTime);
                break;
            case (ItemType.SupportCard, CardData card):
                Icon?.SetItem(card);
                Icon?.DisableLimitBreak();
                Show(card.Card_Name, card.Heroine_ID, card.Attribute, card.GetTime);
                break;
            case (ItemType.Weapon, WeaponData weapon):
                Icon?.SetItem(weapon);
                Show(weapon.Name, heroineId: 0, element: null, weapon.GetTime);
                break;
            default:
                SetInfoNullData();
                break;
        }
    }

    public void SetFriendCharaInfo(FriendCharacter? lent)
    {
        if (lent is null)
        {
            SetInfoNullData();
            return;
        }
        var character = new CharacterData(lent.CharacterId, lent.CharacterLevel, lent.SkillLevel, lent.Rare);
        InventoryData = character;
        Icon?.SetItem(lent);
        Show(character.Name, character.Heroine_ID, character.Attribute, got: null);
        // Has to follow Show, whose SetExp(0) writes a level limited by the cap; this puts the
        // lent level in its place.
        SetLevelText(lent.CharacterLevel, lent.CharacterLevel);
    }

    /// <summary>Previews the unit with more experience.</summary>
    /// <returns>The level that it would have.</returns>
    public int SetExp(int addExp)
    {
        // Without a unit all of these are zero, so the level equals the cap, the division below is
        // skipped and the result is 0.
        var (before, cap, (reached, gathered, width)) = InventoryData switch
        {
            CharacterData unit => (unit.Level, unit.Max_Level, CharaMenuUtility.CalcCharaExp(unit, addExp)),
            CardData unit => (unit.Level, unit.Max_Level, CharaMenuUtility.CalcCardExp(unit, addExp)),
            WeaponData unit => (unit.Level, unit.Max_Level, CharaMenuUtility.CalcWeaponExp(unit, addExp)),
            _ => default
        };
        var after = Math.Min(reached, cap);
        var isMax = after == cap;
        // With 150 gathered of a width of 600, the gauge stands at 0.25 and the text reads "Next
        // 450". At the cap the gauge is full and width is not used.
        var fraction = isMax ? 1 : (float)gathered / width;
        SetLevelText(before, after);
        maxLevelText?.Value = Invariant($" {cap}");
        nextExpText?.Value = isMax ? "MAX" : Invariant($"Next {width - gathered:N0}");
        if (addExp != 0 && isAnimation)
        {
            // The number of levels gained goes along because the two fractions alone cannot tell
            // it: growth from 0.8 to 0.3 has to pass at least one level.
            expSlider?.SetUpdateValue(ownExpGauge, fraction, GrowSeconds, isPlus: true, after - before, isMax);
            expSlider?.StartAnimation();
        }
        else
            SetGauge(fraction);
        // Only the unit's own experience moves the starting point. Successive previews therefore
        // start from the same place, not from where the last one ended.
        if (addExp == 0)
            ownExpGauge = fraction;
        return after;
    }

    public void UpdateGrowExpInfo(int addExp, StatusInfo? statusInfo)
    {
        var level = SetExp(addExp);
        if (InventoryData is CardData card)
            statusInfo?.SetGrowStatus(card, level);
        else if (InventoryData is CharacterData character)
            statusInfo?.SetGrowStatus(character, level);
    }

    public void UpdateGrowExpInfo(int addExp, WeaponStatusInfo? statusInfo)
    {
        var level = SetExp(addExp);
        statusInfo?.SetGrowInfo(InventoryData as WeaponData, level);
    }

    /// <summary>Shows a character's level cap: the present one, or that after the next star.</summary>
    public void SetMaxLevel(bool isShowNextMaxLevel)
    {
        if (InventoryData is not CharacterData character)
            return;
        // For a character with Rare 3, true shows the cap at 4. SetExp later rewrites this text
        // with the present cap but leaves the colour, so only a call with false takes the
        // highlight away.
        maxLevelText?.Value = Invariant($" {character.GetMaxLevel(character.Rare + (isShowNextMaxLevel ? 1 : 0))}");
        maxLevelText?.Color = isShowNextMaxLevel ? highlightColor : defaultColor;
    }

    public void SetHoldAction(Action? action) => Icon?.LongClick = action is null ? null : _ => action();

    /// <summary>
    /// The click handler from OnCreate reads the field at each click, so a new action replaces the
    /// old one without another subscription, and null turns clicks off.
    /// </summary>
    public void SetPushAction(Action? action) => pushAction = action;

    public void SetSpecialRate(int rate) => Icon?.SetSpecialRate(rate, immediate: true);

    /// <summary>Only tests call this.</summary>
    public void SkipAnimation()
    {
        if (expSlider is { Progress: < 1 })
            expSlider.Skip();
    }

    /// <summary>Moves and scales a card's picture so that its face shows. Nothing calls it.</summary>
    public void SetCardOffset(int id)
    {
        if (type != ItemType.SupportCard || Icon?.Transform is not Quadnode picture)
            return;
        var offset = MasterData.GetMCardOffset(id);
        stillIconPosition ??= picture.AnchoredPosition;
        // A card without an offset row gets the remembered position and a scale of 100 / 100,
        // which undoes the previous card's offset. A scale of 120 becomes 1.2.
        picture.AnchoredPosition = stillIconPosition.Value + new Vector2(offset?.x ?? 0, offset?.y ?? 0);
        picture.LocalScale = new Vector3((offset?.scale ?? 100) / 100f);
    }

    protected override void OnCreate()
    {
        expSlider?.SetSE();
        Icon?.Button?.Clicked.Subscribe(_ => pushAction?.Invoke()).AddTo(this);
    }

    void Show(string name, int heroineId, eElementType? element, DateTime? got)
    {
        mainName?.Value = name;
        subName?.Value = MasterData.GetMHeroine(heroineId)?.Name ?? "";
        SetElement(element);
        SetExp(0);
        Icon?.DisableLevel();
        // Weapons have no element, and show their lock in that corner.
        if (element is not null)
            Icon?.DisableAttribute();
        // A missing or default time means that it is unknown when the unit was got, so it does not
        // count as new.
        newIcon?.ActiveSelf = got is { } time && time != default && TimeUtility.IsGetNew(time);
    }

    void SetInfoNullData()
    {
        InventoryData = null;
        Icon?.Clear();
        SetElement(null);
        // Equal levels hide the update text and its arrow node. It also writes "0" as the current
        // level, so the "-" below has to come afterwards.
        SetLevelText(0, 0);
        mainName?.Value = "";
        subName?.Value = "";
        currentLevelText?.Value = "-";
        maxLevelText?.Value = " -";
        nextExpText?.Value = "Next -";
        newIcon?.ActiveSelf = false;
        SetGauge(0);
    }

    void SetElement(eElementType? element)
    {
        // Null fails both comparisons and hides the parent node. The switch still gets a mode,
        // that of Normal.
        elementSwitch?.Node.Parent!.ActiveSelf = element is >= eElementType.Normal and < eElementType.MAX;
        elementSwitch?.SetMode(CharaMenuUtility.GetSwitchModeFromElemnt(element ?? eElementType.Normal));
    }

    void SetLevelText(int before, int after)
    {
        // From level 10 to 12, a template with both texts shows 10 and 12; one without the update
        // text shows 12 alone.
        currentLevelText?.Value = Invariant($"{(updateLevelText is null ? after : before)}");
        updateLevelText?.Value = Invariant($"{after}");
        updateLevelText?.Node.ActiveSelf = before != after;
        updateLevelDirect?.ActiveSelf = before != after;
    }

    void SetGauge(float fraction)
    {
        // A running animation is ended first, so that it cannot move the gauge away from the value
        // set here.
        expSlider?.EndAnimation();
        expSlider?.Value = fraction;
    }
}
