namespace Nerith.Engine;

/// <summary>Marks components that need a rectangle: the nodes that templates make for them stand in the interface.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnQuadAttribute : Attribute;
