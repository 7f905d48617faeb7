namespace Nerith.Figures;

/// <summary>
/// Keeps a figure on her seat, on her knees or at a rail while she acts: gestures are made for those who stand, so only the body above
/// the hips makes them there.
/// </summary>
sealed class StillLegs(Animator animator)
{
    const string Layer = "StillLegs";
    const float Seconds = 0.3f;

    /// <summary>Motions besides those that begin with "sit" in which a figure has settled somewhere.</summary>
    static readonly HashSet<string> settled =
        [.. "crouch doze kneel kneelEmbrace kneelOver kneelReach kneelTouch leanBack leanRail listenAt pant peer read readPause tea teaPause".Split(' ')];

    /// <summary>Motions for which she gets up.</summary>
    static readonly HashSet<string> going = ["walk", "run"];

    readonly int layer = animator.LayerIndex(Layer);
    float share;

    /// <param name="clip">What the body plays; null if it is in its posture, or on its way there.</param>
    /// <param name="posture">The clip to which it returns.</param>
    /// <param name="isAtOnce">Whether nobody is to see her get up or sit down.</param>
    /// <returns>Whether she acts without her legs.</returns>
    public bool Update(AnimationClip? clip, AnimationClip? posture, bool isAtOnce)
    {
        if (layer < 0)
            return false;
        var isThere = IsSettled(posture) && (clip is null || clip == posture);
        var acts = IsSettled(posture) && !isThere && !IsSettled(clip) && !going.Contains(clip!.Name);
        if (isThere || acts)
            animator.Controller![$"{Layer}Clip"] = posture;
        // On the way to a seat the whole body sits down; once it is there, the legs stay.
        var wanted = isThere ? animator.Next() is null ? 1 : share : acts ? 1 : 0;
        var step = isThere || isAtOnce ? 1 : Time.Delta / Seconds;
        wanted = Math.Clamp(wanted, share - step, share + step);
        if (wanted != share)
            animator.SetLayerWeight(layer, share = wanted);
        return acts;
    }

    static bool IsSettled(AnimationClip? clip) => clip is not null && (clip.Name.StartsWith("sit") || settled.Contains(clip.Name));
}
