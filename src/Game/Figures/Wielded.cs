namespace Nerith.Figures;

/// <summary>
/// A weapon takes the form that its bearer fights with, and lies in her hands. She is whom its constraint follows: battles and
/// stories hand over a weapon by giving that a source.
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
