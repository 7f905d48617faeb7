using static Nerith.UI.AssetPath;

namespace Nerith.UI;

public sealed partial class MainCanvas
{
    public static UIView? AddGameSetting() => Overlay(VIEW_GAME_SETTING);
}

public static partial class AssetPath
{
    public const string VIEW_GAME_SETTING = "UI_sub_gamesetting";
}
