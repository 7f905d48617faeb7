namespace Nerith.Figures;

/// <summary>
/// Put it on a thing in a figure's fist that her movement alone holds: the fingers stay closed around it, also while she waves.
/// <see cref="HeldThing"/> is for what an arm must hold in a way of its own.
/// </summary>
public sealed class GraspedThing : Component, IUpdate, ILateUpdate
{
    GraspingFingers? fingers;

    public void Update()
    {
        if (fingers is null && Node.Above<LiveFigure>() is { } figure)
            fingers = GraspingFingers.Around(Node, figure.Node);
    }

    public void LateUpdate() => fingers?.Update();

    protected override void OnDestroy() => fingers?.LetGo();
}
