namespace Nerith.ADV;

/// <summary>A model on the stage. It consists of three nodes, each the parent of the next.</summary>
public class ModelInfoBase
{
    public string Name { get; set; } = "";

    /// <summary>The outermost node, which quakes move.</summary>
    public Scenode Top { get; set; } = null!;

    /// <summary>The node that has the model's position and rotation.</summary>
    public Scenode Position { get; set; } = null!;

    /// <summary>The copy of the template. It is switched on and off to show and hide the model.</summary>
    public Scenode Model { get; set; } = null!;
}
