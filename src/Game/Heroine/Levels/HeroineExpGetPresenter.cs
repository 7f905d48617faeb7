/*
 * Animates one gain of experience, from the record in the argument to the one that LocalUser
 * holds, so the new record must be merged before this opens. The presenter hands the argument to
 * HeroineExpGetView, which prepares the slider and starts it only when the tween of the gained
 * amount completes. From then on the slider drives both texts: its notifications raise the level,
 * and Update derives the missing experience from its position.
 */
using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>A heroine's experience runs up, level by level.</summary>
public sealed class HeroineExpGetPresenter : AnimationPresenterBase<HeroineExpGetArgument>
{
    [Authored] readonly Celebrant celebrant = null!;
    [Authored] readonly HeroineExpGetView view = null!;

    protected override void OnAwake(HeroineExpGetArgument data)
    {
        base.OnAwake(data);
        celebrant.SetHeroine(data.HeroineInventory.HeroineId);
        view.OnAwake(data);
    }
}

/// <param name="HeroineInventory">The heroine's record before the gain. LocalUser has the new one already.</param>
public sealed record HeroineExpGetArgument(TUserHeroineInventory HeroineInventory, int GetExp);

public sealed class HeroineExpGetView : UIView, IUpdate
{
    const float ANIMATION_SECOND = 3;

    [Authored] readonly HeroineIcon heroine = null!;
    [Authored] readonly Text level = null!, nextLvExp = null!, getExp = null!;
    [Authored] readonly AnimationSliderEx expSlider = null!;
    [Authored] readonly TweenFirst plusExp = null!;

    int heroineLv;
    bool isAnimating;

    /// <summary>The experience from the shown level to the next; 0 at the highest.</summary>
    int BaseExp => heroineLv < HeroineLevelUtility.GetMaxHeroineLevel()
        ? MasterData.GetExp(heroineLv + 1, eExpType.Heroine) - MasterData.GetExp(heroineLv, eExpType.Heroine)
        : 0;

    public void OnAwake(HeroineExpGetArgument argument)
    {
        var before = argument.HeroineInventory;
        // The heroine must already be among LocalUser's records, because the result is used
        // without a null check.
        var after = LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(before.HeroineId)!;
        var isMax = after.Level >= HeroineLevelUtility.GetMaxHeroineLevel();
        heroine.SetHeroine(before.HeroineId);
        getExp.Value = $"+ {argument.GetExp:N0}";
        // Sets the starting point for the slider's notifications, which each add one level to
        // heroineLv, and for the span that ShowMissing multiplies.
        ShowLevel(before.Level);
        expSlider.SetSE();
        expSlider.SetUpdateValue(before.Exp, after.Exp, eExpType.Heroine, rare: 0, ANIMATION_SECOND, isMax)
            .Subscribe(_ => ShowLevel(heroineLv + 1), _ =>
            {
                isAnimating = false;
                ShowLevel(after.Level);
                // Taken from the records and not from the slider, so the final number is exact.
                // The highest level has no next one to look up and shows 0.
                nextLvExp.Value = $"{(isMax ? 0 : MasterData.GetExp(after.Level + 1, eExpType.Heroine) - after.Exp):N0}";
            }).AddTo(this);
        ShowMissing();
        plusExp.OnComplete = () =>
        {
            // Set before the start, so that a completion arriving during StartAnimation would
            // still have the last word.
            isAnimating = true;
            expSlider.StartAnimation();
        };
    }

    public void Update()
    {
        if (isAnimating)
            ShowMissing();
    }

    void ShowLevel(int shown)
    {
        heroineLv = shown;
        level.Value = $"{shown}";
    }

    /// <summary>
    /// With 200 between two levels and the slider at 0.25, this shows 150.
    /// </summary>
    void ShowMissing() => nextLvExp.Value = $"{(1 - expSlider.Value) * BaseExp:N0}";
}
