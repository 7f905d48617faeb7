/*
 * Keeps the player's weapons and the materials for them in two inventories. Weapons are looked up
 * by record id, since two copies of one weapon share a WeaponId, while materials are looked up by
 * master id. Records that arrive go through Put, but the lock and the spending of materials change
 * the held object in place.
 */
using Nerith.Api.DataUserInventory;

namespace Nerith.General;

// Weapons and their materials.
public sealed partial class LocalUser
{
    readonly Inventory<TUserWeaponInventory> weapons = new(static weapon => weapon.Id, static weapon => weapon.WeaponId);
    readonly Inventory<TUserWeaponMaterialInventory> weaponMaterials =
        new(static material => material.Id, static material => material.WeaponMaterialId);

    public Inventory<TUserWeaponInventory> GetTUserWeaponInventoryAll() => weapons;
    public TUserWeaponInventory? GetTUserWeaponInventory(int id) => weapons.Find(id);
    public void AddTUserWeapon(TUserWeaponInventory weapon) => weapons.Add(weapon);
    public void UpdateTUserWeaponInventory(TUserWeaponInventory weapon) => weapons.Put(weapon);
    public void UpdateTUserWeaponInventory(IEnumerable<TUserWeaponInventory> changed) => weapons.Put(changed);
    public void DeleteTUserWeapon(params IEnumerable<int> ids) => Drop(weapons, ids);

    /// <summary>Changes a weapon that is held; another one is not added.</summary>
    public void ReplaceTUserWeapon(TUserWeaponInventory weapon)
    {
        // The check is needed because Put appends a record whose id it does not find.
        if (weapons.Find(weapon.Id) is not null)
            weapons.Put(weapon);
    }

    public void LockTUserWeapon(int id, int isLock)
    {
        // IsLock is not a key, so the lookup indexes stay right without a Put; the collection sees
        // no replacement either.
        if (weapons.Find(id) is { } weapon)
            weapon.IsLock = isLock;
    }

    public TUserWeaponMaterialInventory? GetTUserWeaponMaterialInventoryByMaterialId(int materialId) =>
        weaponMaterials.Of(materialId);
    public void UpdateTUserWeaponMaterialInventory(TUserWeaponMaterialInventory material) =>
        weaponMaterials.Put(material);
    public void UpdateTUserWeaponMaterialInventory(IEnumerable<TUserWeaponMaterialInventory> changed) =>
        weaponMaterials.Put(changed);

    public void SubTUserWeaponMaterialInventoryByMaterialId(int materialId, int amount)
    {
        // With 10 held, an amount of 4 leaves 6. A material without a record is passed over.
        if (weaponMaterials.Of(materialId) is { } material)
            material.Quantity -= amount;
    }
}
