using Nerith.Auralis;
using Nerith.UI;
using static Nerith.General.LevelManager;

namespace Nerith.General;

// Episodes that play over the current scene, which is restored when they end.
public static partial class QuestUtility
{
    /// <summary>Asks how to play an episode, plays it, and then calls the action.</summary>
    public static Observable<QuestStartResult> StartCharacterStory(MHeroineScenario episode, Action? ended = null) =>
        AskHowToPlay(EpisodeOffer(episode)).Select(answer =>
        {
            if (answer.Cancel)
                return QuestStartResult.Cancel;
            // The interface is hidden meanwhile, and a component in it couldn't run the routine.
            Routine.Start(PlayOverScene(episode, answer, ended));
            return QuestStartResult.Scenario;
        });

    /// <summary>
    /// All components that draw the current scenes. They must be off, since the story's stage is at the same position.
    /// </summary>
    static List<Component> Scenery() =>
    [
        .. Scenes.List.SelectMany(static scene => scene.Everything()).SelectMany(static node => node.Components).Where(static part =>
            part is { Enabled: true } and (MeshRenderer or ParticleEffect or Camera or Light or Atmosphere or Volume or Canvas))
    ];

    static IEnumerator<Wait> PlayOverScene(MHeroineScenario episode, ScenarioStartResponse answer, Action? ended)
    {
        var former = Scenes.All.ToHashSet();
        var active = Scenes.Active;
        var currentSound = SoundManager.Instance.AudioPlayer.Sounds.LastOrDefault()?.SoundData;
        var isPlaying = true;
        var scenario = CreateScenarioData(MasterData.GetMScenario(episode.ScenarioNo), SceneType.Formation, null, episode.Name);
        scenario.id = episode.ScenarioNo;
        answer.WriteTo(scenario);
        scenario.Callback = _ => isPlaying = false;

        UIManager.Instance.SetUIObjectActive(false);
        var scenery = Scenery();
        try
        {
            scenery.ForEach(static part => part.Enabled = false);
            var load = LevelManager.Instance.AddTo(SceneType.ADVScenario, new() { [ScenarioData.key] = scenario });
            yield return Wait.For(load);
            if (load.Value is not { IsLoaded: true } story)
                yield break;
            Scenes.Active = story;
            yield return Wait.Until(() => !isPlaying || !story.IsLoaded);
            // An error has led back to the title.
            if (!story.IsLoaded)
                yield break;

            Loading.Instance.Show(LoadingType.Tips);
            Scenes.Active = active;
            foreach (var scene in Scenes.List.Where(scene => !former.Contains(scene)).ToList())
                yield return Wait.For(Scenes.Unload(scene));
            if (currentSound is not null)
                SoundManager.Instance.AudioPlayer.Play(currentSound);
            Loading.Instance.Hide(LoadingType.Tips);
            ended?.Invoke();
        }
        finally
        {
            scenery.ForEach(static part => part.Alive()?.Enabled = true);
            if (UIManager.IsInstance)
                UIManager.Instance.SetUIObjectActive(true);
        }
    }
}
