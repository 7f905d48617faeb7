namespace Nerith.UI;

// The templates of the screens of the growth board.
public static partial class AssetPath
{
    public const string VIEW_HEART_SCOPE = "UI_view_IvrelScope";
    public const string VIEW_HEART_SCOPE_SELECT = "UI_view_IvrelScopeCharaSelect";
    public const string VIEW_HEART_SCOPE_GETHEX = "UI_anim_IvrelHexOpen";
    public const string VIEW_CHARA_IVREL_SCOPE_OPEN = "Direction/Character/CharacterScopeOpen";
}
