namespace Nerith.UI;

/// <summary>
/// The tabs of the outing screen. From 2 on, the value is the level of a place at which that story can be played.
/// </summary>
public enum DateTabMean { Invalid = -1, DateStart, RankUpEvent1to2 = 2, RankUpEvent2to3, RankUpEvent3to4, RankUpEvent4to5 }
