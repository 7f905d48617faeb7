using Nerith.Date;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI.Date;

/// <summary>Shows how many greetings are left and the best result so far.</summary>
public sealed class GreetingButton : Component, IUpdate
{
    const float PopupSeconds = 1.5f;

    [Authored] readonly Text remainingCount = null!, popupRank = null!;
    [Authored] readonly UISwitch heartSwitch = null!;
    [Authored] readonly Scenode popup = null!, popupTension = null!;

    DateResultRank rank = DateResultRank.Invalid;
    float popupTimer;

    public Action? OnClick { get; set; }

    public void SetRemainingCount(int count) => remainingCount.Value = $"{count}";

    /// <summary>Shows the best result so far.</summary>
    public void SetRank(DateResultRank best)
    {
        if (best == rank)
            return;
        rank = best;
        var isRank = best is >= DateResultRank.D and <= DateResultRank.S;
        heartSwitch.SetMode(isRank ? SwitchMode.PatternA + (int)best : SwitchMode.PatternA);
    }

    /// <summary>Pops up the result of the last greeting, with a cheer if it beats all others.</summary>
    public void SetPopupRank(DateResultRank last)
    {
        popupTimer = 0;
        popupRank.Value = $"{last}";
        popupTension.ActiveSelf = last > rank;
        popup.ActiveSelf = false;
        popup.ActiveSelf = true;
    }

    public void Update()
    {
        popupTimer += Time.Delta;
        if (popupTimer > PopupSeconds)
            popup.ActiveSelf = false;
    }

    void Click() => OnClick?.Invoke();

    void OpenGuide() => TutorialDialogs(TUTORIAL_DATE_001);
}
