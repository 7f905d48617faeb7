namespace Nerith.UI;

/// <summary>Plays one of a card's episodes over the running scene, or tells the player why it cannot.</summary>
public sealed class CardEpisodeButton : Component
{
    [Authored] readonly ButtonEx button = null!;
    [Authored] readonly Scenode episodeNewImage = null!;

    int episodeId;
    bool needsLimitBreak;

    /// <param name="id">The episode; the button is hidden for 0.</param>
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
            UIManager.CreateToast(string.Format(Word.LOCK_TEXT_LIMITBREAK, GameDefine.CARD_SCENARIO_OPEN_LIMITBREAK));
        else if (MasterData.GetMHeroineScenario(episodeId) is not { } episode)
            Dialog.ShowNotice("", "イベント未実装です");
        else if (episode.ScenarioNo < 1)
            Dialog.ShowNotice("シーン読み込みが失敗しました。", $"Scenario{episode.ScenarioNo}");
        else
            QuestUtility.StartCharacterStory(episode, () => this.Alive()?.UpdateNewImage()).Subscribe().AddTo(this);
    }
}
