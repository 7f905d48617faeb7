namespace Nerith.Figures;

/// <summary>
/// Keeps the arms of a figure in her posture while she makes a gesture that doesn't need them, such as a nod. Gestures begin and end in
/// her own bearing, and an arm would otherwise go there and back.
/// </summary>
sealed class StillArms(Animator animator)
{
    const float Seconds = 0.3f;

    /// <summary>The layer of each arm, and the bones by which a gesture moves it.</summary>
    static readonly (string Layer, string Upper, string Lower, string Hand)[] arms =
    [
        ("StillLeft", "SK_L_UpperArm", "SK_L_LowerArm", "SK_L_Hand"), ("StillRight", "SK_R_UpperArm", "SK_R_LowerArm", "SK_R_Hand")
    ];

    readonly float[] shares = new float[arms.Length];
    readonly bool[] isStill = new bool[arms.Length];
    readonly Func<float, float>?[] heights = new Func<float, float>?[arms.Length];
    readonly float[] rests = new float[arms.Length];
    (AnimationClip? Clip, AnimationClip? Posture, bool) last;

    /// <param name="clip">What the body plays; null if it is in its posture, or on its way there.</param>
    /// <param name="posture">The clip to which it returns.</param>
    /// <param name="moment">The time in the clip.</param>
    /// <param name="isSettled">Whether she sits, kneels or leans somewhere meanwhile: a hand then never hangs lower than it rests.</param>
    public void Update(AnimationClip? clip, AnimationClip? posture, float moment, bool isSettled)
    {
        if (!isSettled && clip is { Loops: true })
            clip = null;
        if (last != (clip, isSettled ? posture : null, isSettled))
        {
            last = (clip, isSettled ? posture : null, isSettled);
            Begin(clip, posture, isSettled);
        }
        var step = Time.Delta / Seconds;
        for (var arm = 0; arm < arms.Length; arm++)
        {
            if (heights[arm] is { } height)
                // It turns back in time.
                isStill[arm] = height(MathF.Min(moment + Seconds, clip!.Length)) < rests[arm];
            var share = Math.Clamp(isStill[arm] ? 1 : 0, shares[arm] - step, shares[arm] + step);
            if (share == shares[arm])
                continue;
            shares[arm] = share;
            animator.SetLayerWeight(animator.LayerIndex(arms[arm].Layer), share);
        }
    }

    void Begin(AnimationClip? clip, AnimationClip? posture, bool isSettled)
    {
        for (var arm = 0; arm < arms.Length; arm++)
        {
            var (layer, upper, lower, _) = arms[arm];
            var canRest = clip is not null && posture is not null && animator.LayerIndex(layer) >= 0;
            isStill[arm] = canRest && !isSettled && !clip!.Moves(upper) && !clip.Moves(lower);
            heights[arm] = canRest && isSettled ? HeightOf(arm, clip!) : null;
            if (heights[arm] is not null)
                rests[arm] = HeightOf(arm, posture!)(0);
            if (isStill[arm] || heights[arm] is not null)
                animator.Controller![$"{layer}Clip"] = posture;
        }
    }

    /// <summary>How high a clip has the hand above the shoulder, by the time in it.</summary>
    Func<float, float> HeightOf(int arm, AnimationClip clip)
    {
        var (_, upper, lower, hand) = arms[arm];
        var (high, low) = (clip.TurnOf(upper), clip.TurnOf(lower));
        var (elbow, wrist) = (OffsetOf(lower), OffsetOf(hand));
        return time => Vector3.Transform(elbow + Vector3.Transform(wrist, low(time)), high(time)).Y;

        Vector3 OffsetOf(string node) => animator.Node.FindBelow(node)!.Transform.LocalPosition;
    }
}
