namespace Nerith.UI.Pairs;

/// <summary>Shows one of two objects normally, and the other while its element is scaled because it is pressed.</summary>
public sealed class UISwitcher : Component, IUpdate
{
    [Authored] readonly Scenode objOff = null!, objOn = null!;

    /// <summary>The least difference of the scale from 1 that counts as a press.</summary>
    [Authored] readonly float sensitivity = 0.2f;

    /// <summary>Whether both objects are visible.</summary>
    public bool State { get; set; }

    public void Update()
    {
        var isScaled = MathF.Abs(Transform.LocalScale.X - 1) >= sensitivity;
        objOff.ActiveSelf = State || !isScaled;
        objOn.ActiveSelf = State || isScaled;
    }
}
