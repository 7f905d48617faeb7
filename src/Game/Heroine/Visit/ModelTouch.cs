namespace Nerith.General;

/// <summary>The areas in which a heroine can be touched. They follow her bones.</summary>
public sealed class ModelTouch : Component
{
    public enum TouchType { Head, Shoulder, Body }

    [Authored] readonly Scenode headCollision = null!, shoulderCollision = null!, bodyCollision = null!;

    public Action<TouchType>? OnTouch { get; set; }

    /// <summary>Attaches the areas to the heroine's bones without moving them. Without a bone they stay on the model.</summary>
    public void Set(Scenode? head, Scenode? spine)
    {
        if (head is not null)
            headCollision.SetParent(head, keepWorld: true);
        if (spine is null)
            return;
        shoulderCollision.SetParent(spine, keepWorld: true);
        bodyCollision.SetParent(spine, keepWorld: true);
    }

    public void Touch(TouchType type)
    {
        OnTouch?.Invoke(type);
        Log.Info($"Touch( {type} )");
    }

    void TouchHead() => Touch(TouchType.Head);

    void TouchShoulder() => Touch(TouchType.Shoulder);

    void TouchBody() => Touch(TouchType.Body);
}
