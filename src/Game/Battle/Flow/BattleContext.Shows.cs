using Tag = Nerith.Battle.VirtualScenode;

namespace Nerith.Battle;

public sealed partial class BattleContext
{
    /// <summary>The number of an enemy's skills, from the first on, that are everyday actions.</summary>
    const int EverydaySkills = 3;

    /// <summary>
    /// Whether normal attacks have their own camera shots in automatic play, as they always have in manual play.
    /// </summary>
    public bool FilmsAttacks { get; set; }

    /// <summary>The objects that play the parts of the present timeline.</summary>
    public IVirtualScenodeContainer VirtualScenode => field ??= new VirtualScenodeContainer(parts =>
    {
        parts.Set(Tag.Root, BattleCamera.Node.Parent);
        parts.Set(Tag.MainCamera, Camera.Node);
        parts.Set(Tag.CrossFader, Camera.Node);
        parts.Set(Tag.TargetRoot, TargetLocator);
        parts.Set(Tag.CameraEpicenter, BattleCamera.CollisionImpulse.Node);
        parts.Set(Tag.MapObjectRoot, BackGround);
    });

    /// <summary>
    /// The shows of skills that have not been destroyed yet. A show stays until the next one begins, because its last
    /// particles outlive it.
    /// </summary>
    public List<Scenode> SkillObject { get; } = [];

    /// <summary>
    /// Whether an action is an everyday one: it has no camera shots of its own, and the shot of both sides goes on.
    /// </summary>
    public bool IsEveryday(ICharacterStatus user, ICharacterSkill skill) => user.Team == Team.Enemy
        ? Array.IndexOf(user.Skills, skill) < EverydaySkills
        : IsAuto && !FilmsAttacks && skill.Data.Type == SkillType.Normal;

    /// <summary>Destroys all shows, also one that is still playing.</summary>
    public void ClearSkillObjects()
    {
        SkillObject.ForEach(static show => show.Alive()?.DestroyNow());
        SkillObject.Clear();
    }

    /// <summary>Destroys the shows that have ended.</summary>
    public void SweepSkillObjects()
    {
        foreach (var node in SkillObject.ToList())
            if (node.Alive()?.Get<SkillObject>() is not ({ IsPreparing: true } or { Director.State: DirectorState.Playing }))
            {
                SkillObject.Remove(node);
                node.Alive()?.DestroyNow();
            }
    }
}
