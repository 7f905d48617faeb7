namespace Nerith.EventMacro;

/// <summary>Keeps what hangs below it upright, however the hand that carries it is turned.</summary>
public sealed class Plumb : Component, ILateUpdate
{
    public void LateUpdate() => Transform.Rotation = Quaternion.Identity;
}
