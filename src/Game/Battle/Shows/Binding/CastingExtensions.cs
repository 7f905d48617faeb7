using static Nerith.Battle.VirtualScenode;

namespace Nerith.Battle;

/// <summary>Assigns the characters of a battle to the parts of a timeline.</summary>
public static class CastingExtensions
{
    public static void SetProponent(this IVirtualScenodeContainer parts, IBattleCharacter character)
    {
        var body = character.Locator;
        var root = character.Node.Parent;
        parts.Set(ProponentTeamRoot, character.Node.Above<TeamLocator>()?.Node);
        parts.Set(ProponentCharacterParent, character.Node);
        parts.Set(ProponentCharacterRoot, root);
        parts.Set(ProponentCharacterHead, body.THead?.Node);
        parts.Set(ProponentCharacterRHand, body.TRightHand?.Node);
        parts.Set(ProponentCharacterLHand, body.TLeftHand?.Node);
        parts.Set(ProponentCharacterWeaponR, body.WeaponR?.Node);
        parts.Set(ProponentCharacterWeaponL, body.WeaponL?.Node);
        parts.Set(ProponentCharacterMainAnimator, body.CharacterAnimator.Animator?.Node);
        parts.Set(ProponentCharacterWepAnimator, body.CharacterAnimator.AltAnimator?.Node);
        parts.Set(ProponentCharacterParts, body.TParts?.Node);
        parts.Set(ProponentCharacterOldRoot, root?.FindBelow("Top_Null"));
    }

    /// <summary>
    /// Assigns the opponent. Its left weapon plays the right one and the reverse, as the proponent sees them.
    /// </summary>
    public static void SetOpponent(this IVirtualScenodeContainer parts, BattleCharacter character)
    {
        var body = character.Common;
        parts.Set(OpponentCharacterParent, character.Node);
        parts.Set(OpponentCharacterRoot, character.Node.Parent);
        parts.Set(OpponentCharacterWeaponL, body.WeaponR?.Node);
        parts.Set(OpponentCharacterWeaponR, body.WeaponL?.Node);
        parts.Set(OpponentCharacterMainAnimator, body.CharacterAnimator.Animator?.Node);
        parts.Set(OpponentCharacterWepAnimator, body.CharacterAnimator.AltAnimator?.Node);
    }

    public static void SetSides(this IVirtualScenodeContainer parts, TeamLocator own, TeamLocator other)
    {
        parts.Set(ProponentAllFix, own.Fix.Node);
        parts.Set(ProponentAllCenter, own.Center.Node);
        parts.Set(OpponentTeamRoot, other.Node);
        parts.Set(OpponentAllFix, other.Fix.Node);
        parts.Set(OpponentAllCenter, other.Center.Node);
    }
}
