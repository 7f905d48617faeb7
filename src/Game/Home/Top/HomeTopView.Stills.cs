using Nerith.UI;

namespace Nerith.Home;

// A card's picture in place of the stage.
public sealed partial class HomeTopView
{
    [Authored] readonly ButtonEx displaySwitchButton = null!;

    public bool IsIllustMode { get; private set; }

    /// <summary>Once for each top screen, when the stage's camera is known.</summary>
    public void Init2DIllust() => displaySwitchButton.Clicked.Subscribe(static _ => NotBuilt.YetAskedFor("表示切替")).AddTo(this);
}
