namespace Nerith.UI;

/// <summary>
/// A day of a login bonus. PatternA: still to come; PatternB: received; PatternC: the next day; PatternD: today.
/// </summary>
public sealed class LoginBonusIcon : Component
{
    [Authored] readonly Text days = null!;
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly UISwitch additionalInfo = null!;

    /// <summary>The stamp on today's reward.</summary>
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

    public void SetNextActive(bool active) =>
        additionalInfo.SetMode(active ? SwitchMode.PatternC : SwitchMode.PatternA);

    public void SetGetActive(bool active, bool isToday) =>
        additionalInfo.SetMode((active, isToday) switch
    {
        (true, _) => SwitchMode.PatternB,
        (_, true) => SwitchMode.PatternD,
        _ => SwitchMode.PatternA
    });

    public void Stamp() => stamp.ActiveSelf = true;
}
