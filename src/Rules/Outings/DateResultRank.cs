namespace Nerith.Date;

/// <summary>How well an outing, or a greeting on it, went.</summary>
public enum DateResultRank { Invalid = -1, D = 1, C, B, A, S }
