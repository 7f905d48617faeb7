namespace Nerith.UI;

/// <summary>What it takes to make a weapon: perhaps a lesser one, and up to three materials.</summary>
public sealed class WeaponCreateRecipe(MWeapon row)
{
    public int WeaponID => row.Id;

    /// <summary>The kind of weapon of which one is used up; 0 for none.</summary>
    public int ConsumeWeaponID => row.ConsumeWeaponId;

    public IReadOnlyList<ConsumeItemInfo> ConsumeItemInfoList { get; } =
    [
        .. new ConsumeItemInfo[]
        {
            new((eRewardTypes)row.ConsumeType1, row.ConsumeValue1, row.ConsumeQuantity1),
            new((eRewardTypes)row.ConsumeType2, row.ConsumeValue2, row.ConsumeQuantity2),
            new((eRewardTypes)row.ConsumeType3, row.ConsumeValue3, row.ConsumeQuantity3)
        }.Where(static material => material.consumeItemType != 0 && Enum.IsDefined(material.consumeItemType))
    ];

    public int GetConsumeWeaponPossessions() =>
        LocalUser.Instance.GetTUserWeaponInventoryAll().Count(weapon => weapon.WeaponId == ConsumeWeaponID);
}

/// <summary>One material of a recipe.</summary>
public sealed record ConsumeItemInfo(eRewardTypes consumeItemType, int consumeItemID, int consumeItemQuantity)
{
    public int GetPosessionItemValue => LocalUser.Instance.GetTUserItemMaterialQuantity(consumeItemID);
}
