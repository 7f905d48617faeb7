namespace Nerith.UI;

// The three folders with templates of screens. Each feature defines the names of its templates in its own folder.
public static partial class AssetPath
{
    public const string VIEW = "View/";
    public const string VIEW_NEW = "ViewNew/";
    public const string ANIM_VIEW = "Prefabs/UIanim/";
}
