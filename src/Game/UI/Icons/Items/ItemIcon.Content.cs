/*
 * Turns records of many kinds into the content of one icon. The public overloads resolve a
 * player's record, a friend's record, a reward or a bare id to a master data row and pass it to a
 * private setter for its kind. Each of those works in the same order: check the row, call Begin,
 * which resets texts and corners, set the marks without drawing them, and finally call ReflectUI
 * with the id. Marks set before Begin would be lost, and marks set after ReflectUI have to be
 * drawn at once.
 */
using System.Diagnostics.CodeAnalysis;
using Nerith.Api.DataReward;
using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>Shows the content of each kind of record. Null clears the icon.</summary>
public partial class ItemIcon
{
    /// <summary>Shows the thing with this id, of the icon's present kind: that of its template, unless it was set.</summary>
    public virtual void SetItem(int itemID)
    {
        // Kinds with their own table go through the row and so get name, level and marks. Armor
        // and PassiveSkill match no branch and leave the icon as it is. Other kinds get only their
        // id, with empty texts and rank 0.
        if (type == ItemIconType.Item)
            SetItem(MasterData.GetMItem(itemID));
        else if (type == ItemIconType.Memoribilia)
            SetItem(MasterData.GetMHeroineMemorabilia(itemID));
        else if (type == ItemIconType.Weapon)
            SetItem(MasterData.GetMWeapon(itemID));
        else if (IsCardIcon())
            SetItem(MasterData.GetMCard(itemID));
        else if (ShowsCharacterRow(type))
            SetItem(MasterData.GetMCharacter(itemID));
        else if (type is not (ItemIconType.Armor or ItemIconType.PassiveSkill))
            SetPlain(type, itemID, "", "", 0);
    }

    /// <summary>Shows the thing with this id, of a kind that the icon keeps.</summary>
    public void SetItem(ItemIconType kind, int id)
    {
        // The kind has to be set first, because the overload with only an id picks the table by
        // it.
        SetItemType(kind);
        SetItem(id);
    }

    public void SetItem(eRewardTypes kind, int id) => SetItem(ConvertItemIconType(kind), id);

    public void SetItem(Reward? reward)
    {
        if (!ArgumentCheck(reward))
            return;
        SetItem((eRewardTypes)reward.RewardType, reward.RewardId);
        // Comes after SetItem, which resets the corners. It draws at once, since the content has
        // already been reflected by then.
        SetQuantity(reward.Quantity, true);
    }

    public void SetItem(CharacterData? data)
    {
        // An owned character is looked up in the player's inventory, which supplies the real level
        // and rarity. Otherwise the master row is shown at level 1 with its basic rarity. Null
        // data takes the second way and ends as a null row, which clears the icon.
        if (data is { IsInventory: true })
            SetItem(LocalUser.Instance.GetTUserCharacterInventory(data.InventoryID));
        else
            SetItem(data?.MCharacter);
    }

    /// <summary>
    /// A null record turns into character id 0 with level 0 and rarity 0, so the icon is cleared if
    /// master data has no such row.
    /// </summary>
    public void SetItem(TUserCharacterInventory? owned) => SetCharacter(owned?.CharacterId, owned?.Level, owned?.Rare);

    public void SetItem(Api.DataUserFriend.FriendCharacter? friend) =>
        SetCharacter(friend?.CharacterId, friend?.CharacterLevel, friend?.Rare);

    public void SetItem(Api.DataFriendCharacter.FriendCharacter? friend) =>
        SetCharacter(friend?.CharacterId, friend?.CharacterLevel, friend?.Rare);

    public void SetItem(MCharacter? row) => SetCharacter(row, 1, row?.Rare ?? 0);

    public void SetItem(CardData? data)
    {
        // Owned cards show their own level and limit breaks; others show the master row at level 1
        // with 0 limit breaks.
        if (data is { IsInventory: true })
            SetItem(LocalUser.Instance.GetTUserCardInventory(data.InventoryID));
        else
            SetItem(data?.MCard);
    }

