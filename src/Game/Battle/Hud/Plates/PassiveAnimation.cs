using Nerith.Battle.UI;
using Nerith.Effect;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>At the start of a battle one ally lights up and names her passive skills, one after the other.</summary>
public sealed class PassiveAnimation : Component
{
    [Authored] readonly BodyFollower follower = null!;
    [Authored] readonly PassiveAnimationPlate animationPlate = null!;
    [Authored] readonly string effect = "";

    /// <summary>Her slot.</summary>
    [Authored] readonly int index = 0;

    [Authored] readonly float intervalSecond = 0.6f, animationTime = 3;

    public bool HasFinishedAnim { get; private set; } = true;

    public IEnumerator<Wait> Play(BattleContext context, IEnumerable<IPassiveSkillData> skills)
    {
        if (context.Friends.ElementAtOrDefault(index) is not { Locator: var ally } character || character.Status.IsDead())
            yield break;
        HasFinishedAnim = false;
        var plates = new List<Scenode>();
        try
        {
            EffectManager.CreateInstance().Play(effect, ally.TRoot.Position, Quaternion.Identity, Vector3.One);
            SoundUtility.PlaySE(eSoundIDs.se_0027_btl_defence_up_sml);
            Node.ActiveSelf = true;
            follower.Follow(context.Camera, ally.TRoot, ally.TCursorLocator);
            foreach (var skill in skills)
            {
                plates.Add(animationPlate.Node.Clone());
                plates[^1].Get<PassiveAnimationPlate>()!.Play(skill);
                yield return Wait.Seconds(intervalSecond);
            }
            yield return Wait.Seconds(animationTime);
        }
        finally
        {
            plates.ForEach(static plate => plate.Destroy());
            Node.Alive()?.ActiveSelf = false;
            HasFinishedAnim = true;
        }
    }
}

/// <summary>The name of one passive skill, with its picture if it has one.</summary>
public sealed class PassiveAnimationPlate : Component
{
    [Authored] readonly BuffIcon buffIcon = null!;
    [Authored] readonly Text textName = null!;

    public void Play(IPassiveSkillData skill)
    {
        textName.Value = skill.Name;
        buffIcon.Render(BuffIconKey.Create(skill.EffectType), 0);
        Node.ActiveSelf = true;
    }
}
