namespace Nerith.UI;

/// <summary>The entrance or exit of an element: a move, a turn, a change of size and a fade, each in its own time.</summary>
public sealed class TweenFirst : AppearingTween
{
    /// <summary>What <see cref="SetMove"/> changes; the rest stays.</summary>
    public sealed record MoveParams(
        Vector2? PosAbs = null, Vector2? PosRel = null, float? Duration = null, Ease? EaseType = null, float? Delay = null);

    // How far from its rest the element begins or ends, in units and in shares of the canvas.
    [Authored] Vector2 posMoveAbs, posMoveRel;
    [Authored] float durationMove = 1, delayMove;
    [Authored] Ease easeTypeMove;

    [Authored] readonly float angleRot = 0, durationRot = 1, delayRot = 0;
    [Authored] readonly Ease easeTypeRot = Ease.Linear;

    [Authored] readonly Vector2 ratioScale = Vector2.One;
    [Authored] readonly float durationScale = 1, delayScale = 0;
    [Authored] readonly Ease easeTypeScale = Ease.Linear;

    [Authored] readonly bool enableDoFade = false;
    [Authored] readonly float durationAlpha = 0, delayAlpha = 0;
    [Authored] readonly Ease easeTypeAlpha = Ease.Linear;

    readonly List<Tween> currentAnimation = [];
    (Vector2 Position, Quaternion Rotation, Vector3 Scale)? rest;
    int completeCount;

    /// <summary>An entrance, or else an exit.</summary>
    [Authored] public bool IsFadeIn { get; set; } = true;

    public TweenFirstState TweenFirstState { get; set; }

    /// <summary>Runs when every part has ended by itself.</summary>
    public Action? OnComplete { get; set; }

    public IReadOnlyList<Tween> CurrentAnimation => currentAnimation;

    public float GetAnimationTime() =>
        new[] { 0, durationMove + delayMove, durationRot + delayRot, durationScale + delayScale, durationAlpha + delayAlpha }.Max();

    public void SetFadeType(bool isFadeIn) => IsFadeIn = isFadeIn;

    public void SetMove(MoveParams move)
    {
        posMoveAbs = move.PosAbs ?? posMoveAbs;
        posMoveRel = move.PosRel ?? posMoveRel;
        durationMove = move.Duration ?? durationMove;
        easeTypeMove = move.EaseType ?? easeTypeMove;
        delayMove = move.Delay ?? delayMove;
    }

    /// <summary>Plays in the next frame.</summary>
    public void PlayTweenFirstInit()
    {
        TweenFirstState = TweenFirstState.start;
        BuildNextFrame();
    }

    /// <summary>Ends the run and puts the element where it rested before it.</summary>
    public void Init()
    {
        ClearAnimation(complete: true);
        if (rest is { } pose)
            (Quad.AnchoredPosition, Quad.LocalRotation, Quad.LocalScale) = pose;
    }

    public void Restart()
    {
        Init();
        PlayTweenFirstInit();
    }

    /// <summary>Ends all parts, at their ends or where they stand, and tells nobody.</summary>
    public void ClearAnimation(bool complete)
    {
        var parts = currentAnimation.ToArray();
        currentAnimation.Clear();
        foreach (var part in parts)
            part.Kill(complete);
    }

    protected override void OnStart() => PlayTweenFirstInit();

    protected override void OnDisable() => ClearAnimation(complete: true);

    protected override void Build()
    {
        ClearAnimation(complete: true);
        completeCount = 0;
        var (position, rotation, scale) = (Quad.AnchoredPosition, Quad.LocalRotation, Quad.LocalScale);
        rest = (position, rotation, scale);
        var (away, turn, sized) = (position + Way(posMoveAbs, posMoveRel), new Vector3(0, 0, angleRot), scale * new Vector3(ratioScale, 1));
        if (IsFadeIn)
        {
            Quad.AnchoredPosition = away;
            Quad.LocalRotation = rotation * Angles.ToRotation(turn);
            Quad.LocalScale = sized;
        }
        CanvasGroup.Alpha = IsFadeIn && enableDoFade ? 0 : CanvasAlpha;

        AddList(away == position ? Idle(durationMove) : Quad.SlideTo(IsFadeIn ? position : away, durationMove), easeTypeMove, delayMove);
        AddList(angleRot == 0 ? Idle(durationRot) : Quad.TurnBy(IsFadeIn ? -turn : turn, durationRot), easeTypeRot, delayRot);
        AddList(sized == scale ? Idle(durationScale) : Quad.ScaleTo(IsFadeIn ? scale : sized, durationScale), easeTypeScale, delayScale);
        if (enableDoFade)
            AddList(CanvasGroup.FadeTo(IsFadeIn ? CanvasAlpha : 0, durationAlpha), easeTypeAlpha, delayAlpha);
    }

    /// <summary>A part that changes nothing takes its time, but leaves the value to layouts and other tweens.</summary>
    Tween Idle(float seconds) => Tween.Value(0, 0, seconds, static _ => { }).For(this);

    void AddList(Tween part, Ease ease, float delay) => currentAnimation.Add(part.Ease(ease).Delay(delay).OnComplete(Complete));

    void Complete()
    {
        if (++completeCount != currentAnimation.Count)
            return;
        currentAnimation.Clear();
        TweenFirstState = TweenFirstState.end;
        OnComplete?.Invoke();
    }
}

public enum TweenFirstState { wait, start, end }
