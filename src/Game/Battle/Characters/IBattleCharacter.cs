namespace Nerith.Battle;

/// <summary>The body of a unit on the stage.</summary>
public interface IBattleCharacter
{
    Scenode Node { get; }
    Transform Transform { get; }
    ICharacterStatus Status { get; }

    /// <summary>The skill that has been picked for its next action.</summary>
    ICharacterSkill? SelectedSkill { get; set; }

    ICharacterLocator Locator { get; }
    IVFXPlayground Playground { get; }
    CharacterCommon Common { get; }

    /// <summary>None when its kind of body has no such motion.</summary>
    IEnumerator<Wait>? PlayAnimation(CharacterAnimation motion);

    /// <param name="includeChild">Also the node of its animator, which shows move too.</param>
    void ResetPosition(bool includeChild);

    void ResetPositionAndRotation(bool includeChild);
    void ResetFacialAnimation();

    /// <summary>Shows or hides the body and its weapons.</summary>
    void SetRendererEnabled(bool isEnabled);

    /// <summary>Shows or hides the effects on it.</summary>
    void SetVisibility(bool isVisible);

    void SetUnscaledTimeEnabled(bool isEnabled);
}

public static class BattleCharacterExtensions
{
    /// <summary>Shows or hides the body with all that is on it.</summary>
    public static void Show(this IBattleCharacter character, bool isShown)
    {
        character.SetRendererEnabled(isShown);
        character.SetVisibility(isShown);
    }

    /// <summary>Gives a character, and all that is hers, the parts of the one who acts in a timeline.</summary>
    public static void SetProponent(this IVirtualScenodeContainer container, IBattleCharacter character)
    {
        var (locator, animator) = (character.Locator, character.Locator.CharacterAnimator);
        container.Set(VirtualScenode.ProponentTeamRoot, character.Node.Above<TeamLocator>()?.Node);
        container.Set(VirtualScenode.ProponentCharacterParent, character.Node);
        container.Set(VirtualScenode.ProponentCharacterRoot, character.Node.Parent);
        container.Set(VirtualScenode.ProponentCharacterHead, locator.THead?.Node);
        container.Set(VirtualScenode.ProponentCharacterRHand, locator.TRightHand?.Node);
        container.Set(VirtualScenode.ProponentCharacterLHand, locator.TLeftHand?.Node);
        container.Set(VirtualScenode.ProponentCharacterWeaponR, locator.WeaponR?.Node);
        container.Set(VirtualScenode.ProponentCharacterWeaponL, locator.WeaponL?.Node);
        container.Set(VirtualScenode.ProponentCharacterMainAnimator, animator.Animator?.Node);
        container.Set(VirtualScenode.ProponentCharacterWepAnimator, animator.EroAnimator?.Node);
    }
}
