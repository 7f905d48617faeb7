namespace Nerith.EventMacro;

/// <summary>Keeps its node upright, however the hand that carries it is turned.</summary>
public sealed class Plumb : Component, ILateUpdate
{
    public void LateUpdate() => Transform.Rotation = Quaternion.Identity;
}
