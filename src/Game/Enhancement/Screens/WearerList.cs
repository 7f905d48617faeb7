namespace Nerith.UI;

/// <summary>Shows which of the player's heroines can carry a type of weapon.</summary>
public sealed class WearerList : Component
{
    [Authored] readonly EquipmentHeroine equipmentHeroine = null!;
    [Authored] readonly Scenode equipmentHeroineEmpty = null!;

    readonly List<EquipmentHeroine> equipmentHeroineList = [];

    public void Show(eWeaponType type)
    {
        equipmentHeroineList.ForEach(static entry => entry.Node.DestroyNow());
        equipmentHeroineList.Clear();
        foreach (var row in MasterData.GetMHeroineAll().Where(row =>
            row.WeaponType == (int)type && LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(row.Id) is not null))
        {
            var entry = equipmentHeroine.Another();
            entry.Set(row);
            equipmentHeroineList.Add(entry);
        }
        equipmentHeroineEmpty.ActiveSelf = equipmentHeroineList.Count == 0;
    }
}
