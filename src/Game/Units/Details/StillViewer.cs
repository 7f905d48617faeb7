using Nerith.Effect;

namespace Nerith.UI;

/// <summary>A unit's picture, which a tap brings to the whole screen behind a wipe, and another takes back.</summary>
public sealed class StillViewer : Component
{
    const float WipeSeconds = 0.4f, PauseSeconds = 0.3f;

    [Authored] readonly ItemIcon stillImage = null!, fullStillImage = null!;
    [Authored] readonly Scenode fullView = null!;

    /// <summary>Takes all touches while it is there.</summary>
    [Authored] readonly MaskImage maskImage = null!;

    [Authored] readonly Ease stillAnimationEase = Ease.Linear;

    HeaderMode backViewHeaderMode;
    bool sparkles;
    EffHandle? effectHandle;
    IDisposable? backKey;

    public bool IsStillFullView => fullView.ActiveSelf;

    public bool IsWiping => maskImage.Node.ActiveSelf;

    /// <param name="id">A character's or a card's, as the kind of its two icons says.</param>
    /// <param name="headerMode">What the header returns to after the full view.</param>
    public void SetStill(int id, HeaderMode headerMode, bool hasSparkles = false)
    {
        backViewHeaderMode = headerMode;
        sparkles = hasSparkles;
        stillImage.ShowAlone(stillImage.Type, id);
        fullStillImage.ShowAlone(fullStillImage.Type, id);
    }

    public void ShowStillFullView(bool isOpening)
    {
        if (!IsWiping && isOpening != IsStillFullView)
            Run(StillTransition(isOpening));
    }

    protected override void OnDestroy()
    {
        backKey?.Dispose();
        if (IsStillFullView)
            LeaveFullView();
    }

    IEnumerator<Wait> StillTransition(bool isOpening)
    {
        backKey ??= BackButtonManager.RegisterBackAction(() => ShowStillFullView(false));
        maskImage.Animation = 0;
        maskImage.Node.ActiveSelf = true;
        yield return Wipe(0, 1);

        fullView.ActiveSelf = isOpening;
        if (isOpening)
            EnterFullView();
        else
            LeaveFullView();
        yield return Wait.Seconds(PauseSeconds);
        yield return Wipe(1, 0);

        maskImage.Node.ActiveSelf = false;
        if (isOpening)
            yield break;
        backKey.Dispose();
        backKey = null;
    }

    Wait Wipe(float from, float to) => Wait.For(
        Tween.Value(from, to, WipeSeconds, share => maskImage.Animation = share).Ease(stillAnimationEase).For(this)
            .AsObservable());

    void EnterFullView()
    {
        if (Header.IsInstance)
            Header.Instance.ChangeHeaderMode(main: false, lineHelp: false, back: false, characterRing: false, grand: false,
                hamburger: false);
        if (sparkles)
            effectHandle = UIManager.Instance.PlayEffect(GameDefine.SR_STILL_EFFECT_NAME, Vector3.Zero,
                GameDefine.SR_STILL_EFFECT_RATIO, GameDefine.SR_STILL_EFFECT_RATIO, parent: fullView.Transform);
    }

    void LeaveFullView()
    {
        Header.ChangeHeaderModeStatic(backViewHeaderMode);
        if (effectHandle is { status: not EffHandle.Status.Stopped } && UIManager.IsInstance)
            UIManager.Instance.StopEffect(effectHandle, isHide: true);
        effectHandle = null;
    }
}
