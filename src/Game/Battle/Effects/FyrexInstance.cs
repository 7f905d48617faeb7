/*
 * Lets a skill's event place, turn and speed up the node's particle effect, then starts it,
 * reports whether it still plays and finally destroys the node.
 */
namespace Nerith.Battle;

/// <summary>Plays the particle effect on its node once, at the position that a skill's event names.</summary>
public sealed class FyrexInstance : VFXObjectBase
{
    ParticleEffect effect = null!;

    public void Init(Transform target, IEventContext? eventContext)
    {
        if (eventContext is null)
            return;
        // The path is looked up from the target first, then from this node; if neither finds it,
        // the target itself stays the anchor.
        if (!string.IsNullOrEmpty(eventContext.BindPath))
            target = (target.Node.Find(eventContext.BindPath) ?? Node.Find(eventContext.BindPath))?.Transform ?? target;
        if (eventContext.isConstraintPosition)
            Transform.Position = target.ToWorld(eventContext.offsetPosition);
        if (eventContext.isConstraintRotation)
            Transform.Rotation = target.Rotation * Angles.ToRotation(eventContext.offsetRotation);
        // Zero or less keeps the speed that the effect already has.
        if (eventContext.speed > 0)
            effect.Speed = eventContext.speed;
    }

    public override void SetVisibility(bool isVisible) { }

    protected override void OnCreate() => effect = Node.Get<ParticleEffect>()
        ?? throw new InvalidOperationException($"\"{Node.Name}\" is not a particle effect, so an event cannot name it.");

    protected override void OnInit(IVFXContext context) => effect.Play();

    protected override bool OnTick(IVFXContext context) => effect.IsPlaying;

    /// <summary>
    /// Removes the whole node with its particle effect, not just this component.
    /// </summary>
    protected override void OnStop() => Node.Destroy();
}
