using Nerith.Motion;

namespace Nerith.Figures;

/// <summary>
/// Keeps the arms of a figure in her posture while she makes a gesture that doesn't need them, such as a nod. Gestures begin and end in
/// her own bearing, and an arm would otherwise go there and back.
/// </summary>
sealed class StillArms(Animator animator)
{
    const float Seconds = 0.3f;

    /// <summary>The layer of each arm, and the bones by which a gesture moves it.</summary>
    static readonly (string Layer, string[] Bones)[] arms =
        [("StillLeft", ["SK_L_UpperArm", "SK_L_LowerArm"]), ("StillRight", ["SK_R_UpperArm", "SK_R_LowerArm"])];

    readonly float[] shares = new float[arms.Length];
    readonly bool[] isStill = new bool[arms.Length];
    AnimationClip? last;

    /// <param name="gesture">The clip that the body plays once; null if it is in its posture, or on its way there.</param>
    /// <param name="posture">The clip to which it returns.</param>
    public void Update(AnimationClip? gesture, AnimationClip? posture)
    {
        if (gesture != last)
            Begin(gesture, posture);
        var step = Time.Delta / Seconds;
        for (var arm = 0; arm < arms.Length; arm++)
        {
            var share = Math.Clamp(isStill[arm] ? 1 : 0, shares[arm] - step, shares[arm] + step);
            if (share == shares[arm])
                continue;
            shares[arm] = share;
            animator.SetLayerWeight(animator.LayerIndex(arms[arm].Layer), share);
        }
    }

    void Begin(AnimationClip? gesture, AnimationClip? posture)
    {
        last = gesture;
        for (var arm = 0; arm < arms.Length; arm++)
        {
            var (layer, bones) = arms[arm];
            isStill[arm] = gesture is not null && posture is not null && animator.LayerIndex(layer) >= 0 && !bones.Any(gesture.Moves);
            if (isStill[arm])
                animator.Controller![$"{layer}Clip"] = posture;
        }
    }
}
