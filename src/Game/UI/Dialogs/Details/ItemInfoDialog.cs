using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public Observable<DialogResponse> AddItemInfoDialog(ItemIconType type, int itemID, string name, string description,
        Action<DialogResponse, ItemInfoDialogView>? decide = null) =>
        Tell(type == ItemIconType.Memoribilia ? PATH_DIALOG_MEMORABILIA_INFO : PATH_DIALOG_ITEM_INFO,
            view => view.Set(type, itemID, name, description), decide);
}

public sealed class ItemInfoDialogPresenter : InfoDialogPresenter<ItemInfoDialogView>;

/// <summary>Shows the icon, name and description of an item or a passive. For a skill, only the name.</summary>
public sealed class ItemInfoDialogView : DialogView
{
    [Authored] readonly ItemIcon itemObject = null!;
    [Authored] readonly Scenode skillObject = null!;
    [Authored] readonly Text title = null!;
    [Authored] readonly TextEx itemNameText = null!, defaultDescriptonText = null!;

    public void Set(ItemIconType type, int itemID, string name, string message)
    {
        var isSkill = type is ItemIconType.CardSkill or ItemIconType.SkillCategory or ItemIconType.SkillAttribute;
        if (isSkill || type == ItemIconType.PassiveSkill)
            title.Value = "スキル詳細";
        itemObject.Node.ActiveSelf = !isSkill;
        skillObject.ActiveSelf = isSkill;
        if (!isSkill)
            itemObject.ShowAlone(type, itemID);
        itemNameText.Value = type == ItemIconType.CharacterFragment ? GameDefine.GetFragmentName(itemID) : name;
        var description = type switch
        {
            ItemIconType.CharacterFragment => itemNameText.Value,
            ItemIconType.Weapon => WeaponDataUtil.GetEffectNameAndValueText(itemID) is [var (title, value), ..]
                ? title + value : "",
            _ => isSkill || type == ItemIconType.Armor ? "" : message
        };
        defaultDescriptonText.SetText(description);
        defaultDescriptonText.Node.Parent!.ActiveSelf = description != "";
    }
}
