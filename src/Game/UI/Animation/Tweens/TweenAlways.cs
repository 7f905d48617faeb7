/*
 * Builds one endless tween for each enabled effect and keeps them all in one list. OnStart
 * schedules Build for the next frame; Build records the element's rest state in backToRest, then
 * fills the list. Enabling and disabling the component plays and pauses that list, and destroying
 * it kills the tweens. Each rebuild goes through Rewind first, so a half-finished movement does
 * not become the new rest position.
 */
namespace Nerith.UI;

/// <summary>
/// Animates an element as long as it is active: it blinks, changes colour, jumps, moves, spins or pulses. Without a
/// graphics card it moves in steps and does not spin, because the menu would be painted anew in every frame.
/// </summary>
public sealed class TweenAlways : AppearingTween
{
    const float StepSeconds = 0.2f;

    [Authored] readonly bool enableBlink = false;
    [Authored] readonly float minAlphaBlink = 0, durationBlink = 1;
    [Authored] readonly Ease easeTypeBlink = Ease.Linear;
    [Authored] readonly LoopKind loopTypeBlink = LoopKind.PingPong;

    [Authored] readonly bool enableColorChange = false;
    [Authored] readonly Color targetColor = Color.White;
    [Authored] readonly float durationColorChange = 1;
    [Authored] readonly Ease easeTypeColorChange = Ease.Linear;
    [Authored] readonly LoopKind loopTypeColorChange = LoopKind.PingPong;

    // Distances from the element's own position, in units and in shares of the canvas.
    [Authored] readonly bool enableJump = false;
    /// <summary>
    /// The two are added: 10 units and a share of 0.5 on a canvas 1344 wide give 682.
    /// </summary>
    [Authored] readonly Vector2 endPosJump = default, endPosJumpRel = default;
    [Authored] readonly float jumpPower = 0, durationJump = 1;
    [Authored] readonly int numJumps = 1;
    [Authored] readonly Ease easeTypeJump = Ease.Linear;
    [Authored] readonly LoopKind loopTypeJump = LoopKind.PingPong;

    [Authored] readonly bool enableMove = false;
    [Authored] readonly Vector2 endPosMove = default, endPosMoveRel = default;
    [Authored] readonly float durationMove = 1;
    [Authored] readonly Ease easeTypeMove = Ease.Linear;
    [Authored] readonly LoopKind loopTypeMove = LoopKind.PingPong;

    [Authored] readonly bool enableRotateLocal = false;
    [Authored] readonly float endRotateLocal = 360, durationRotateLocal = 1;
    [Authored] readonly Ease easeTypeRotateLocal = Ease.Linear;
    [Authored] readonly LoopKind loopTypeRotateLocal = LoopKind.Restart;

    [Authored] readonly bool enableScale = false;
    [Authored] readonly Vector2 scalingRatio = Vector2.One;
    [Authored] readonly float durationScale = 1;
    [Authored] readonly Ease easeTypeScale = Ease.Linear;
    [Authored] readonly LoopKind loopTypeScale = LoopKind.PingPong;

    readonly List<Tween> loops = [];

    /// <summary>Undoes what the loops have changed, so that new ones start from the element's own state.</summary>
    Action? backToRest;

    /// <summary>
    /// Does nothing while the list is empty, as it is until Build has run.
    /// </summary>
    public void StartAnimation() => loops.ForEach(static loop => loop.Play());

    public void StopAnimation() => loops.ForEach(static loop => loop.Pause());

    /// <summary>
    /// Keeps backToRest, so a later Rewind can still restore the element.
    /// </summary>
    public void ClearAnimation()
    {
        loops.ForEach(static loop => loop.Kill());
        loops.Clear();
    }

    /// <summary>Starts all loops again from the element's own position, at scale 1. Only tests call it.</summary>
    public void RestartAnimation()
    {
        Rewind();
        // backToRest does not cover the scale, so it is set here.
        Transform.LocalScale = Vector3.One;
        BuildNextFrame();
    }

    protected override void OnStart() => BuildNextFrame();

    protected override void OnEnable() => StartAnimation();

    protected override void OnDisable() => StopAnimation();

    protected override void OnDestroy()
    {
        // Drops a build that is still pending, which would otherwise fill the list again after it
        // is cleared.
        base.OnDestroy();
        ClearAnimation();
    }

    protected override void Build()
    {
        Rewind();
        // Ends the invisibility set in OnCreate, and must come before the blink, which fades from
        // this value.
        CanvasGroup.Alpha = CanvasAlpha;
        var position = Quad.AnchoredPosition;
        var rotation = Quad.LocalRotation;
        // This assigns, while the colour below is added with +=; in the other order the colour's
        // undo step would be lost.
        if (enableJump || enableMove || enableRotateLocal)
            backToRest = () =>
            {
                Quad.AnchoredPosition = position;
                Quad.LocalRotation = rotation;
            };
        if (enableBlink)
            AddList(CanvasGroup.FadeTo(minAlphaBlink, durationBlink), easeTypeBlink, loopTypeBlink);
        if (enableColorChange && Node.Get<Graphic>() is { Color: var color } graphic)
        {
            backToRest += () => graphic.Color = color;
            AddList(graphic.ColorTo(targetColor, durationColorChange), easeTypeColorChange, loopTypeColorChange);
        }
        if (enableJump)
            AddList(Quad.JumpTo(position + Offset(endPosJump, endPosJumpRel), jumpPower, numJumps, durationJump),
                easeTypeJump, loopTypeJump);
        if (enableMove)
            AddList(Quad.SlideTo(position + Offset(endPosMove, endPosMoveRel), durationMove), easeTypeMove, loopTypeMove);
        if (enableRotateLocal && !RenderQuality.PrefersSpeed)
            AddList(Quad.TurnBy(new(0, 0, endRotateLocal), durationRotateLocal), easeTypeRotateLocal, loopTypeRotateLocal);
        // The ratio is the final scale, not a factor: an element at scale 2 with ratio 1.2 goes to
        // 1.2.
        if (enableScale)
            AddList(Quad.ScaleTo(new Vector3(scalingRatio, Quad.LocalScale.Z), durationScale), easeTypeScale, loopTypeScale);
        // The element may have been disabled while the build was pending, when OnDisable found no
        // loops to pause.
        if (!IsActive)
            StopAnimation();
    }

    /// <summary>
    /// A count of -1 repeats without end, so only Kill removes a loop.
    /// </summary>
    void AddList(Tween tween, Ease ease, LoopKind kind) =>
        loops.Add(tween.Ease(ease).Loop(-1, kind).Coarsely(RenderQuality.PrefersSpeed ? StepSeconds : 0));

    void Rewind()
    {
        // The loops go first, or they could overwrite the restored values.
        ClearAnimation();
        backToRest?.Invoke();
        backToRest = null;
    }
}
