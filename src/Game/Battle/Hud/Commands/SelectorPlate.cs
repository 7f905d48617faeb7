using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>
/// The mark on a possible target. It tells whether the command's element is strong or weak there, and whether the command
/// hits all targets.
/// </summary>
public sealed class SelectorPlate : Component
{
    [Authored] readonly Scenode iconTarget = null!, iconTargetAll = null!, iconTargetResist = null!, iconTargetWeak = null!,
        iconThrownBack = null!;
    [Authored] readonly TutorialEmphasisButton tutorialEmphasisButton = null!;

    [Authored] public HudButton Btn { get; } = null!;
    [Authored] public BodyFollower Follower { get; } = null!;

    /// <summary>Positive if the command's element is strong against this target, negative if it is weak.</summary>
    public int Compatibility { get; private set; }

    Quadnode Quad => (Quadnode)Transform;

    /// <summary>Whether the target would throw the blow back at whoever strikes.</summary>
    public bool ThrowsBack { get; private set; }

    public void Render(eElementType element, eElementType target, bool isSelectable, bool throwsBack = false)
    {
        ThrowsBack = throwsBack;
        iconThrownBack.ActiveSelf = throwsBack;
        Compatibility = element.Compare(target);
        iconTarget.ActiveSelf = Compatibility == 0;
        iconTargetWeak.ActiveSelf = Compatibility > 0;
        iconTargetResist.ActiveSelf = Compatibility < 0;
        iconTargetAll.ActiveSelf = !isSelectable;
    }

    /// <summary>Whether the mark is shown at a point of the screen.</summary>
    public bool Covers(Vector2 screen) => Node.ActiveSelf && Quad.Covers(screen);

    public float DistanceTo(Vector2 screen) => Vector2.Distance(Quad.ToScreen(Quad.Rect.Center), screen);

    /// <summary>
    /// Makes a copy of this plate at which the tutorial points. A tap on the copy ends the emphasis and chooses this target.
    /// </summary>
    public SelectorPlate EmphasisClone()
    {
        var copy = tutorialEmphasisButton.Emphasize<SelectorPlate>();
        StandIn(copy);
        Selection.Select(copy.Btn);
        return copy;
    }

    /// <summary>
    /// Makes a further copy above the tutorial's guard, for a command that hits this target as well. It disappears together
    /// with the copy at which the tutorial points.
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
