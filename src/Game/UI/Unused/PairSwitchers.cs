namespace Nerith.UI.Pairs;

/// <summary>Shows one of two objects at rest and the other while a press scales its element.</summary>
public sealed class UISwitcher : Component, IUpdate
{
    [Authored] readonly Scenode objOff = null!, objOn = null!;

    /// <summary>How far from 1 the scale must be to count as a press.</summary>
    [Authored] readonly float sensitivity = 0.2f;

    /// <summary>Shows both.</summary>
    public bool State { get; set; }

    public void Update()
    {
        var isScaled = MathF.Abs(Transform.LocalScale.X - 1) >= sensitivity;
        objOff.ActiveSelf = State || !isScaled;
        objOn.ActiveSelf = State || isScaled;
    }
}
