/*
 * Turns each battle motion into parameters and triggers on the usable animators of the body and
 * its weapons, and gives back a routine that waits for the animators to catch up. The motions are
 * iterators, so they set nothing until the routine is first advanced. Standing, waking and
 * recovering share one blend of stances. Apart from the motions, a late update passes the place of
 * the face's middle to the face's shader.
 */
using static Nerith.Battle.AnimatorUtility;

namespace Nerith.Battle;

/// <summary>The motions of a heroine. She has three stances, which are blended, and two kinds of flinches.</summary>
public sealed class PlayerCharacterAnimator : CharacterAnimator, ILateUpdate
{
    const float RecoverySeconds = 1;

    static readonly ShaderName snmX = "Snm_X", snmY = "Snm_Y", snmZ = "Snm_Z";

    public override IEnumerator<Wait> Play(CharacterAnimation motion) => motion switch
    {
        CharacterAnimation.Flinch => Flinch(critical: 0),
        CharacterAnimation.FlinchCritical => Flinch(critical: 1),
        CharacterAnimation.Down or CharacterAnimation.Dead => Down(),
        CharacterAnimation.WakeUp => WakeUp(fainting: 0),
        CharacterAnimation.WakeUpFainting => WakeUp(fainting: 1),
        CharacterAnimation.Run => RunIn(),
        CharacterAnimation.Idle => Stand(fainting: 0, bad: 0),
        CharacterAnimation.Fainting => Stand(fainting: 1, bad: 0),
        CharacterAnimation.Bad => Stand(fainting: 0, bad: 1),
        CharacterAnimation.FaintingToIdle => Recover(),
        _ => throw Unknown(motion)
    };

    public void ResetFacialAnimation() => Animator?.SetTrigger("Face_Idle");

    public void LateUpdate()
    {
        if (Face is not ({ } face, { } middle))
            return;
        face.Values.Set(snmX, middle.Position.X);
        face.Values.Set(snmY, middle.Position.Y);
        face.Values.Set(snmZ, middle.Position.Z);
    }

    IEnumerator<Wait> Flinch(float critical)
    {
        // Asked before the triggers are set, so that it tells of an earlier flinch and not of this
        // one.
        var isFlinching = IsSame(Animator, Flinches);
        var animators = AsEnumerableAnimatorWithoutAlt().ToList();
        foreach (var animator in animators)
        {
            animator.SetFloat("DamageNormal", 1 - critical);
            animator.SetFloat("DamageCritical", critical);
            animator.SetTrigger("Damage");
        }
        yield return Wait.For(WaitEnterThenExit(animators, Flinches, haveEntered: isFlinching));
    }

    IEnumerator<Wait> Stand(float fainting, float bad)
    {
        SetStance(fainting, bad);
        yield return Wait.Frame;
    }

    IEnumerator<Wait> Down()
    {
        HidePlate();
        // The parameter stays at 1 after the routine ends, until WakeUp clears it.
        SetBool("Down", true);
        yield return Wait.For(WaitEnterThenPlayEnd(AsEnumerableAnimator(), "DownLoop", 1));
    }

    IEnumerator<Wait> WakeUp(float fainting)
    {
        SetStance(fainting, bad: 0);
        SetBool("Down", false);
        yield return Wait.For(WaitEnterComplete(AsEnumerableAnimator(), "Idle"));
    }

    /// <summary>Starts the run by setting a parameter for one frame.</summary>
    IEnumerator<Wait> RunIn()
    {
        SetBool("Run", true);
        yield return Wait.Frame;
        SetBool("Run", false);
    }

    IEnumerator<Wait> Recover()
    {
        // With frames of 0.25 s, fainting goes 0.75, 0.5, 0.25. The loop ends before it sets 0, so
        // the last call does that.
        for (var time = Time.Delta; time < RecoverySeconds; time += Time.Delta)
        {
            SetStance(1 - time / RecoverySeconds, bad: 0);
            yield return Wait.Frame;
        }
        SetStance(fainting: 0, bad: 0);
    }

    /// <summary>
    /// The three weights add up to 1: fainting 0.75 and bad 0 leave 0.25 for Idle. The arguments
    /// must not exceed 1 together, or Idle turns negative.
    /// </summary>
    void SetStance(float fainting, float bad)
    {
        SetFloat("Idle", 1 - fainting - bad);
        SetFloat("IdleFNT", fainting);
        SetFloat("IdleBAD", bad);
    }
}