    public void SetItem(TUserCardInventory? owned)
    {
        if (ArgumentCheck(owned))
            SetCard(MasterData.GetMCard(owned.CardId), owned.Level, owned.LimitBreakTimes);
    }

    public void SetItem(MCard? row) => SetCard(row, 1, 0);

    public void SetItem(WeaponData? data)
    {
        if (data is { IsInventory: true })
            SetItem(LocalUser.Instance.GetTUserWeaponInventory(data.InventoryID));
        else
            SetItem(data?.MWeapon);
    }

    public void SetItem(TUserWeaponInventory? owned)
    {
        if (ArgumentCheck(owned))
            SetWeapon(MasterData.GetMWeapon(owned.WeaponId), owned.Level, owned.IsLock == 1);
    }

    public void SetItem(MWeapon? row) => SetWeapon(row, 1, false);

    public void SetItem(ItemData? data) =>
        SetItem(data is null ? null : LocalUser.Instance.GetTUserItemInventory(data.InventoryID));

    public virtual void SetItem(TUserItemInventory? owned)
    {
        if (ArgumentCheck(owned))
            SetStack(MasterData.GetMItem(owned.ItemId), owned.Quantity);
    }

    public virtual void SetItem(MItem? row) => SetStack(row, 1);

    public void SetItem(MHeroineMemorabilia? row)
    {
        // The rank is 2 for rare memorabilia and 1 for others, never 0, because rank 0 would take
        // away the frame.
        if (ArgumentCheck(row))
            SetPlain(ItemIconType.Memoribilia, row.Id, row.Name, row.Description, GameDefine.IsRareMemorabilia(row) ? 2 : 1);
    }

    /// <summary>
    /// The fallback level 1 only fills the argument: without skill data the row is null too, and
    /// the icon is cleared.
    /// </summary>
    public void SetItem(SkillData? skill) => SetItem(skill?.MSkill, skill?.Lv ?? 1);

    public void SetItem(MSkill? row, int level = 1)
    {
        if (!ArgumentCheck(row))
            return;
        Begin(ItemIconType.Skill, row.Name, row.Description, 0);
        SetLevel(level);
        ReflectUI(row.Id);
    }

    /// <summary>Checks a record. If it is null, the icon is cleared and the result is false.</summary>
    public bool ArgumentCheck<T>([NotNullWhen(true)] T? record) where T : class
    {
        if (record is null)
            Clear();
        return record is not null;
    }

    /// <summary>Updates name and description. False for kinds that have none.</summary>
    public bool SetItemData()
    {
        (var found, Name, Description) = GetNameAndDescription(type, ItemID);
        // Both texts have been replaced by now even if the result is false; they are then empty.
        return found;
    }

    /// <summary>
    /// Distinguishes a kind that is known but has no texts from an unknown one. Character kinds and
    /// CharacterFragment give true with empty strings, while a kind without a case gives false. A
    /// null text from master data also becomes an empty string, so callers need no null checks.
    /// </summary>
    public static (bool Found, string Name, string Description) GetNameAndDescription(ItemIconType kind, int id)
    {
        (string? Name, string? Description)? texts = kind switch
        {
            ItemIconType.Item => GetItemNameAndDescription(eRewardTypes.Item, id),
            ItemIconType.Weapon => GetItemNameAndDescription(eRewardTypes.Weeapon, id),
            ItemIconType.Armor => GetItemNameAndDescription(eRewardTypes.Character, id),
            ItemIconType.Card or ItemIconType.CardSmall => GetItemNameAndDescription(eRewardTypes.Card, id),
            ItemIconType.ExchangePoint => GetItemNameAndDescription(eRewardTypes.ExchangePoint, id),
            ItemIconType.Money => GetItemNameAndDescription(eRewardTypes.Money, id),
            ItemIconType.Crystal => GetItemNameAndDescription(eRewardTypes.Crystal, id),
            ItemIconType.GachaTicket => GetItemNameAndDescription(eRewardTypes.GachaTicket, id),
            ItemIconType.PassiveSkill or ItemIconType.SkillCategory or ItemIconType.SkillAttribute =>
                GetItemNameAndDescription(eRewardTypes.PassiveSkill, id),
            ItemIconType.Memoribilia => (MasterData.GetMemorabiliaName(id), MasterData.GetMemorabiliaDescription(id)),
            ItemIconType.Title => (MasterData.GetMTitle(id)?.Name, MasterData.GetMTitle(id)?.Description),
            ItemIconType.Scenario => (Word.CHARACTER_SCENARIO, MasterData.GetRewardName(eRewardTypes.Scenario, id)),
            _ when IsCharaIcon(kind) || kind == ItemIconType.CharacterFragment => ("", ""),
            _ => null
        };
        return (texts is not null, texts?.Name ?? "", texts?.Description ?? "");
    }

