namespace Nerith.Engine;

/// <summary>
/// Marks a component that replaces its base class in all templates, so that <c>Button</c> makes the game's own button.
/// The base class can still be had by its full name.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StandsInAttribute : Attribute;
