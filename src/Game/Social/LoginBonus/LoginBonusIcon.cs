namespace Nerith.UI;

/// <summary>A day of a card: to come in PatternA, received in PatternB, the next in PatternC, today's in PatternD.</summary>
public sealed class LoginBonusIcon : Component
{
    [Authored] readonly Text days = null!;
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly UISwitch additionalInfo = null!;

    /// <summary>Comes down on today's reward.</summary>
    [Authored] readonly Scenode stamp = null!;

    [Authored] readonly DownloadedArt? banner = null;

    public void SetBonus(Api.Myhome.Bonus bonus)
    {
        days.Value = $"{bonus.Days}";
        banner?.Show(AssetPath.ToEventLoginBonusBannerTexturePath(bonus.Days));
        itemIcon.ShowBare((eRewardTypes)bonus.ItemType, bonus.ItemId);
        if (bonus.ItemQuantity > 1)
            itemIcon.SetQuantity(bonus.ItemQuantity, immediate: true);
    }

    public void SetNextActive(bool active) => additionalInfo.SetMode(active ? SwitchMode.PatternC : SwitchMode.PatternA);

    public void SetGetActive(bool active, bool isToday) =>
        additionalInfo.SetMode(active ? SwitchMode.PatternB : isToday ? SwitchMode.PatternD : SwitchMode.PatternA);

    public void Stamp() => stamp.ActiveSelf = true;
}
