using Nerith.UI;

namespace Nerith.Battle;

/// <summary>
/// One condition of the next rank, with the progress towards it. It is hidden if the next rank has no such condition.
/// </summary>
public sealed class RankCondition : Component
{
    [Authored] readonly AnimationSliderEx slider = null!;
    [Authored] readonly Text remainText = null!;
    [Authored] readonly Scenode clearObject = null!;

    /// <summary>The unit after the number that is still missing.</summary>
    [Authored] readonly string unit = "";

    MatchOutcome.Wins wins;

    public void SetUp(MatchOutcome.Wins value, float seconds)
    {
        wins = value;
        Node.ActiveSelf = wins.Next > 0;
        slider.SetUpdateValue(wins.ShareOf(wins.Old), wins.ShareOf(wins.Now), seconds, isPlus: wins.Now > wins.Old, count: 0, isMax: false);
        slider.StartAnimation();
    }

    /// <param name="share">The share of the animation, from 0 to 1.</param>
    public void Render(float share)
    {
        var left = wins.Next - wins.At(share);
        remainText.Value = left > 0 ? $"あと{left}{unit}" : "";
        clearObject.ActiveSelf = left <= 0;
        if (share >= 1)
            slider.Skip();
    }
}
