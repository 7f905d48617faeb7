namespace Nerith.QuarnScriptEngine;

/// <summary>
/// Queues poses and sets them one by one as triggers of the animator on its node. It is initially disabled.
/// </summary>
public sealed class CharKinetraCtrl_c : Component, IUpdate
{
    /// <summary>Frames between two triggers.</summary>
    const int delayInterval = 3;

    readonly Queue<string> poseQueue = [];
    string triggerName_ = "";
    int delayCount, fcnt;

    Animator? Animator => Node.Get<Animator>() is { Controller: not null } animator ? animator : null;

    public void SetPose(string pose)
    {
        if (Animator is not { } animator)
            return;
        poseQueue.Enqueue(pose);
        if (pose == triggerName_)
            return;
        if (triggerName_ != "")
            animator.ResetTrigger(triggerName_);
        SetPoseImpl();
    }

    public void SetPoseImpl()
    {
        delayCount--;
        if (delayCount > 0 || !poseQueue.TryDequeue(out var pose))
            return;
        triggerName_ = pose == triggerName_ ? "" : pose;
        if (triggerName_ != "")
            Animator?.SetTrigger(triggerName_);
        fcnt = 0;
        delayCount = delayInterval;
    }

    /// <summary>Whether this was the last pose and its animation has been played to the end.</summary>
    public bool IsFinish(string pose) =>
        triggerName_ == pose && fcnt >= delayInterval && Animator?.Current() is { NormalizedTime: > 1 } state && state.Name == pose;

    public bool ExistsPose(string pose) =>
        Animator?.Controller!.Parameters.Exists(parameter => parameter.Name == pose) == true;

    public void Update()
    {
        SetPoseImpl();
        fcnt = Math.Min(fcnt + 1, delayInterval);
    }

    protected override void OnCreate() => Enabled = false;
}
