using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>Holds the script for a number of frames.</summary>
public sealed class WaitCommand
{
    Easing? timer;
    bool pause;

    public void Act(ScenarioExecutor executor, int frames, Action? onFinish = null)
    {
        executor.StartWait(WaitKind.ByWait);
        var started = timer = new Easing();
        started.SetFinishEvent(() =>
        {
            timer = null;
            executor.EndWait(WaitKind.ByWait);
            onFinish?.Invoke();
        });
        started.Start(EasingPattern.Linear, Utility.ConvertFrameToSec(Math.Max(frames, 0)), 0, 1);
    }

    public void Update()
    {
        if (!pause)
            timer?.Update(Time.Delta);
    }

    /// <summary>Nothing calls this.</summary>
    public void ForceEndWait()
    {
        timer?.ForceEnd();
        timer?.Update(0);
    }

    public void Pause(bool isPaused) => pause = isPaused;
}
