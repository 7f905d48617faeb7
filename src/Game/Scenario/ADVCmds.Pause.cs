namespace Nerith.ADV;

// Stops and resumes everything on the stage, while the backlog or the question to skip is open.
public sealed partial class ADVCmds
{
    readonly record struct PauseAnimationData(Animator Animator, float Speed);

    readonly List<PauseAnimationData> pauseAnimationDatas = [];

    public void Pause(bool isPaused)
    {
        if (isPaused == IsPause)
            return;
        IsPause = isPaused;
        if (isPaused)
        {
            pauseAnimationDatas.AddRange(StageRoot.AllBelow<Animator>(inactive: true)
                .Select(static animator => new PauseAnimationData(animator, animator.Speed)));
            pauseAnimationDatas.ForEach(static saved => saved.Animator.Speed = 0);
            EffectManager.Pause();
        }
        else
        {
            pauseAnimationDatas.ForEach(static saved => saved.Animator.Alive()?.Speed = saved.Speed);
            pauseAnimationDatas.Clear();
            EffectManager.Resume();
        }
        PauseCharacters(isPaused);
        PausePrefabs(isPaused);
        CommonUI.Pause(isPaused);
    }
}
