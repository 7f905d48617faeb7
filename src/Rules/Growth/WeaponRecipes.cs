namespace Nerith.Rules;

/// <summary>What weapons are made of, and what they sell for.</summary>
public static class WeaponRecipes
{
    public const int MostSoldAtOnce = 40;

    /// <summary>Whether the weapon can be made. That holds for those of the weapon book.</summary>
    public static bool HasRecipe(this MWeapon row) => row.BookId >= 1;

    /// <summary>The materials of a weapon, up to three. Its row may also name a lesser weapon.</summary>
    public static IEnumerable<(eRewardTypes Type, int Id, int Quantity)> Materials(this MWeapon row) =>
        new (eRewardTypes Type, int, int)[]
        {
            ((eRewardTypes)row.ConsumeType1, row.ConsumeValue1, row.ConsumeQuantity1),
            ((eRewardTypes)row.ConsumeType2, row.ConsumeValue2, row.ConsumeQuantity2),
            ((eRewardTypes)row.ConsumeType3, row.ConsumeValue3, row.ConsumeQuantity3)
        }.Where(static material => IsMaterial(material.Type));

    public static bool IsMaterial(eRewardTypes type) => type != eRewardTypes.None && Enum.IsDefined(type);

    public static int SalePrice(this MasterTables master, IEnumerable<int> weaponIds) =>
        weaponIds.Sum(id => master.Get<MWeapon>(id).SellPrice);
}
