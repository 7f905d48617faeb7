namespace Nerith.QuarnScriptEngine;

/// <summary>A button only to look at: touches reach what lies behind it.</summary>
public sealed class IgnoreTouch : Button
{
    protected override void OnCreate()
    {
        base.OnCreate();
        IsTouchable = false;
        Node.Get<Graphic>()?.IsTarget = false;
    }
}
