namespace Nerith.UI;

/// <summary>
/// Animates an element once when it comes or goes: it moves, turns, grows and fades, each with its own delay and
/// duration.
/// </summary>
public sealed class TweenFirst : AppearingTween
{
    /// <summary>The settings that <see cref="SetMove"/> changes. Those that are null stay as they are.</summary>
    public sealed record MoveParams(
        Vector2? PosAbs = null, Vector2? PosRel = null, float? Duration = null, Ease? EaseType = null, float? Delay = null);

    // The distance between the element's own position and the start or end of the movement, in units and in shares of
    // the canvas.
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

    /// <summary>Whether the element comes; otherwise it goes.</summary>
    [Authored] public bool IsFadeIn { get; set; } = true;

    public TweenFirstState TweenFirstState { get; set; }

    /// <summary>Runs when all parts of the animation have ended by themselves.</summary>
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

    /// <summary>Starts the animation in the next frame.</summary>
    public void PlayTweenFirstInit()
    {
        TweenFirstState = TweenFirstState.start;
        BuildNextFrame();
    }

    /// <summary>Ends the animation and puts the element back to where it was before.</summary>
    public void Init()
    {
        ClearAnimation(complete: true);
        if (rest is not { } pose)
            return;
        Quad.AnchoredPosition = pose.Position;
        Quad.LocalRotation = pose.Rotation;
        Quad.LocalScale = pose.Scale;
    }

    public void Restart()
    {
        Init();
        PlayTweenFirstInit();
    }

    /// <summary>Ends the animation without running <see cref="OnComplete"/>.</summary>
    /// <param name="complete">
    /// Whether the element jumps to the end of the animation; otherwise it stays where it is.
    /// </param>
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
        var position = Quad.AnchoredPosition;
        var rotation = Quad.LocalRotation;
        var scale = Quad.LocalScale;
        rest = (position, rotation, scale);
        var away = position + Offset(posMoveAbs, posMoveRel);
        var turn = new Vector3(0, 0, angleRot);
        var sized = scale * new Vector3(ratioScale, 1);
        if (IsFadeIn)
        {
            Quad.AnchoredPosition = away;
            Quad.LocalRotation = rotation * Angles.ToRotation(turn);
            Quad.LocalScale = sized;
        }
        CanvasGroup.Alpha = IsFadeIn && enableDoFade ? 0 : CanvasAlpha;

        var endPosition = IsFadeIn ? position : away;
        var endTurn = IsFadeIn ? -turn : turn;
        var endScale = IsFadeIn ? scale : sized;
        AddList(away == position ? Idle(durationMove) : Quad.SlideTo(endPosition, durationMove), easeTypeMove, delayMove);
        AddList(angleRot == 0 ? Idle(durationRot) : Quad.TurnBy(endTurn, durationRot), easeTypeRot, delayRot);
        AddList(sized == scale ? Idle(durationScale) : Quad.ScaleTo(endScale, durationScale), easeTypeScale, delayScale);
        if (enableDoFade)
            AddList(CanvasGroup.FadeTo(IsFadeIn ? CanvasAlpha : 0, durationAlpha), easeTypeAlpha, delayAlpha);
    }

    /// <summary>
    /// Takes the place of a part that would change nothing. It only waits, so that layouts and other tweens can set the
    /// value.
    /// </summary>
    Tween Idle(float seconds) => Tween.Value(0, 0, seconds, static _ => { }).For(this);

    void AddList(Tween part, Ease ease, float delay) =>
        currentAnimation.Add(part.Ease(ease).Delay(delay).OnComplete(Complete));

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
