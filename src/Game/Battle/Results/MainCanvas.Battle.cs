using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of the battle's results.
public sealed partial class MainCanvas
{
    public static UIView? AddBattleRareDropAnim(Battle.DropView.DropItem context) => Animation(VIEW_BATTLE_RARE_DROP_ANIM, context);
}