    static (string?, string?) GetItemNameAndDescription(eRewardTypes rewardType, int id) =>
        (MasterData.GetRewardName(rewardType, id), MasterData.GetRewardDescription(rewardType, id));

    void SetCharacter(int? characterId, int? level, int? rare) =>
        SetCharacter(MasterData.GetMCharacter(characterId ?? 0), level ?? 0, rare ?? 0);

    void SetCharacter(MCharacter? row, int level, int rare)
    {
        if (!ArgumentCheck(row))
            return;
        // The rarity comes from the caller and not from the row, because a player's or friend's
        // character can have another one than its master row.
        Begin(ItemIconType.Character, row.Name, row.Description, rare);
        SetLevel(level);
        // The element is that of the character's skill. Characters set both attribute flags, cards
        // neither.
        SetElementOf(row.SkillId, withFrames: true);
        ReflectUI(row.Id);
    }

    void SetCard(MCard? row, int level, int limitBreaks)
    {
        if (!ArgumentCheck(row))
            return;
        Begin(ItemIconType.Card, row.Name, "", row.Rare);
        SetLevel(level);
        SetLimitBreak(limitBreaks);
        SetElementOf(row.AbilityId, withFrames: false);
        ReflectUI(row.Id);
    }

    void SetWeapon(MWeapon? row, int level, bool locked)
    {
        if (!ArgumentCheck(row))
            return;
        Begin(ItemIconType.Weapon, row.Name, row.Description, row.Rare);
        SetLevel(level);
        // An unlocked weapon also occupies the top right corner, as Lock with value 0, so
        // IsDefaultRightTop is false for weapons.
        SetLockMark(locked);
        ReflectUI(row.Id);
    }

    void SetStack(MItem? row, int count)
    {
        if (!ArgumentCheck(row))
            return;
        Begin(ItemIconType.Item, row.Name, Description, 0);
        SetQuantity(count);
        var element = MasterData.GetItemElement(row);
        // Items of the normal element get no mark, and the top right corner stays free.
        if (element != eElementType.Normal)
            SetAttribute(element, false, false);
        ReflectUI(row.Id);
    }

    void SetPlain(ItemIconType kind, int id, string name, string description, int rank)
    {
        Begin(kind, name, description, rank);
        ReflectUI(id);
    }

    void SetElementOf(int skillId, bool withFrames)
    {
        // Without a matching skill row, nothing is set and the corner remains as Begin left it.
        if (MasterData.GetMSkill(skillId) is { } skill)
            SetAttribute((eElementType)skill.Attribute, withFrames, withFrames);
    }

    /// <summary>
    /// Begins a new content. The kind is only changed if none was chosen, because a character can also be shown as a
    /// face or in full.
    /// </summary>
    void Begin(ItemIconType kind, string name, string description, int rank)
    {
        if (IsDefaultType())
            type = kind;
        // Runs for each new content, so that marks of the previous one, such as a lock, do not
        // stay on a reused icon.
        SetInitCommon(name, description, rank);
    }
}
