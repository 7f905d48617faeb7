/*
 * Presents a weapon or a character's outfit through one set of properties. Each constructor copies
 * the values of an inventory record, but only the one for weapons looks up a master row, from
 * which the name, price and status texts come. For armour the row stays null, so the name is empty
 * and the price 0. Only the lock can change after construction.
 */
using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>
/// A weapon or a character's outfit as a plain piece of equipment, with its texts. It has neither sub status nor
/// options.
/// </summary>
public sealed class EquipData
{
    /// <summary>
    /// The set effect of every weapon that has a master row.
    /// </summary>
    const int OnlySetEffect = 1;

    public enum EquipType { Weapon, Armor }

    readonly MWeapon? row;

    public EquipData(TUserWeaponInventory? weapon)
    {
        // Null is treated as an empty record, so the properties can still be read.
        weapon ??= new();
        row = MasterData.GetMWeapon(weapon.WeaponId);
        (Type, InventoryId, Id) = (EquipType.Weapon, weapon.Id, weapon.WeaponId);
        Rare = row?.Rare ?? 0;
        (Level, Exp) = (weapon.Level, weapon.Exp);
        EquipCharaId = 1;
        IsLock = weapon.IsLock == 1;
    }

    /// <summary>
    /// Level, Exp and EquipCharaId stay 0 and IsLock false for armour.
    /// </summary>
    public EquipData(TUserCharacterInventory? character)
    {
        character ??= new();
        (Type, InventoryId, Id, Rare) = (EquipType.Armor, character.Id, character.CharacterId, character.Rare);
    }

    public EquipType Type { get; }
    public int Id { get; }
    public int InventoryId { get; }
    public int Rare { get; }
    public int Level { get; }
    public int Exp { get; }
    public int EquipCharaId { get; }
    public bool IsLock { get; private set; }

    public string Name => row?.Name ?? "";
    public string Description => row?.Description ?? "";
    public int CategoryId => row?.WeaponType ?? 0;
    /// <summary>
    /// The kind's number as text; without a row it is empty rather than 0.
    /// </summary>
    public string Category => row is null ? "" : $"{CategoryId}";
    public int SellPrace => row?.SellPrice ?? 0;
    public int SetEffectId => row is null ? 0 : OnlySetEffect;

    public string SetEffect => MasterData.GetMWeaponSetEffect(SetEffectId) is { } effect
        ? StatusName(effect.Type) + ValueText(effect.EffectValue, effect.EffectValueType) : "";

    public string MainStatus => MainStatusRow is { } status ? StatusName(status.Type) : "";

    public string MainStatusValue => ValueText(0, MainStatusRow?.ValueType ?? 0);

    public string IconPath =>
        Type == EquipType.Weapon ? AssetPath.ToWeaponIconTexturePath(Id) : AssetPath.ToArmorIconTexturePath(Id);

    MWeaponMainStatus? MainStatusRow => MasterData.Tables.Find<MWeaponMainStatus>(row?.WeaponMainStatusId1 ?? 0);

    /// <summary>Locks the weapon in the player's record on this device; the server is not told.</summary>
    public void SetLockState(bool isLock)
    {
        IsLock = isLock;
        // For armour only this object changes. A weapon is found by its inventory id, since
        // several can share one weapon id.
        if (Type == EquipType.Weapon)
            LocalUser.Instance.LockTUserWeapon(InventoryId, isLock ? 1 : 0);
    }

    static string StatusName(int type) => MasterData.GetStatusTypeName((eStatusType)type, japanese: true);

    /// <summary>
    /// Turns 15 into 15% for a rate and +15 for a flat value; other types give an empty text.
    /// </summary>
    static string ValueText(int value, int valueType) =>
        valueType switch { IWeaponStatus.Rate => $"{value}%", IWeaponStatus.Flat => $"+{value}", _ => "" };
}
