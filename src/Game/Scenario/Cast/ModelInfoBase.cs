namespace Nerith.ADV;

/// <summary>A model on the stage: three nodes, one below the other.</summary>
public class ModelInfoBase
{
    public string Name { get; set; } = "";

    /// <summary>Below the stage's root; quakes move it.</summary>
    public Scenode Top { get; set; } = null!;

    /// <summary>Carries place and direction.</summary>
    public Scenode Position { get; set; } = null!;

    /// <summary>The copy of the template, which is shown and hidden.</summary>
    public Scenode Model { get; set; } = null!;
}
