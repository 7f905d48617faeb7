using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Draws what stands before it, looking along its forward axis.</summary>
public sealed class Camera : Component
{
    /// <summary>Degrees from the lower to the upper edge.</summary>
    [Authored, DefaultValue(60f)] public float FieldOfView { get; set; } = 60;

    [Authored, DefaultValue(0.3f)] public float Near { get; set; } = 0.3f;

    [Authored, DefaultValue(1000f)] public float Far { get; set; } = 1000;

    [Authored, DefaultValue(false)] public bool IsOrthographic { get; set; }

    /// <summary>Half the height that an orthographic camera sees.</summary>
    [Authored, DefaultValue(5f)] public float Size { get; set; } = 5;

    /// <summary>The layers that it draws, as bits.</summary>
    [Authored] public uint CullingMask { get; set; } = Layers.Everything;

    /// <summary>Cameras with a lower number draw first.</summary>
    [Authored, DefaultValue(0)] public int Order { get; set; }
}
