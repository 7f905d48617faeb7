using Nerith.Auralis;
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Nerith.Scenario;

// Behind the backlog, the question to skip and hidden windows, all of the scene stands still.
public sealed partial class Presenter
{
    /// <summary>Each sets one thing going again, as it was before.</summary>
    readonly List<Action> resumes = [];

    public bool IsScenarioPaused { get; private set; }

    public void ScenarioPause(bool pause)
    {
        if (pause == IsScenarioPaused)
            return;
        IsScenarioPaused = TextEscapementer.Pause = LineEscapementer.Pause = pause;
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
        Director.Speed = 0;
        foreach (var animator in ScenarioObjects.Node.AllBelow<Animator>(inactive: true))
        {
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
        resumes.Add(Run(EffectPauseCoroutine()).Stop);
    }

    /// <summary>Also catches the effects that begin during the pause.</summary>
    IEnumerator<Wait> EffectPauseCoroutine()
    {
        var all = ScenarioObjects.Node.AllBelow<ParticleEffect>(inactive: true).ToList();
        while (true)
        {
            foreach (var effect in all.Where(static effect => effect is { IsPlaying: true, IsPaused: false }))
            {
                effect.IsPaused = true;
                resumes.Add(() => effect.IsPaused = false);
            }
            yield return Wait.Frame;
        }
    }
}
