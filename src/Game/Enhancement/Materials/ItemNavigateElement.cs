using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.ItemNavigateDialogPresenter;

namespace Nerith.General;

/// <summary>A quest in which an item is found. One that the player cannot enter yet is locked.</summary>
public sealed class ItemNavigateElement : Component
{
    [Authored] readonly TextEx questName = null!, power = null!, stamina = null!;
    [Authored] readonly ButtonEx button = null!;
    [Authored] readonly Icon kindSign = null!, goSign = null!;

    public Observable<Unit> ClickEvent => button.Clicked;

    /// <summary>The quest's name without its difficulty.</summary>
    public string QuestName { get; private set; } = "";

    static LocalUser User => LocalUser.Instance;

    public static bool IsOpenedQuest(MMainStoryQuest quest) =>
        User.GetMainNormalQuestAll().Count > 0
        && (User.GetMainNormalQuest(quest.Id) ?? User.GetMainHardQuest(quest.Id)) is not null;

    public static bool IsOpenedQuest(MEventStoryQuest quest) => User.GetEventNormalQuest(quest.Id) is not null
        && QuestUtility.IsValidEvent(quest.EventId, TimeEx.NowDateTime);

    public static bool IsOpenedQuest(MDungeonQuest quest) =>
        TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.DUNGEON_QUEST_PREPARATION_10)
        && User.GetDungeonQuestAll().ElementAtOrDefault(quest.DungeonId - 1) is { } dungeon
        && dungeon.DungeonQuestList.Any(listed => listed.Id == quest.Id && listed.IsPlayable != 0);

    public void Set(MItemNavigate mData)
    {
        switch ((NavigateQuestType)mData.Type)
        {
            case NavigateQuestType.MainQuest when MasterData.GetMMainStoryQuest(mData.QuestId) is { } quest:
                var difficulty = quest.IsHard == 1 ? Word.QUEST_DIFFICULTY_HARD : Word.QUEST_DIFFICULTY_NORMAL;
                Show("quest", quest.Name, $"　<size=24>{difficulty}</size>",
                    quest.RecommendParam, quest.NeedStamina, IsOpenedQuest(quest));
                break;
            case NavigateQuestType.Dungeon when MasterData.GetMDungeonQuest(mData.QuestId) is { } quest:
                Show("chest", quest.Name, "", quest.RecommendParam, quest.NeedStamina, IsOpenedQuest(quest));
                break;
            case NavigateQuestType.EventQuest when MasterData.GetMEventStoryQuest(mData.QuestId) is { } quest:
                Show("star", quest.Name, "", quest.RecommendParam, quest.NeedStamina, IsOpenedQuest(quest));
                break;
            case NavigateQuestType.MainQuest or NavigateQuestType.Dungeon or NavigateQuestType.EventQuest:
                Node.ActiveSelf = false;
                break;
            default:
                SetOpen(false);
                break;
        }
    }

    void Show(string sign, string name, string difficulty, int recommended, int cost, bool isOpen)
    {
        kindSign.Sign = sign;
        QuestName = name;
        questName.SetText(name + difficulty);
        power.SetText(recommended);
        stamina.SetText(cost);
        SetOpen(isOpen);
    }

    void SetOpen(bool isOpen)
    {
        button.Interactable = isOpen;
        goSign.Sign = isOpen ? "next" : "lock";
    }
}
