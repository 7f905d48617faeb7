using Nerith.Effect;

namespace Nerith.UI;

/// <summary>
/// The banner for a completed panel of missions. It appears with confetti and fades away before the prize is shown.
/// </summary>
public sealed class MissionAllClear : Component
{
    const string Confetti = "UI_00_CMN04_Confetti";

    /// <summary>
    /// The shortest duration of its entrance, how long it stays then, and how long it fades, in seconds.
    /// </summary>
    [Authored] readonly float tweenAnimTime = 0, additionalTime = 0.5f, fadeTime = 0.5f;

    [Authored] readonly CanvasGroup canvasGroup = null!;

    EffHandle? handle;

    protected override void OnStart()
    {
        handle = UIManager.Instance.PlayEffect(Confetti, Vector3.Zero);
        Run(Leave(Node.AllBelow<TweenFirst>().Select(static tween => tween.GetAnimationTime()).Append(tweenAnimTime).Max()));
    }

    protected override void OnDestroy()
    {
        if (handle is not null)
            UIManager.Instance.StopEffect(handle, isHide: false);
    }

    IEnumerator<Wait> Leave(float entrance)
    {
        yield return Wait.Seconds(entrance + additionalTime);
        yield return Wait.For(canvasGroup.FadeTo(0, fadeTime).Ease(Ease.Linear));
        Node.Destroy();
    }
}
