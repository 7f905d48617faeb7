/*
 * ScenarioPause switches text, sound and interface directly. For animators, camera and effects,
 * Freeze and its coroutine store an undo action with each change, and resuming runs and then
 * clears these actions.
 */
using Nerith.Auralis;
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Nerith.Scenario;

// Pausing the scene while the backlog or the question to skip is open, or the windows are hidden.
public sealed partial class Presenter
{
    /// <summary>Actions that undo the pause.</summary>
    readonly List<Action> resumes = [];

    public bool IsScenarioPaused { get; private set; }

    public void ScenarioPause(bool pause)
    {
        // A second pause would otherwise record the animators' zeroed speeds as the ones to
        // restore.
        if (pause == IsScenarioPaused)
            return;
        IsScenarioPaused = pause;
        TextEscapementer.Pause = pause;
        LineEscapementer.Pause = pause;
        SoundManager.Instance.Pause(pause);
        ScenarioUI.Pause(pause);
        if (pause)
        {
            Freeze();
            return;
        }
        resumes.ForEach(static resume => resume());
        resumes.Clear();
    }

    void Freeze()
    {
        // Needs no undo action, because Update sets the speed again every frame and keeps it at 0
        // while IsScenarioPaused is true.
        Director.Speed = 0;
        foreach (var animator in ScenarioObjects.Node.AllBelow<Animator>(inactive: true))
        {
            // Kept per animator, so one running at 0.5 returns to 0.5 and not to 1.
            var speed = animator.Speed;
            animator.Speed = 0;
            resumes.Add(() => animator.Speed = speed);
        }
        if (MainCamera.Node.Get<CameraBrain>() is { Enabled: true } brain)
        {
            brain.Enabled = false;
            resumes.Add(() => brain.Enabled = true);
        }
        foreach (var lines in MainCamera.Node.AllBelow<ConcentrationLine>())
        {
            lines.StopAnimation();
            resumes.Add(lines.StartAnimation);
        }
        // Resuming must stop the coroutine, or it would pause the effects again.
        resumes.Add(Run(EffectPauseCoroutine()).Stop);
    }

    /// <summary>Pauses all effects, including those that start during the pause.</summary>
    IEnumerator<Wait> EffectPauseCoroutine()
    {
        var all = ScenarioObjects.Node.AllBelow<ParticleEffect>(inactive: true).ToList();
        while (true)
        {
            // Effects that were already paused are left out, so resuming does not start them.
            foreach (var effect in all.Where(static effect => effect is { IsPlaying: true, IsPaused: false }))
            {
                effect.IsPaused = true;
                resumes.Add(() => effect.IsPaused = false);
            }
            yield return Wait.Frame;
        }
    }
}
