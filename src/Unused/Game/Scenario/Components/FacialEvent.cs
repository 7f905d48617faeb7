namespace Nerith.QuarnScriptEngine;

/// <summary>Changes an expression and moves the mouth for a time, by triggers of the animator on its node.</summary>
public sealed class FacialEvent : Component, IUpdate
{
    const string MouthStart = "mouth_start", MouthEnd = "mouth_end";
    const float FadeSeconds = 0.3f;

    bool isMouth;
    float mouthTime;
    string target_ = "";
    Action? onEndStartMouth;

    Animator? Animator => Node.Get<Animator>();

    /// <summary>Cross-fades to a clip, or restarts it if it is playing.</summary>
    public void Facial(string clip) => Animator?.CrossFade(clip, Animator.Current().Name == clip ? 0 : FadeSeconds);

    public void FacialShape(string trigger)
    {
        if (Animator is not null && trigger != target_)
            Trigger(trigger);
    }

    /// <summary>
    /// Moves the mouth for some seconds, or prolongs a movement that is under way. It has no effect before the first
    /// expression is set.
    /// </summary>
    public void StartMouth(float seconds, Action? ended)
    {
        if (target_ == "")
            return;
        onEndStartMouth = ended;
        target_ = MouthStart;
        if (!isMouth)
            Trigger(MouthStart);
        isMouth = true;
        mouthTime += seconds;
    }

    public void EndMouth() => mouthTime = 0;

    public bool IsMouthPlaying() => isMouth;

    public void Update()
    {
        if (!isMouth)
            return;
        mouthTime -= Time.Delta;
        if (mouthTime > 0)
            return;
        mouthTime = 0;
        isMouth = false;
        Trigger(MouthEnd);
        var ended = onEndStartMouth;
        onEndStartMouth = null;
        ended?.Invoke();
    }

    void Trigger(string name)
    {
        target_ = name;
        Animator?.SetTrigger(name);
    }
}
