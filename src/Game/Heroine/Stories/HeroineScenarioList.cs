using Nerith.Api.DataUserInventory;
using static Nerith.General.LevelManager;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;

namespace Nerith.UI;

/// <summary>Lists the stories of a heroine, a character or a card. Locked ones tell what unlocks them.</summary>
public sealed class HeroineScenarioList : Component
{
    [Authored] readonly CellList list = null!;

    Action? strengthenReturnAction;

    [Authored] public Contents ContentsType { get; set; } = Contents.HeroineScenario;

    /// <summary>Id of the heroine, character or card whose stories are listed.</summary>
    public int DisplayTargetId { get; private set; }

    public eScenarioType ScenarioType => ContentsType switch
    {
        Contents.HeroineScenario => eScenarioType.Heroine,
        Contents.CharacterScenario => eScenarioType.Character,
        Contents.CardScenario => eScenarioType.Card,
        _ => default
    };

    /// <summary>
    /// With an action, stories play over the current scene, and the action runs after each. Without one, each story
    /// changes to a scene of its own.
    /// </summary>
    public void Init(Action? returnAction) => strengthenReturnAction = returnAction;

    public void UpdateList(int relationId)
    {
        DisplayTargetId = relationId;
        var stories = StoriesOf(relationId);
        var owned = LocalUser.Instance.GetTUserScenarioInventoryAll()
            .Where(record => record.Type == (int)ScenarioType && record.MasterId == relationId).ToList();
        list.Show<ScenarioElement>(stories.Count, (row, index) =>
        {
            row.SetElement(ContentsType, stories[index], owned.Find(record => record.ScenarioId == stories[index].Id));
            row.ClickElement = Play;
        });
    }

    /// <summary>The stories that the list is about. Those of a heroine are the ones that her levels unlock.</summary>
    List<MHeroineScenario> StoriesOf(int relationId) =>
    [
        .. MasterData.GetMHeroineScenarioAll().Where(story => story.Type == (int)ScenarioType && story.TargetId == relationId
            && (ContentsType != Contents.HeroineScenario || ScenarioElement.RewardOf(story)?.HeroineId == relationId))
    ];

    void Play(MHeroineScenario story)
    {
        if (strengthenReturnAction is { } returned)
        {
            QuestUtility.StartCharacterStory(story, () =>
            {
                returned();
                this.Alive()?.UpdateList(DisplayTargetId);
            }).Subscribe().AddTo(this);
            return;
        }
        Dictionary<string, object?> arguments = [];
        arguments.AddCommunicateHeroineID(story.HeroineId);
        arguments.AddCommunicateSubView(CommunicateUIManager.SubView.Profile);
        arguments.AddProfileTab(ContentsType);
        arguments.AddSelectID(DisplayTargetId);
        QuestUtility.StartCharacterStoryWithAPI(story.ScenarioNo, SceneType.Communicate, arguments).Subscribe().AddTo(this);
    }
}

/// <summary>A story as a row that is tapped to see it.</summary>
public sealed class ScenarioElement : Component
{
    const int FirstRewardLevel = 2;

    [Authored] readonly TextEx scenarioTitle = null!, summary = null!, grayOutText = null!;
    [Authored] readonly ItemIcon placeImage = null!;
    [Authored] readonly HeroineIcon heroine = null!;
    [Authored] readonly ButtonEx elementButton = null!;
    [Authored] readonly Scenode lockCover = null!, hintButton = null!, badge = null!, resume = null!;

    MHeroineScenario? story;

    public Action<MHeroineScenario>? ClickElement { get; set; }

    /// <summary>The heroine level that unlocks a story; null if none does.</summary>
    public static MHeroineAchievement? RewardOf(MHeroineScenario story) => MasterData.GetMHeroineAchievementAll()
        .FirstOrDefault(row => row.RewardType == (int)eRewardTypes.Scenario && row.RewardId == story.Id);

    /// <summary>Tells what unlocks a story.</summary>
    public static string GetLockText(Contents contents, MHeroineScenario story) => contents switch
    {
        Contents.CardScenario => string.Format(Word.LOCK_TEXT_LIMITBREAK, GameDefine.CARD_SCENARIO_OPEN_LIMITBREAK),
        Contents.CharacterScenario => Word.LOCK_TEXT_HEARTSCOPE,
        Contents.HeroineScenario => string.Format(Word.LOCK_TEXT_HEROINELEVEL, RewardOf(story)?.Level ?? FirstRewardLevel),
        _ => ""
    };

    /// <param name="record">The player's record of the story; null while it is locked.</param>
    public void SetElement(Contents contents, MHeroineScenario row, TUserScenarioInventory? record)
    {
        story = row;
        var scenario = MasterData.GetMScenario(row.ScenarioNo);
        var isReleased = record is not null;
        elementButton.Interactable = isReleased;
        lockCover.ActiveSelf = !isReleased;
        scenarioTitle.Value = isReleased ? scenario?.Name ?? "" : "";
        summary.Value = isReleased ? scenario?.Summary ?? "" : "";
        grayOutText.Value = GetLockText(contents, row);
        hintButton.ActiveSelf = contents == Contents.HeroineScenario;
        badge.ActiveSelf = record is { WatchCnt: < 1 };
        resume.ActiveSelf = isReleased && ADV.StoryBookmark.IsHalfRead(row.ScenarioNo);
        placeImage.ShowBare(ItemIconType.QuestImage, scenario?.PlaceImageId ?? 1);
        heroine.SetHeroine(row.HeroineId);
    }

    void Click() => ClickElement?.Invoke(story!);

    void ShowHint() => Dialog.Instance.AddHintDialog(HintType.HeroineLevel).Subscribe().AddTo(this);
}
