namespace Nerith.UI;

/// <summary>What a heroine may give in return on outings, and what she has given already.</summary>
public sealed class MemorabiliaList : Component
{
    [Authored] readonly CellList list = null!;
    [Authored] readonly TextEx collectNum = null!, totalNum = null!;

    public void UpdateList(int heroineId)
    {
        var flags = LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroineId)?.MemorabiliaFlag ?? "";
        var gifts = MasterData.GetMHeroineMemorabiliaAll().Where(row => row.HeroineId == heroineId)
            .OrderByDescending(GameDefine.IsRareMemorabilia).ThenBy(static row => row.Id).ToList();
        collectNum.SetText(gifts.Count(gift => Mementos.Has(flags, gift.FlagNo)));
        totalNum.SetText(gifts.Count);
        list.Show<MemorabiliaElement>(gifts.Count,
            (cell, index) => cell.SetElement(gifts[index], Mementos.Has(flags, gifts[index].FlagNo)));
    }
}

/// <summary>A memento, covered until the heroine has given it.</summary>
public sealed class MemorabiliaElement : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly TextEx title = null!, about = null!;
    [Authored] readonly Scenode noneImage = null!;
    [Authored] readonly ButtonEx elementButton = null!;

    MHeroineMemorabilia? memorabiliaData;

    public void SetElement(MHeroineMemorabilia gift, bool isObtained)
    {
        memorabiliaData = gift;
        icon.ShowBare(ItemIconType.Memoribilia, gift.Id);
        title.Value = isObtained ? MessageUtility.DescriptionReplace(gift.Name) : "？？？";
        about.Value = isObtained
            ? MessageUtility.DescriptionReplace(gift.Description)
            : "おでかけのあとに\n贈られるかもしれません";
        noneImage.ActiveSelf = !isObtained;
        elementButton.Interactable = isObtained;
    }

    void ShowDetailWindow() => Dialog.Instance
        .AddItemInfoDialog(ItemIconType.Memoribilia, memorabiliaData!.Id, memorabiliaData.Name, memorabiliaData.Description)
        .Subscribe().AddTo(this);
}
