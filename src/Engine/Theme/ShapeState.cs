namespace Nerith.Engine;

/// <summary>The state of a control, which decides how it looks.</summary>
public enum ShapeState { Normal, Hovered, Pressed, Disabled, Selected }
