namespace Nerith.Figures;

/// <summary>
/// Gives a weapon the shape for its bearer's style of fighting, and fits it to her hands. The weapon's constraint follows
/// a point of its bearer; battles and stories hand a weapon over by changing the source of that constraint.
/// </summary>
public sealed class Wielded : Component, ILateUpdate
{
    ParentConstraint constraint = null!;
    Transform? anchor;

    public void LateUpdate()
    {
        if (constraint.Sources is not [{ Target: { IsAlive: true } source }, ..] || source == anchor)
            return;
        anchor = source;
        if (source.Node.Above<LiveFigure>() is { } bearer)
            Node.FitTo(bearer.Animator.Node, bearer.Style);
    }

    protected override void OnCreate()
    {
        constraint = Node.Get<ParentConstraint>()!;
        foreach (var form in Node.AllBelow<MeshRenderer>().Skip(1).ToList())
            form.Node.ActiveSelf = false;
    }
}
