using Nerith.Battle.NodeFiles;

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

    /// <summary>A graph that chooses its commands, for whoever gives it one.</summary>
    SkillRootActorbase? SkillRootActorbase { get; }

    /// <summary>The next command of its graph; none without one.</summary>
    UseSkillInput? Input();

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
}
