namespace Nerith.Engine;

/// <summary>What a control is going through, as its look tells it.</summary>
public enum ShapeState { Normal, Hovered, Pressed, Disabled, Selected }
