namespace Nerith.UI;

// The templates of the screens of the battle's results.
public static partial class AssetPath
{
    public const string VIEW_BATTLE_RARE_DROP_ANIM = "UI_anim_BattleResultRare";
}
