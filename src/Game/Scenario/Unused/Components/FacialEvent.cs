namespace Nerith.QuarnScriptEngine;

/// <summary>Gives a face its shapes, and moves its mouth for a time, through the triggers of the animator on its node.</summary>
public sealed class FacialEvent : Component, IUpdate
{
    const string MouthStart = "mouth_start", MouthEnd = "mouth_end";
    const float FadeSeconds = 0.3f;

    bool isMouth;
    float mouthTime;
    string target_ = "";
    Action? onEndStartMouth;

    Animator? Animator => Node.Get<Animator>();

    /// <summary>Fades to a clip, or begins it again if it plays.</summary>
    public void Facial(string clip) => Animator?.CrossFade(clip, Animator.Current().Name == clip ? 0 : FadeSeconds);

    public void FacialShape(string trigger)
    {
        if (Animator is not null && trigger != target_)
            Trigger(trigger);
    }

    /// <summary>Needs a shape to have been set. A mouth that moves already goes on for so much longer.</summary>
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
        if (!isMouth || (mouthTime -= Time.Delta) > 0)
            return;
        mouthTime = 0;
        isMouth = false;
        Trigger(MouthEnd);
        Interlocked.Exchange(ref onEndStartMouth, null)?.Invoke();
    }

    void Trigger(string name)
    {
        target_ = name;
        Animator?.SetTrigger(name);
    }
}
