namespace Nerith.UI;

/// <summary>The chapters that the player has reached, and one card for what comes after them.</summary>
public sealed class QuestCaseSelectView : UIView
{
    /// <summary>Stands for the end of the story so far.</summary>
    public const int NoChapter = -1;

    public const SwitchMode Reached = SwitchMode.PatternA, Locked = SwitchMode.PatternB, Unreleased = SwitchMode.PatternC;

    const float SlideSeconds = 0.25f;

    [Authored] readonly ScrollView scrollRect = null!;
    [Authored] readonly CaseObject defaultCaseObject = null!;
    [Authored] readonly Scenode leftArrowButton = null!, rightArrowButton = null!;

    /// <summary>The distance from one chapter's card to the next, by which an arrow moves the row.</summary>
    [Authored] readonly float movePosUnit = 0;

    Tween? slide;

    Quadnode Content => scrollRect.Content;

    /// <summary>How far the row can move to either side of the middle.</summary>
    float Reach => MathF.Max(Content.Width - ((Quadnode)scrollRect.Transform).Width, 0) / 2;

    public void CreateList(IReadOnlyList<(int ChapterId, SwitchMode Mode)> cases, Action<int, SwitchMode> tapped)
    {
        foreach (var (chapterId, mode) in cases)
            defaultCaseObject.Another().Set(chapterId, id => tapped(id, mode), mode);
        Content.SizeDelta = Content.SizeDelta with { X = cases.Count * movePosUnit };
        scrollRect.Horizontal = leftArrowButton.ActiveSelf = rightArrowButton.ActiveSelf = Reach > 0;
        Content.AnchoredPosition = Content.AnchoredPosition with { X = -Reach };
    }

    /// <param name="step">-1 for the cards on the left, 1 for those on the right.</param>
    void SetScrollPos(int step)
    {
        slide?.Kill(complete: true);
        scrollRect.StopMovement();
        var goal = Math.Clamp(Content.AnchoredPosition.X - step * movePosUnit, -Reach, Reach);
        slide = Content.SlideXTo(goal, SlideSeconds).For(this);
    }
}

/// <summary>One chapter as a card.</summary>
public sealed class CaseObject : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text caseNumText = null!, caseTitleText = null!, caseStoryText = null!;
    [Authored] readonly Button button = null!;
    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly Scenode resume = null!;

    public void Set(int chapterId, Action<int> buttonAction, SwitchMode mode)
    {
        Node.Name = $"case{chapterId}";
        uiSwitch.SetMode(mode);
        // What comes after the last chapter has no row, and says when it is pressed that it has yet to be told.
        button.Clicked.Subscribe(_ => buttonAction(chapterId)).AddTo(this);
        if (MasterData.GetMMainStoryChapter(chapterId) is not { } row)
            return;
        icon.SetItem(chapterId);
        resume.ActiveSelf = mode == QuestCaseSelectView.Reached && ADV.Unfinished.IsInChapter(chapterId);
        caseNumText.Value = StoryMap.CaseNumber(chapterId);
        caseTitleText.Value = StoryMap.TitleOf(row);
        caseStoryText.Value = MessageUtility.DescriptionReplace(row.Story);
    }
}
