using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>Brings the monsters of a wave through their gates, one after the other.</summary>
public sealed class MonsterGates : Component
{
    /// <summary>Seconds from the opening of a gate until its monster begins to appear.</summary>
    const float GateSeconds = 0.3f;

    /// <summary>Seconds until the first gate opens, and from one to the next.</summary>
    [Authored] readonly float start = 0.7f, interval = 0.14f;

    [Authored] readonly eSoundIDs sound = eSoundIDs.se_0604_ev_nokuto_appear;

    /// <param name="isHurried">Whether the gate opens at once.</param>
    public IEnumerator<Wait> Bring(BattleContext context, BattleCharacter enemy, int index, Func<bool> isHurried)
    {
        if (enemy.Locator.CharacterAnimator is not EnemyCharacterAnimator animator)
            yield break;
        animator.Withhold();
        var opening = Time.Now + start + interval * index;
        yield return Wait.Until(() => isHurried() || Time.Now >= opening);
        if (index == 0)
            SoundUtility.PlaySE(sound);
        context.Effects.Surround(enemy, "CMN_0410_Warp_Lv1");
        yield return Wait.Seconds(GateSeconds);
        yield return Wait.For(animator.Enter());
        context.Effects.Surround(enemy, "CMN_0410_WarpEnd_Lv1");
    }
}
