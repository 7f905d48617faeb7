using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>The mark on a possible target: whether the command's element is strong or weak there, and whether it hits all.</summary>
public sealed class SelectorPlate : Component
{
    [Authored] readonly Scenode iconTarget = null!, iconTargetAll = null!, iconTargetResist = null!, iconTargetWeak = null!;
    [Authored] readonly TutorialEmphasisButton tutorialEmphasisButton = null!;

    [Authored] public HudButton Btn { get; } = null!;
    [Authored] public BodyFollower Follower { get; } = null!;

    public void Render(eElementType element, eElementType target, bool isSelectable)
    {
        var compatibility = element.Compare(target);
        iconTarget.ActiveSelf = compatibility == 0;
        iconTargetWeak.ActiveSelf = compatibility > 0;
        iconTargetResist.ActiveSelf = compatibility < 0;
        iconTargetAll.ActiveSelf = !isSelectable;
    }

    /// <summary>The tutorial's copy, which follows the same body. A tap on it ends the emphasis and counts for this plate.</summary>
    public SelectorPlate EmphasisClone()
    {
        var copy = tutorialEmphasisButton.Emphasize<SelectorPlate>();
        StandIn(copy);
        Selection.Select(copy.Btn);
        return copy;
    }

    /// <summary>
    /// Lifts a copy of this plate above the tutorial's guard too, for a command that hits both targets. It goes with the copy at
    /// which the guide points.
    /// </summary>
    public void ShineBeside(SelectorPlate emphasized)
    {
        var copy = tutorialEmphasisButton.CreateTutorialClone()!.Get<SelectorPlate>()!;
        copy.Node.SetParent(emphasized.Node.Parent);
        copy.Node.SiblingIndex = emphasized.Node.SiblingIndex;
        StandIn(copy);
        Disposable.Create(copy.Node.Destroy).AddTo(emphasized);
    }

    void StandIn(SelectorPlate copy)
    {
        copy.Follower.Follow(Follower);
        copy.Btn.Clicked.Subscribe(_ =>
        {
            HudLooks.EndEmphasis();
            Btn.Clicked.Invoke();
        }).AddTo(copy);
    }
}
