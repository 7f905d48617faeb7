using static Nerith.Battle.AnimatorUtility;

namespace Nerith.Battle;

/// <summary>The motions of a monster. A beaten monster disappears.</summary>
public sealed class EnemyCharacterAnimator : CharacterAnimator
{
    const float DissolveSeconds = 1, EnterSeconds = 0.55f;

    /// <summary>
    /// Seconds for which a dying monster falls, and for which it then disappears. The effect of its death has the same
    /// length.
    /// </summary>
    const float FallSeconds = 0.4f, VanishSeconds = 0.4f;

    /// <summary>The speed of the game after the last blow on a boss, and for how many unscaled seconds.</summary>
    const float LastBlowSpeed = 0.3f, LastBlowSeconds = 0.8f;

    /// <summary>
    /// Seconds until a boss is thrown back the furthest, and until it falls apart. The effect "Shatter" has the same times.
    /// </summary>
    const float ThrownSeconds = 0.26f, ShatterSeconds = 0.95f;

    static readonly ShaderName dissolve = "_Disolve";

    Tween? tween;
    float amount;
    bool disolved;

    /// <summary>Whether the monster is a boss, whose death is shown in its own way.</summary>
    public bool IsBoss { get; set; }

    public override IEnumerator<Wait>? Play(CharacterAnimation motion) => motion switch
    {
        CharacterAnimation.Flinch or CharacterAnimation.FlinchCritical => Flinch(),
        CharacterAnimation.Down => Dissolve(DissolveSeconds),
        CharacterAnimation.WakeUp or CharacterAnimation.WakeUpFainting => Reappear(DissolveSeconds),
        CharacterAnimation.Dead => Die(),
        CharacterAnimation.Idle or CharacterAnimation.Fainting or CharacterAnimation.Bad or CharacterAnimation.FaintingToIdle => null,
        _ => throw Unknown(motion)
    };

    public override void SetRendererEnabled(bool isEnabled) => base.SetRendererEnabled(isEnabled && !disolved);

    /// <summary>Switches the stance of a monster whose break gauge is empty.</summary>
    public void SetBroken(bool isBroken) => SetBool("Broken", isBroken);

    /// <summary>Hides the monster until <see cref="Enter"/>.</summary>
    public void Withhold()
    {
        disolved = true;
        SetRendererEnabled(false);
    }

    public IEnumerator<Wait> Enter() => Reappear(EnterSeconds);

    public void KillTween()
    {
        tween?.Kill();
        tween = null;
    }

    IEnumerator<Wait> Flinch()
    {
        Animator?.SetTrigger("Damage");
        yield return Wait.For(IsSame(Animator, Flinches) ? WaitEnterComplete(Animator, Flinches) : WaitEnterThenExit(Animator, "Damage"));
    }

    IEnumerator<Wait> Die()
    {
        SetBool("Dead", true);
        return IsBoss ? Shatter() : Dissolve(VanishSeconds, delay: FallSeconds);
    }

    /// <summary>The death of a boss: it stands still in the pose of the last blow, and then falls apart.</summary>
    IEnumerator<Wait> Shatter()
    {
        HidePlate();
        disolved = true;
        Time.Slow(LastBlowSpeed / MathF.Max(Time.Scale, 1), LastBlowSeconds);
        yield return Wait.Seconds(ThrownSeconds);
        Animator?.Speed = 0;
        yield return Wait.Seconds(ShatterSeconds - ThrownSeconds);
        SetRendererEnabled(false);
        Animator?.Speed = 1;
    }

    IEnumerator<Wait> Dissolve(float seconds, float delay = 0)
    {
        HidePlate();
        disolved = true;
        yield return Wait.For(FadeTo(1, seconds).Delay(delay).OnComplete(() => SetRendererEnabled(false)));
    }

    IEnumerator<Wait> Reappear(float seconds)
    {
        disolved = false;
        SetBool("Dead", false);
        SetBroken(false);
        Animator?.ResetTrigger("Damage");
        Animator?.Play("Entrance");
        Show(1);
        SetRendererEnabled(true);
        yield return Wait.For(FadeTo(0, seconds));
    }

    Tween FadeTo(float to, float seconds)
    {
        KillTween();
        return tween = Tween.Value(amount, to, seconds, Show).Ease(Ease.Linear).For(this);
    }

    void Show(float share)
    {
        amount = share;
        foreach (var renderer in Renderers)
            renderer.Values.Set(dissolve, share);
    }
}
