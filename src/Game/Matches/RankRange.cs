namespace Nerith.UI;

/// <summary>The look of the badge for a range of places in a ranking.</summary>
[AuthoredRecord]
public sealed class RankRange
{
    [Authored] public int ThresholdTop { get; } = 1;

    [Authored] public int ThresholdBottom { get; } = 10;

    [Authored] public SwitchMode Mode { get; } = SwitchMode.PatternA;

    public bool Holds(int rank) => ThresholdTop <= rank && rank <= ThresholdBottom;
}
