namespace Nerith.UI;

/// <summary>The cards and characters with the same bonus. A tap on a missing one says how to get it.</summary>
public sealed class BonusListObject : Component
{
    [Authored] readonly Text bonusRateText = null!;
    [Authored] readonly IconRow icons = null!;

    public void Set(int bonusRate, IEnumerable<BonusUnit> units)
    {
        bonusRateText.Value = $"+ {bonusRate}%";
        icons.Show(units, Show);
    }

    void Show(ItemIcon icon, BonusUnit unit)
    {
        icon.ShowAlone(unit.Type, unit.Id);
        if (unit is { Type: ItemIconType.Character, IsOwned: true })
            icon.SetItem(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(unit.Id));
        icon.DisableLevel();
        icon.DisableLimitBreak();
        if (unit.IsFormed)
            icon.SetDisable(true, Word.DECK_MEMBER);
        else if (!unit.IsOwned)
        {
            icon.SetDisable(true, Word.NOT_POSSESSED);
            icon.LongClick = _ => ButtonClickAction(unit.GachaId);
            icon.Button!.Clicked.Subscribe(_ => ButtonClickAction(unit.GachaId)).AddTo(this);
        }
    }

    void ButtonClickAction(int gachaId)
    {
        if (gachaId < 1)
            Dialog.ShowNotice(Word.DIALOG_TILE_CONFIRM, "イベントの主役ヒロインです。\n入手出来たら編成してみましょう").AddTo(this);
        else
            Dialog.Instance.AddYesNoDialog(Word.DIALOG_TILE_CONFIRM,
                    "限定ピックアップガチャが開催中です。\nガチャに移動しますか？")
                .Where(static isYes => isYes)
                .Subscribe(_ => MissionUtility.GoToGacha(gachaId))
                .AddTo(this);
    }
}
