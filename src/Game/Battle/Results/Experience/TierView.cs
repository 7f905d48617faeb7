namespace Nerith.Battle;

/// <summary>
/// A tier that only this device counts: it gains experience each time the panel is shown. The season pass is on <see
/// cref="DropView"/>.
/// </summary>
public sealed class TierView : ResultPanel
{
    public const string TierLevelPrefsKey = "TIER_LEVEL", TierExpPrefsKey = "TIER_EXP";

    const int LevelUpExp = 10, BoosterItemId = 108;

    [Authored] readonly Text tierText = null!, descriptionText = null!;

    public static int TierLevel => Preferences.Game.GetInt(TierLevelPrefsKey, 1);

    public void Initialize()
    {
        var level = TierLevel;
        var exp = Preferences.Game.GetInt(TierExpPrefsKey, 1)
            + (LocalUser.Instance.GetTUserItemInventoryFromItemID(BoosterItemId) is null ? 1 : LevelUpExp);
        tierText.Value = exp < LevelUpExp
            ? $"Exp が{exp - 1} → {exp}になりました あと{LevelUpExp - exp}でTierがあがります"
            : $"Tier が{level} → {level + 1}になりました";
        descriptionText.Value = "Tierが上がれば報酬が手に入ります";
        Preferences.Game.Set(TierLevelPrefsKey, exp < LevelUpExp ? level : level + 1);
        Preferences.Game.Set(TierExpPrefsKey, exp % LevelUpExp);
        Preferences.Game.Save();
    }

    public void Open() => FadeIn();

    protected override void OnBack() => FadeOut();
}
