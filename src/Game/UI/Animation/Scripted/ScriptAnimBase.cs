namespace Nerith.UI;

/// <summary>The base of components that animate their own object by tracks (<see cref="ScriptAnimData"/>).</summary>
public abstract class ScriptAnimBase : Component
{
    protected override void OnDestroy() => ScriptAnimRoot.RemoveUpdate(this);
}
