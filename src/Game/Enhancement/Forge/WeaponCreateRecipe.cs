namespace Nerith.UI;

/// <summary>What it takes to make a weapon: perhaps a lesser one, and up to three materials. It costs no gold.</summary>
public sealed class WeaponCreateRecipe(MWeapon row)
{
    public const int MAX_CONSUME_MATERIAL_NUM = 3;

    /// <summary>One thing that is used up, and how many of it the player has now.</summary>
    public readonly record struct Need(eRewardTypes Type, int Id, int Held, int Needed)
    {
        public bool IsLacking => Held < Needed;
    }

    public int WeaponID => row.Id;

    /// <summary>The kind of weapon of which one is used up; 0 for none.</summary>
    public int ConsumeWeaponID => row.ConsumeWeaponId;

    public eWeaponType WeaponCategory => (eWeaponType)row.WeaponType;

    public int Rarity => row.Rare;

    public string WeaponName => row.Name;

    /// <summary>The weapon as it will be, but for its options, which are drawn when it is made.</summary>
    public WeaponData Preview => new(row.Id, level: 1);

    public IReadOnlyList<ConsumeItemInfo> ConsumeItemInfoList { get; } =
        [.. row.Materials().Select(static material => new ConsumeItemInfo(material.Type, material.Id, material.Quantity))];

    /// <summary>The lesser weapon first, if there is one.</summary>
    public IEnumerable<Need> Needs
    {
        get
        {
            if (ConsumeWeaponID != 0)
                yield return new(eRewardTypes.Weeapon, ConsumeWeaponID, GetConsumeWeaponPossessions(), Needed: 1);
            foreach (var material in ConsumeItemInfoList)
                yield return new(material.consumeItemType, material.consumeItemID, material.GetPosessionItemValue,
                    material.consumeItemQuantity);
        }
    }

    /// <summary>Locked and carried weapons count here; the choice of the one to use up refuses them.</summary>
    public bool IsEnableCreate => !Needs.Any(static need => need.IsLacking);

    public int GetConsumeWeaponPossessions() =>
        LocalUser.Instance.GetTUserWeaponInventoryAll().Count(weapon => weapon.WeaponId == ConsumeWeaponID);
}

/// <summary>One material of a recipe.</summary>
public sealed record ConsumeItemInfo(eRewardTypes consumeItemType, int consumeItemID, int consumeItemQuantity)
{
    public int GetPosessionItemValue => LocalUser.Instance.GetTUserItemMaterialQuantity(consumeItemID);
}
