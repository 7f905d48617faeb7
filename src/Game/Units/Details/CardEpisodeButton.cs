using Nerith.Auralis;
using static Nerith.General.LevelManager;

namespace Nerith.UI;

/// <summary>Plays one of a card's episodes over the present scene, or tells why it cannot.</summary>
public sealed class CardEpisodeButton : Component
{
    [Authored] readonly ButtonEx button = null!;
    [Authored] readonly Scenode episodeNewImage = null!;

    int episodeId;
    bool needsLimitBreak, isPlaying;

    /// <summary>Without an id there is no button.</summary>
    public void Show(int id, bool isLocked, bool looksEnabled)
    {
        episodeId = id;
        needsLimitBreak = isLocked;
        Node.ActiveSelf = id > 0;
        if (isLocked || !looksEnabled || MasterData.GetMHeroineScenario(id) is null)
            button.SetDisabledColor();
        UpdateNewImage();
    }

    protected override void OnCreate() => button.Clicked.Subscribe(_ => Click()).AddTo(this);

    void UpdateNewImage() =>
        episodeNewImage.ActiveSelf =
            LocalUser.Instance.GetTUserScenarioInventoryByHeroineScenarioID(episodeId) is { WatchCnt: < 1 };

    void Click()
    {
        if (needsLimitBreak)
            UIManager.CreateToast($"限界突破{GameDefine.CARD_SCENARIO_OPEN_LIMITBREAK}回目で解放");
        else if (MasterData.GetMHeroineScenario(episodeId) is not { } episode)
            Dialog.Instance.AddConfirmDialog("", "イベント未実装です").Subscribe();
        else if (episode.ScenarioNo < 1)
            Dialog.Instance.AddConfirmDialog("シーン読み込みが失敗しました。", $"Scenario{episode.ScenarioNo}").Subscribe();
        else if (!isPlaying)
            QuestUtility.AskHowToPlay(QuestUtility.EpisodeOffer(episode)).Where(static answer => !answer.Cancel)
                .Subscribe(answer => Routine.Start(Play(episode, answer))).AddTo(this);
    }

    /// <summary>All that draws the present scenes. The story's stage stands at the same place, and would be mixed with it.</summary>
    static List<Component> Scenery() =>
    [
        .. Scenes.List.SelectMany(static scene => scene.Everything()).SelectMany(static node => node.Components).Where(static part =>
            part is { Enabled: true } and (MeshRenderer or ParticleEffect or Camera or Light or Atmosphere or Volume or Canvas))
    ];

    // It outlasts the hiding of the interface, and so is tied to nothing in it.
    IEnumerator<Wait> Play(MHeroineScenario episode, ScenarioStartResponse answer)
    {
        var (former, active) = (Scenes.All.ToHashSet(), Scenes.Active);
        var currentSound = SoundManager.Instance.AudioPlayer.Sounds.LastOrDefault()?.SoundData;
        var scenario = QuestUtility.CreateScenarioData(MasterData.GetMScenario(episode.ScenarioNo), SceneType.Formation,
            null, episode.Name);
        scenario.id = episode.ScenarioNo;
        answer.WriteTo(scenario);
        scenario.Callback = _ => isPlaying = false;

        isPlaying = true;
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
            if (IsAlive)
                UpdateNewImage();
        }
        finally
        {
            isPlaying = false;
            scenery.ForEach(static part => part.Alive()?.Enabled = true);
            if (UIManager.IsInstance)
                UIManager.Instance.SetUIObjectActive(true);
        }
    }
}
