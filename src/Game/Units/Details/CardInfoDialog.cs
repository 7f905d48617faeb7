using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_CARD_INFO = "Prefabs/UIparts/UI_SubWin_ItemInfoC";

    public Observable<DialogResponse> AddCardInfoDialog(int cardId,
        Action<DialogResponse, CardInfoDialogView>? decide = null) =>
        Tell(PATH_DIALOG_CARD_INFO, view => view.Set(cardId), decide);
}

public sealed class CardInfoDialogPresenter : InfoDialogPresenter<CardInfoDialogView>;

/// <summary>The statuses and the ability of a support card at level 1.</summary>
public sealed class CardInfoDialogView : DialogView
{
    [Authored] readonly ItemIcon cardIcon = null!, skillIcon = null!;
    [Authored] readonly TextEx cardName = null!, abilityName = null!, skillTypeName = null!, description = null!;
    [Authored] readonly TextEx hpText = null!, agiText = null!, atkText = null!, defText = null!, intText = null!,
        mgrText = null!;
    [Authored] readonly TextEx criText = null!, cdText = null!;

    public void Set(int cardId)
    {
        cardIcon.LongClick = null;
        skillIcon.LongClick = null;
        if (MasterData.GetMCard(cardId) is not { } row)
            return;
        cardIcon.SetItem(row);
        cardIcon.SetLevel(1, immediate: true);
        cardName.Value = row.Name;

        var status = CardDataUtil.GetCardStatus(row, 1);
        hpText.SetText(status.Hp);
        agiText.SetText(status.Agi);
        atkText.SetText(status.Atk);
        defText.SetText(status.Def);
        intText.SetText(status.Int);
        mgrText.SetText(status.Mgr);
        criText.SetText(status.CrtRate);
        cdText.SetText(status.CrtDamage);

        var ability = new CardData(cardId, level: 1, abilityLevel: 1).Ability;
        skillIcon.SetItem(ability);
        abilityName.Value = ability.MSkill?.Name ?? "";
        skillTypeName.Value = CharaMenuUtility.GetSkillCategoryEnglishText(ability.SkillCategory);
        description.SetText(ability.GetCurrentDescription());
    }
}
