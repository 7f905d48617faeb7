using Tag = Nerith.Battle.VirtualScenode;

namespace Nerith.Battle;

public sealed partial class BattleContext
{
    /// <summary>So many of an enemy's skills are everyday ones.</summary>
    const int EverydaySkills = 3;

    /// <summary>Whether the plain attacks of automatic play have shots of their own, as they have in manual play.</summary>
    public bool FilmsAttacks { get; set; }

    /// <summary>Who plays the parts of the timeline that is shown now.</summary>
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
    /// The shows that have not been cleared away. One that is over stays until the next, while its last sparks die.
    /// </summary>
    public List<Scenode> SkillObject { get; } = [];

    /// <summary>Whether the camera that films both sides goes on during an action, which then has no shots of its own.</summary>
    public bool IsEveryday(ICharacterStatus user, ICharacterSkill skill) => user.Team == Team.Enemy
        ? Array.IndexOf(user.Skills, skill) < EverydaySkills
        : IsAuto && !FilmsAttacks && skill.Data.Type == SkillType.Normal;

    /// <summary>Also breaks off the one that plays.</summary>
    public void ClearSkillObjects()
    {
        SkillObject.ForEach(static show => show.Alive()?.DestroyNow());
        SkillObject.Clear();
    }

    /// <summary>Clears away the shows that are over.</summary>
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
