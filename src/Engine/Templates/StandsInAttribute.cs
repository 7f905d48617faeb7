namespace Nerith.Engine;

/// <summary>
/// Marks a component that templates get wherever they name the one it is built on, so that a game's own button is in
/// every place that says <c>Button</c>. The plain one is still there by its whole name.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class StandsInAttribute : Attribute;
