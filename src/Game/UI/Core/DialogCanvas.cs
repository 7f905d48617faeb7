namespace Nerith.UI;

/// <summary>The canvas of the dialogs: two layers, and the dimmed background behind them, which reports taps.</summary>
public sealed class DialogCanvas : EmphasisLayer
{
    const float FadeSeconds = 0.25f;

    [Authored] readonly Scenode backGround = null!;
    [Authored] readonly Graphic backImage = null!;

    Tween? backImageTween, fadeOut;
    Action? clickCallback;

    [Authored] public Quadnode NormalLayer { get; } = null!;

    /// <summary>The layer above the normal one.</summary>
    [Authored] public Quadnode EmergencyLayer { get; } = null!;

    /// <summary>Whether the background is dimmed or about to be.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>The action for a tap beside the dialogs.</summary>
    public Action? SetBGClickCallback
    {
        set => clickCallback = value;
    }

    public void OnClick() => clickCallback?.Invoke();

    public void OpenBackImage(bool immediately)
    {
        StopFading();
        IsOpen = backImage.IsTarget = true;
        if (immediately)
            backImage.Color = backImage.Color.WithAlpha(1);
        else
            backImageTween = backImage.FadeTo(1, FadeSeconds).Unscaled().OnKill(() => backImageTween = null);
    }

    public void CloseBackImage()
    {
        StopFading();
        IsOpen = false;
        fadeOut = backImage.FadeTo(0, FadeSeconds).Unscaled().OnComplete(() => backImage.IsTarget = IsOpen);
    }

    /// <summary>Hides the dimmed background for a while, for a dialog that has a background of its own.</summary>
    public void PauseBackImage(bool isPause)
    {
        if (isPause)
        {
            backImage.Color = backImage.Color.WithAlpha(0);
            backImageTween?.Pause();
        }
        else if (backImageTween is { } fade)
            fade.Play();
        else
            OpenBackImage(immediately: false);
    }

    public void SetActiveBackImage(bool isOn) => backImage.Node.ActiveSelf = isOn;

    /// <summary>
    /// Moves the dimmed background directly below the last dialog, so that the other dialogs can't be touched.
    /// </summary>
    public void SetBackGroundSibling(int dialogCount) => backGround.SiblingIndex = dialogCount - 1;

    protected override void OnCreate() => SetClickEvent();

    protected override void OnDestroy() => clickCallback = null;

    void SetClickEvent() => backImage.Node.GetOrAdd<PointerTrigger>().Clicked.Subscribe(_ => OnClick());

    void StopFading()
    {
        backImageTween?.Kill();
        fadeOut?.Kill();
    }
}
