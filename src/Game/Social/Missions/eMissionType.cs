namespace Nerith.UI;

/// <summary>The set that a mission belongs to; the last three are those of events.</summary>
public enum eMissionType { None, Beginer, Daily, Weekly, Normal, low, middle, high }
