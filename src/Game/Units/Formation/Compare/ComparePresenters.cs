namespace Nerith.UI;

/// <summary>Shows the unit in a slot beside the one that the player has picked for it.</summary>
public abstract class ComparePresenter<TContext> : UIPresenter<TContext>
{
    [Authored] protected CompareSide Equip { get; } = null!;
    [Authored] protected CompareSide Select { get; } = null!;
}

public sealed class CharacterComparePresenter : ComparePresenter<CharacterComparePresenter.Context>
{
    public sealed record Context(CharacterData EquipCharacterData, CharacterData SelectCharacterData);

    protected override void OnAwake(Context data)
    {
        Equip.Set(data.EquipCharacterData);
        Select.Set(data.SelectCharacterData);
    }
}

public sealed class SupportComparePresenter : ComparePresenter<SupportComparePresenter.Context>
{
    public sealed record Context(CardData EquipCardData, CardData SelectCardData);

    protected override void OnAwake(Context data)
    {
        Equip.Set(data.EquipCardData);
        Select.Set(data.SelectCardData);
    }
}

public sealed class WeaponComparePresenter : ComparePresenter<WeaponComparePresenter.Context>
{
    public sealed record Context(WeaponData EquipWeaponData, WeaponData SelectWeaponData);

    protected override void OnAwake(Context data)
    {
        Equip.Set(data.EquipWeaponData);
        Select.Set(data.SelectWeaponData);
    }
}
