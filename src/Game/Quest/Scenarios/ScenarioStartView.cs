/*
 * Fills the popup before a scenario and exposes its buttons as streams and its choices as
 * properties. ScenarioStartPresenter calls SetUp first, then subscribes to the streams, and reads
 * EnableVoice and EnableConstumeChange when it builds its response. The choices are held only by
 * the toggles, so a reading reflects their state at that moment.
 */
using Nerith.Tutorial;

namespace Nerith.UI;

/// <summary>The place of a scenario, its reward, and the choices of voice and costumes.</summary>
public sealed class ScenarioStartView : UIView
{
    [Authored] readonly ItemIcon questImage = null!, questReward = null!;
    [Authored] readonly Scenode rewardRoot = null!, got = null!, costumeDisable = null!;
    [Authored] readonly ToggleEx voiceOn = null!, voiceOff = null!, costumeDefault = null!, costumeChange = null!;
    [Authored] readonly Text voiceSize = null!;
    [Authored] readonly Button cancelButton = null!, confirmButton = null!;

    public Observable<Unit> CancelButtonClickEvent => cancelButton.Clicked;
    public Observable<Unit> ConfirmButtonClickEvent => confirmButton.Clicked;
    public Observable<Unit> FirstRewardClickEvent => questReward.Button!.Clicked;
    public Observable<Unit> DisableCostumeClickEvent => costumeChange.DisableAction;

    public bool EnableVoice
    {
        get => voiceOn.IsOn;
        // Turns on one toggle of the pair and does not itself turn the other off, while the getter
        // looks at voiceOn alone. The two must therefore exclude each other.
        set => (value ? voiceOn : voiceOff).IsOn = true;
    }

    public bool EnableConstumeChange => costumeChange.IsOn;

    public void SetUp(ScenarioStartArgument argument)
    {
        EnableVoice = argument.EnableVoice;
        // A null or empty list, or a first reward of type 0, hides the whole reward area. This
        // test also makes the `!` and the index below valid.
        rewardRoot.ActiveSelf = argument.Reward is [{ RewardType: not 0 }, ..];
        if (rewardRoot.ActiveSelf)
            questReward.SetItem(argument.Reward![0]);
        got.ActiveSelf = argument.IsGetReward;
        voiceSize.Value = argument.ScenarioType switch
        {
            LoadingScenarioType.Main => "5",
            LoadingScenarioType.Chara => "2",
            LoadingScenarioType.Dating or LoadingScenarioType.Event => "1",
            _ => "3"
        };
        costumeChange.Interactable = argument.EnableCostumeChange;
        costumeDisable.ActiveSelf = !argument.EnableCostumeChange;
        // Each popup starts with the default costumes, even where a change is allowed, so
        // EnableConstumeChange becomes true only by a later choice.
        costumeDefault.IsOn = true;
        questImage.SetItem(argument.QuestImageId);
        if (TutorialFlag.Instance.IsNotFlag(TutorialDefine.eTutorialIds.FIRST_SCENARIO_CLEAR_1))
            Run(ShowTutorial());
    }

    IEnumerator<Wait> ShowTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(this));
        yield return Wait.For(Pointing.PointAtOverlay(confirmButton));
    }
}
