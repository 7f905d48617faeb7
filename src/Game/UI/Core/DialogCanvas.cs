namespace Nerith.UI;

/// <summary>Where dialogs stand: two layers for them, and the dimming behind them, which reports taps.</summary>
public sealed class DialogCanvas : EmphasisLayer
{
    const float FadeSeconds = 0.25f;

    [Authored] readonly Scenode backGround = null!;
    [Authored] readonly Graphic backImage = null!;

    Tween? backImageTween, fadeOut;
    Action? clickCallback;

    [Authored] public Quadnode NormalLayer { get; } = null!;

    /// <summary>For dialogs that must stay above the others.</summary>
    [Authored] public Quadnode EmergencyLayer { get; } = null!;

    /// <summary>Whether the dimming is there or coming.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>What a tap beside the dialogs does.</summary>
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

    /// <summary>Takes the dimming away for a while, for a dialog that brings its own.</summary>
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

    /// <summary>Puts the dimming just under the last of so many dialogs, so that those below it can't be touched.</summary>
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
