namespace Nerith.Battle;

/// <summary>The side on which a unit fights.</summary>
public enum Team { Friend = 1, Enemy }
