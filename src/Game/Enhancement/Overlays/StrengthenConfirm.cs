namespace Nerith.UI;

/// <summary>The last look before anything is spent: who grows, how far, and at what price.</summary>
public class StrengthenConfirmPresenter : UIPresenter<StrengthenConfirmPresenter.Context>
{
    /// <param name="Surplus">The experience that is lost, because it leads beyond the highest level.</param>
    /// <param name="IsTutorial">Whether the tutorial is at this step, so that only OK can be pressed.</param>
    public sealed record Context(InventoryData BeforeData, int BeforeLevel, int AfterLevel, int Money,
        IReadOnlyList<Portion> Materials, int Surplus = 0, bool IsTutorial = false)
    {
        public bool IsGrow { get; set; }
    }

    [Authored] readonly FormationCommonItemInfo levelInfo = null!;
    [Authored] readonly ChangeRow level = null!, gold = null!;
    [Authored] readonly ItemIcon? material = null;
    [Authored] readonly Button okButton = null!;
    [Authored] readonly Text surplus = null!;

    Context context = null!;

    protected override void OnAwake(Context data)
    {
        context = data;
        levelInfo.SetItemInfo(data.BeforeData);
        levelInfo.SetHoldAction(null);
        levelInfo.Icon!.DisableLockMark();
        level.Show(data.BeforeLevel, data.AfterLevel);
        var held = LocalUser.Instance.Gold.CurrentValue;
        gold.Show(held, held - data.Money);
        surplus.Node.ActiveSelf = data.Surplus > 0;
        surplus.Value = $"最大レベルを超える経験値 {data.Surplus:N0} は失われます。";
        foreach (var (item, count) in data.Materials)
        {
            var icon = material!.Another();
            icon.SetItem(item);
            icon.SetQuantity(count, immediate: true);
        }
        if (data.IsTutorial)
            Run(SetTutorial());
    }

    protected void OnClickOK()
    {
        context.IsGrow = true;
        baseView.Close();
    }

    IEnumerator<Wait> SetTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(baseView));
        yield return Wait.For(Pointing.PointAtOverlay(okButton));
    }
}

/// <summary>The confirmation of a limit break. Its levels are the level caps before and after.</summary>
public sealed class StrengthenLimitBreakConfirmPresenter : StrengthenConfirmPresenter
{
    [Authored] readonly CharaStarManager beforeStars = null!, afterStars = null!;
    [Authored] readonly ChangeRow fragments = null!;

    protected override void OnAwake(Context data)
    {
        base.OnAwake(data);
        var character = (CharacterData)data.BeforeData;
        beforeStars.SetRarity(character.Rare);
        afterStars.SetRarityAndGlowStar(character.Rare);
        fragments.Show(character.Fragment, character.Fragment - GameDefine.GetRequireFragment(character.Rare));
    }
}
