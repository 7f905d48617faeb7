using Nerith.Battle.NodeFiles;

namespace Nerith.Battle;

/// <summary>The body of a unit on the stage.</summary>
public interface IBattleCharacter
{
    Scenode Node { get; }
    Transform Transform { get; }
    ICharacterStatus Status { get; }

    /// <summary>The skill that is selected for the unit's next action.</summary>
    ICharacterSkill? SelectedSkill { get; set; }

    ICharacterLocator Locator { get; }
    IVFXPlayground Playground { get; }
    CharacterCommon Common { get; }

    /// <summary>The graph that chooses the unit's commands, or null.</summary>
    SkillRootActorbase? SkillRootActorbase { get; }

    /// <summary>The next command of the unit's graph, or null.</summary>
    UseSkillInput? Input();

    /// <summary>Plays a motion. Null if this kind of body has no such motion.</summary>
    IEnumerator<Wait>? PlayAnimation(CharacterAnimation motion);

    /// <param name="includeChild">Whether the node of the animator, which skills move too, is also reset.</param>
    void ResetPosition(bool includeChild);

    void ResetPositionAndRotation(bool includeChild);
    void ResetFacialAnimation();

    /// <summary>Shows or hides the body and its weapons.</summary>
    void SetRendererEnabled(bool isEnabled);

    /// <summary>Shows or hides the effects on the body.</summary>
    void SetVisibility(bool isVisible);

    void SetUnscaledTimeEnabled(bool isEnabled);
}

/// <summary>What several parts of a battle do with one body or with a list of them.</summary>
public static class BattleCharacterExtensions
{
    /// <summary>Shows or hides the body with its weapons and effects.</summary>
    public static void Show(this IBattleCharacter character, bool isShown)
    {
        character.SetRendererEnabled(isShown);
        character.SetVisibility(isShown);
    }
}
