namespace Nerith.UI;

// The three folders of the templates of screens. Each feature lists the names in them in its own folder.
public static partial class AssetPath
{
    public const string VIEW = "View/";
    public const string VIEW_NEW = "ViewNew/";
    public const string ANIM_VIEW = "Prefabs/UIanim/";
}
