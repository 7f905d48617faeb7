using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>Celebrates a new level, which counts up from the old one.</summary>
public class StrengthenAnimPresenter : AnimationPresenterBase<StrengthenAnimPresenter.Context>
{
    public sealed record Context(InventoryData Unit, int BeforeLevel, int AfterLevel);

    /// <summary>
    /// Seconds of the numbers' animation: until they begin to count, for the counting, and for the pop at its end.
    /// </summary>
    const float CountDelay = 1, CountSeconds = 0.7f, PopSeconds = 0.35f;

    const float PopScale = 1.6f;

    [Authored] readonly Celebrant celebrant = null!;
    [Authored] readonly Text beforeLevel = null!, afterLevel = null!;

    [Authored] protected ItemIcon Icon { get; } = null!;

    protected override void OnAwake(Context data)
    {
        base.OnAwake(data);
        if (data.Unit is CharacterData character)
            celebrant.SetCharacter(character.Character_ID);
        else if (data.Unit is CardData card)
            celebrant.SetHeroine(card.Heroine_ID);
        else if (data.Unit is WeaponData weapon)
            celebrant.SetBearer(weapon.WeaponType);
        ShowSubject(data);
        Icon.DisableLevel();
        Icon.LongClick = null;
        beforeLevel.Value = afterLevel.Value = $"{data.BeforeLevel}";
        SoundUtility.PlaySE(eSoundIDs.se_0294_sys_reinforce01);
        Run(CountUp(data));
    }

    protected virtual void ShowSubject(Context data) => Icon.ShowUnit(data.Unit);

    /// <summary>The count has reached the new level.</summary>
    protected virtual void Arrive(Context data) { }

    IEnumerator<Wait> CountUp(Context data)
    {
        yield return Wait.Seconds(CountDelay);
        yield return Wait.For(
            Tween.Value(data.BeforeLevel, data.AfterLevel, CountSeconds, level => afterLevel.Value = $"{level:0}").For(this));
        SoundUtility.PlaySE(eSoundIDs.se_0331_sys_levelup02);
        afterLevel.Transform.LocalScale = new(PopScale);
        afterLevel.Transform.ScaleTo(1, PopSeconds).Ease(Ease.BackOut);
        Arrive(data);
    }
}

public sealed class StrengthenAbilityAnimPresenter : StrengthenAnimPresenter
{
    protected override void ShowSubject(Context data) => Icon.SetItem(((CardData)data.Unit).Ability);
}

/// <summary>Celebrates a limit break, for which stars take the place of levels.</summary>
public sealed class StrengthenLimitBreakAnimPresenter : StrengthenAnimPresenter
{
    [Authored] readonly CharaStarManager stars = null!;

    protected override void ShowSubject(Context data)
    {
        base.ShowSubject(data);
        stars.SetRarityAndGlowStar(data.BeforeLevel);
    }

    protected override void Arrive(Context data) => stars.SetRarity(data.AfterLevel);
}
