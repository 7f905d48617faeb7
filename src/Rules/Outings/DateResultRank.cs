namespace Nerith.Date;

/// <summary>How well an outing, or a greeting on it, went.</summary>
public enum DateResultRank { Invalid = -1, LowestRank = 1, D = LowestRank, C, B, A, S }
