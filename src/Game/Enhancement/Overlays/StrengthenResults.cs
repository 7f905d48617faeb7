namespace Nerith.UI;

/// <summary>A unit as it was, and the experience that it has gained since.</summary>
public sealed record Grown<TUnit>(TUnit BeforeData, int GetExp);

/// <summary>What came of an enhancement. If it concerns a heroine, she stands beside it and is glad.</summary>
public abstract class StrengthenResultPresenter<T> : UIPresenter<T>
{
    [Authored] readonly LivePortrait? heroine = null;

    [Authored] protected FormationCommonItemInfo LevelInfo { get; } = null!;

    protected void Show(InventoryData unit)
    {
        LevelInfo.SetItemInfo(unit);
        LevelInfo.SetHoldAction(null);
        var characterId = unit is CardData card
            ? HeroineUtility.GetDefaultHeroineCharacter(card.Heroine_ID)?.Id
            : (unit as CharacterData)?.Character_ID;
        if (characterId is { } id)
            heroine?.Show(id, "cheer");
    }
}

public sealed class StrengthenCharaResultPresenter : StrengthenResultPresenter<Grown<CharacterData>>
{
    [Authored] readonly StrengthenResultStatusInfo afterStatusInfo = null!;

    protected override void OnAwake(Grown<CharacterData> data)
    {
        Show(data.BeforeData);
        var level = LevelInfo.SetExp(data.GetExp);
        afterStatusInfo.SetGrowStatus(data.BeforeData, level);
    }
}

public sealed class StrengthenLimitBreakResultPresenter : StrengthenResultPresenter<CharacterData>
{
    [Authored] readonly CharacterPassiveInfo passiveInfo = null!;
    [Authored] readonly PassiveSlot newPassive = null!;

    protected override void OnAwake(CharacterData character)
    {
        Show(character);
        passiveInfo.SetInfo(character);
        newPassive.Show(character.GetPassive(character.Rare - 1));
    }
}

public sealed class StrengthenCardResultPresenter : StrengthenResultPresenter<Grown<CardData>>
{
    [Authored] readonly StrengthenResultStatusInfo afterStatusInfo = null!;
    [Authored] readonly StatusInfo supportEffects = null!;

    protected override void OnAwake(Grown<CardData> data)
    {
        Show(data.BeforeData);
        var level = LevelInfo.SetExp(data.GetExp);
        afterStatusInfo.SetGrowStatus(data.BeforeData, level);
        supportEffects.SetGrowSupportEffect(data.BeforeData, level);
    }
}

public sealed class StrengthenAbilityResultPresenter : StrengthenResultPresenter<Grown<CardData>>
{
    [Authored] readonly SkillStrengthenInfo skillInfo = null!;

    protected override void OnAwake(Grown<CardData> data)
    {
        Show(data.BeforeData);
        skillInfo.Init(data.BeforeData.Ability, data.GetExp);
    }
}

public sealed class StrengthenWeaponResultPresenter : StrengthenResultPresenter<StrengthenWeaponResultPresenter.Context>
{
    /// <summary>The server draws which options grow, so the new weapon is given, too.</summary>
    public sealed record Context(WeaponData BeforeData, WeaponData AfterData, int GetExp);

    [Authored] readonly WeaponStatusInfo statusInfo = null!;
    [Authored] readonly ItemIcon picture = null!;

    protected override void OnAwake(Context data)
    {
        var (before, after, exp) = data;
        Show(before);
        LevelInfo.Icon!.DisableLockMark();
        picture.ShowAlone(ItemIconType.Weapon, after.Weapon_ID);
        statusInfo.Set(after);
        statusInfo.ShowMainGrow(before, LevelInfo.SetExp(exp));
        for (var index = 0; index < GameDefine.OPTION_MAX && after.OptionStatus[index].Status is not null; index++)
        {
            if (before.IsLockedOption(index) && !after.IsLockedOption(index))
                statusInfo.ShowOptionOpen(index);
            if (before.OptionStatus[index].Rank < after.OptionStatus[index].Rank)
                statusInfo.ShowOptioGrow(index);
        }
    }
}
