namespace Nerith.Engine;

/// <summary>Marks components that need a rectangle. Templates make an interface element for them.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnQuadAttribute : Attribute;
