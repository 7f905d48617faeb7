using Nerith.Battle.UI;
using Nerith.Effect;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>The plates beside a heroine at the start of a battle, which tell the effects of her passive skills.</summary>
public sealed class PassiveAnimation : Component
{
    const int MostPlates = 3;

    [Authored] readonly BodyFollower follower = null!;
    [Authored] readonly PassiveAnimationPlate animationPlate = null!;
    [Authored] readonly string effect = "";

    /// <summary>The slot of the heroine.</summary>
    [Authored] readonly int index = 0;

    /// <summary>Seconds from one plate to the next, and seconds for which all plates stay.</summary>
    [Authored] readonly float intervalSecond = 0.12f, animationTime = 1.14f;

    public bool IsFinished { get; private set; } = true;

    public IEnumerator<Wait> Play(BattleContext context, IReadOnlyCollection<IPassiveSkillData> skills)
    {
        if (context.Friends.ElementAtOrDefault(index) is not { Locator: var ally } character
            || character.Status.IsDead() || !skills.Any())
            yield break;
        IsFinished = false;
        var plates = new List<Scenode>();
        try
        {
            EffectManager.CreateInstance().Play(effect, ally.TRoot.Position, Quaternion.Identity, Vector3.One);
            SoundUtility.PlaySE(eSoundIDs.se_0027_btl_defence_up_sml);
            Node.ActiveSelf = true;
            follower.Follow(context.Camera, ally.TRoot, ally.TCursorLocator);
            foreach (var gain in PassiveGain.Of(skills).Take(MostPlates))
            {
                plates.Add(animationPlate.Node.Clone());
                plates[^1].Get<PassiveAnimationPlate>()!.Play(gain);
                yield return Wait.Seconds(intervalSecond);
            }
            yield return Wait.Seconds(animationTime);
        }
        finally
        {
            plates.ForEach(static plate => plate.Destroy());
            Node.Alive()?.ActiveSelf = false;
            IsFinished = true;
        }
    }
}

/// <summary>A plate with one effect of the passive skills, and its icon if there is one.</summary>
public sealed class PassiveAnimationPlate : Component
{
    [Authored] readonly BuffIcon buffIcon = null!;
    [Authored] readonly Text textName = null!;

    public void Play(PassiveGain gain)
    {
        textName.Value = gain.Text;
        buffIcon.Render(BuffIconKey.Create(gain.Effect), 0);
        Node.ActiveSelf = true;
    }
}

/// <summary>The combined gain of all passive skills with the same effect.</summary>
public readonly record struct PassiveGain(SkillPassiveEffectType Effect, string Text)
{
    /// <summary>The gains of some passive skills, the strongest first.</summary>
    public static IEnumerable<PassiveGain> Of(IEnumerable<IPassiveSkillData> skills) =>
        from skill in skills
        group skill by skill.EffectType into same
        orderby same.Sum(static skill => skill.EffectValue) descending
        select new PassiveGain(same.Key, Describe(same.Key, [.. same]));

    /// <summary>
    /// For a parameter that is raised from the start, the sum of all raises; for other effects, the name of the strongest skill.
    /// </summary>
    static string Describe(SkillPassiveEffectType effect, IReadOnlyCollection<IPassiveSkillData> skills)
    {
        var atOnce = skills.Where(static skill => skill.TriggerType is SkillPassiveTriggerType.Always or SkillPassiveTriggerType.Within)
            .Sum(static skill => skill.EffectValue);
        var parameter = effect.GetIconByPassiveEffectType()?.Status ?? eStatusType.None;
        return parameter != eStatusType.None && atOnce > 0
            ? $"{MasterData.GetStatusTypeName(parameter, japanese: false)} +{new Permillage(atOnce).Percentage}%"
            : skills.MaxBy(static skill => skill.EffectValue)!.Name;
    }
}
