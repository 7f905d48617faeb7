namespace Nerith.UI;

/// <summary>
/// Shows a unit's picture on the whole screen after a tap, and closes it after another. A lattice wipes over both changes.
/// </summary>
public sealed class SkeletalTransition : Component
{
    const float WipeSeconds = 0.4f, PauseSeconds = 0.3f;

    /// <summary>The small picture, or null if the screen has none. The template sets which kind of picture it shows.</summary>
    [Authored] readonly ItemIcon? baseStillIcon = null;

    [Authored] readonly FullStill fullView = null!;

    /// <summary>The lattice, which takes all touches while it is shown.</summary>
    [Authored] readonly MaskImage maskImage = null!;

    [Authored] readonly Ease stillAnimationEase = Ease.Linear;

    HeaderMode backViewHeaderMode = HeaderMode.UI;
    IDisposable? backKey;

    public bool IsStillFullView => fullView.Node.ActiveSelf;

    public bool IsWiping => maskImage.Node.ActiveSelf;

    /// <summary>
    /// Sets the unit, and the header's mode after the full view. <see cref="HeaderMode.NoChange"/> leaves the header alone.
    /// </summary>
    public void InitStill(CardData card, HeaderMode headerMode)
    {
        SetStill(card.Card_ID, headerMode);
        fullView.SetCard(card.Card_ID);
    }

    public void InitStill(CharacterData character, HeaderMode headerMode)
    {
        SetStill(character.Character_ID, headerMode);
        fullView.SetCharacter(character.Character_ID);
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
            Header.ChangeHeaderModeStatic(backViewHeaderMode);
    }

    void SetStill(int id, HeaderMode headerMode)
    {
        backViewHeaderMode = headerMode;
        baseStillIcon?.ShowAlone(baseStillIcon.Type, id);
    }

    IEnumerator<Wait> StillTransition(bool isOpening)
    {
        backKey ??= BackButtonManager.RegisterBackAction(() => ShowStillFullView(false));
        maskImage.Animation = 0;
        maskImage.Node.ActiveSelf = true;
        yield return Wipe(0, 1);

        fullView.Node.ActiveSelf = isOpening;
        if (!isOpening)
            Header.ChangeHeaderModeStatic(backViewHeaderMode);
        else if (Header.IsInstance && backViewHeaderMode != HeaderMode.NoChange)
            Header.Instance.ChangeHeaderMode(main: false, lineHelp: false, back: false, characterRing: false, grand: false,
                hamburger: false);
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
}
