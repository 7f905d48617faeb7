namespace Nerith.UI;

/// <summary>The tabs of the outing screen. From 2 up, the value is the spot level at which that event can be played.</summary>
public enum DateTabMean { Invalid = -1, DateStart, RankUpEvent1to2 = 2, RankUpEvent2to3, RankUpEvent3to4, RankUpEvent4to5 }
