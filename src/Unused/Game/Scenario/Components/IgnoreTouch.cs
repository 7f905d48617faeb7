namespace Nerith.QuarnScriptEngine;

/// <summary>A button without a function. Touches reach what is behind it.</summary>
public sealed class IgnoreTouch : Button
{
    protected override void OnCreate()
    {
        base.OnCreate();
        IsTouchable = false;
        Node.Get<Graphic>()?.IsTarget = false;
    }
}
