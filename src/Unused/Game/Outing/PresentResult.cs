using Nerith.Api.DataUserDating;
using Nerith.Ebbet;

namespace Nerith.UI.Date;

/// <summary>Counts up the greetings and hearts that presents have earned. A tap skips to the final numbers.</summary>
public sealed class PresentResult : Component
{
    public const string Template = "Prefabs/UIparts/UI_DatePresentResult";

    [Authored] readonly Text touch = null!, heart = null!, heartPoint = null!;
    [Authored] readonly Button close = null!;
    [Authored] readonly float durationSec = 1.5f;

    IDisposable? easing;
    int toAddTouch, toAddCP, nowPoint;

    /// <summary>Called when the player has closed the panel.</summary>
    public Action? OnFinish { get; set; }

    /// <param name="spot">
    /// Record of the place with the drawn greetings. The first greeting needs no present, so it is not counted.
    /// </param>
    /// <param name="hearts">Points that are added to <paramref name="points"/>.</param>
    public void SetUp(DateSpot? spot, int hearts = 0, int points = 0)
    {
        toAddTouch = Math.Max(0, spot.ResultCount(otherwise: 1) - 1);
        toAddCP = hearts;
        nowPoint = points;
        close.Interactable = false;
        Header.Instance.SetActiveTouchGuard(true);
        Header.Instance.SetTouchGuardButtonAction(_ => End());
        easing = new EasingObservable(EasingPattern.Linear, durationSec).Subscribe(Show, _ => End());
    }

    protected override void OnDestroy()
    {
        End();
        OnFinish?.Invoke();
    }

    void Show(float step)
    {
        var currentAddTouch = (int)(toAddTouch * step);
        var currentAddCP = (int)(toAddCP * step);
        touch.Value = $"+{currentAddTouch}";
        heart.Value = string.Format(Word.GET_CP, currentAddCP);
        heartPoint.Value = $"{nowPoint + currentAddCP}pt";
    }

    void End()
    {
        if (easing is null)
            return;
        easing.Dispose();
        easing = null;
        Show(1);
        close.Interactable = true;
        if (Header.IsInstance)
            Header.Instance.SetActiveTouchGuard(false);
    }

    void Click() => Node.DestroyNow();
}
