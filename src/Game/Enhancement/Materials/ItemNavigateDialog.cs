using Nerith.Quests;
using Nerith.UI;
using static Nerith.General.ResumeSettings;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_ITEM_NAVIGATE = "ViewNew/UI_sub_StrengtheningNoItem";

    /// <summary>Shows where a material is found. The player's lists of quests must have been loaded.</summary>
    public Observable<DialogResponse> AddItemNavigateDialog(ItemIconType type, int itemID) =>
        Ask<ItemNavigateDialogPresenter>(PATH_DIALOG_ITEM_NAVIGATE, dialog => dialog.OnAwake(type, itemID));
}

/// <summary>Lists the quests that drop an item, and leads to the one that is tapped.</summary>
public sealed class ItemNavigateDialogPresenter : DialogPresenter
{
    public enum NavigateQuestType { None, MainQuest, Dungeon, EventQuest, PvP, EventPvP, PvPMock, Tarsk, Tower }

    const int LeaveMessageId = 195;

    [Authored] readonly ItemNavigateDialogView view = null!;

    /// <summary>Each place once: the story first, then dungeons, then events.</summary>
    public static List<MItemNavigate> GenerateNavigateList(int itemID) =>
    [
        .. MasterData.GetMItemNavigateAll().Where(row => row.ItemId == itemID)
            .DistinctBy(static row => (row.Type, row.ChapterId, row.QuestId))
            .OrderBy(static row => (row.Type, row.ChapterId, row.QuestId))
    ];

    /// <summary>Chooses the quest for the quest scene, which opens its information on arrival.</summary>
    public static Dictionary<string, object?> SetSceneChangeParemeter(MItemNavigate mData)
    {
        var arguments = new Dictionary<string, object?>();
        switch ((NavigateQuestType)mData.Type)
        {
            case NavigateQuestType.MainQuest:
                arguments.AddMainQuest();
                QuestKind.MainStory.ShowOnMap(mData.QuestId);
                break;
            case NavigateQuestType.Dungeon:
                arguments.AddDungeonQuest();
                QuestKind.Dungeons.DungeonType = (DungeonType)mData.ChapterId;
                QuestKind.Dungeons.QuestId = mData.QuestId;
                break;
            case NavigateQuestType.EventQuest:
                arguments.AddEventQuest();
                QuestKind.EventId = mData.ChapterId;
                QuestKind.EventStory.QuestId = mData.QuestId;
                break;
        }
        arguments.AddOpenQuestInfo();
        return arguments;
    }

    public void OnAwake(ItemIconType type, int itemID)
    {
        view.SetItemData(type, itemID);
        if (type == ItemIconType.CharacterFragment)
            view.SetFragmentView();
        else
            view.CreateList(type == ItemIconType.Item ? GenerateNavigateList(itemID) : [], SceneChange);
    }

    void SceneChange(MItemNavigate mData, string quest) => Dialog.Instance
        .AddYesNoDialog(Word.DIALOG_TILE_CONFIRM,
            $"{MasterData.GetMMessage(LeaveMessageId)?.Message}\n「{quest}」\n\nこの画面を離れて、クエストに移動しますか？", yes: () =>
        {
            Loading.Instance.Show(LoadingType.Tips);
            Header.Instance.CloseMenu();
            LevelManager.Instance.ChangeTo(LevelManager.SceneType.Quest, SetSceneChangeParemeter(mData));
        }, isOverDialog: true).Subscribe().AddTo(this);
}

public sealed class ItemNavigateDialogView : DialogView
{
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly TextEx itemName = null!;
    [Authored] readonly ItemNavigateElement baseObj = null!;
    [Authored] readonly Text caption = null!;
    [Authored] readonly Scenode questsObj = null!, noQuestObj = null!, pieceSources = null!;

    public void SetItemData(ItemIconType type, int itemID)
    {
        itemIcon.ShowBare(type, itemID);
        itemName.SetText(type switch
        {
            ItemIconType.CharacterFragment => GameDefine.GetFragmentName(itemID),
            ItemIconType.Item => MasterData.GetMItem(itemID)?.Name,
            _ => ""
        });
    }

    /// <summary>No quest drops a character's pieces; they have other sources.</summary>
    public void SetFragmentView()
    {
        caption.Value = "入手方法";
        questsObj.ActiveSelf = false;
        noQuestObj.ActiveSelf = false;
        pieceSources.ActiveSelf = true;
    }

    public void CreateList(IReadOnlyList<MItemNavigate> list, Action<MItemNavigate, string> onClick)
    {
        questsObj.ActiveSelf = list.Count > 0;
        noQuestObj.ActiveSelf = list.Count == 0;
        foreach (var row in list)
        {
            var element = baseObj.Another();
            element.Set(row);
            element.ClickEvent.Subscribe(_ => onClick(row, element.QuestName)).AddTo(this);
        }
    }
}
