using Nerith.UI;
using static Nerith.General.ItemNavigateDialogPresenter;

namespace Nerith.Game.Tests.Dialogs;

public sealed class DetailDialogSheet() : DialogSheet("details")
{
    protected override IEnumerable<Row> Table =>
    [
        Info("item", ItemIconType.Item, 23),
        Info("weapon", ItemIconType.Weapon, 105),
        Info("memento", ItemIconType.Memoribilia, 23),
        Info("fragment", ItemIconType.CharacterFragment, 50),
        Show("card", dialog => dialog.AddCardInfoDialog(169)),
        Show("charm", dialog => dialog.AddCharmInfoDialog(MasterData.GetMCharm(13), isShowDescription: true)),
        Show("charm-unfound", dialog => dialog.AddCharmInfoDialog(MasterData.GetMCharm(73), isShowDescription: false)),
        Show("skill", dialog => dialog.AddItemInfoDialog(ItemIconType.CardSkill, 1033, MasterData.GetMSkill(1033)!.Name, "")),
        Show("navigate", dialog => dialog.AddItemNavigateDialog(ItemIconType.Item, ItemNavigationTests.OpenFirstPlaces(2))),
        Places("navigate-dungeon", NavigateQuestType.Dungeon),
        Places("navigate-event", NavigateQuestType.EventQuest),
        Show("navigate-nowhere", dialog => dialog.AddItemNavigateDialog(ItemIconType.Item, GameDefine.GENERAL_PIECE_ITEM_ID)),
        Show("navigate-pieces", dialog => dialog.AddItemNavigateDialog(ItemIconType.CharacterFragment, 49)),
        Show("message", dialog => dialog.Ask<ItemDialogPresenter>("Prefabs/Dialogs/ItemDialog",
            item => item.OnAwake(ItemIconType.Item, 23, "倉庫で見つかりました。", null))),
        Info("title", ItemIconType.Title, 11),
        Info("crystal", ItemIconType.Crystal, 0),
    ];

    static Row Info(string name, ItemIconType kind, int id) => Show(name, dialog =>
    {
        var texts = ItemIcon.GetNameAndDescription(kind, id);
        return dialog.AddItemInfoDialog(kind, id, texts.Name, texts.Description);
    });

    static Row Places(string name, NavigateQuestType kind) => Show(name, dialog => dialog.AddItemNavigateDialog(ItemIconType.Item,
        MasterData.GetMItemNavigateAll().First(row => GenerateNavigateList(row.ItemId)[0].Type == (int)kind).ItemId));
}
